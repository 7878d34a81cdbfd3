import type { CapitalAccount, FundSummary } from '@/services/http/api/accounts';
import { idText, isSameId, withIdsOf } from '@/utils/id';
import { mergeByKey } from '@/utils/mergeByKey';
import { preciseAdditionWithBigNumber, readDecimal, roundToDecimal, withoutSeparators } from '@/utils/number';
import { withoutNulls } from '@/utils/withoutNulls';

/**
 * The sum of available and frozen money. Both are rounded before the addition, so that the sum matches the two amounts
 * shown below it. With an unknown balance the sum is unknown, too.
 */
export const assetOf = ({ balance, frozenFund }: Pick<CapitalAccount, 'balance' | 'frozenFund'>): string | undefined =>
  readDecimal(balance) ? preciseAdditionWithBigNumber(roundToDecimal(balance), roundToDecimal(frozenFund)) : undefined;

/** A capital account with the sum of its money. */
export type CapitalAccountRecord = CapitalAccount & { asset?: string };

export function withAsset(sent: CapitalAccount): CapitalAccountRecord {
  const account: CapitalAccount = withoutNulls(withoutSeparators(sent));
  return { ...account, asset: assetOf(account) };
}

/** The account that a push concerns. All of a customer's accounts may share one name, but each has its own currency. */
function accountOf(held: readonly CapitalAccountRecord[], { accountName, currency }: CapitalAccount) {
  const matching = held.filter(
    (account) =>
      isSameId(account.accountName, accountName) && (!account.currency || !currency || account.currency === currency),
  );
  return matching.length === 1 ? matching[0] : undefined;
}

/**
 * Merges pushed capital accounts into the list. What a push lacks is as before. Without a currency it may concern any
 * account of its name, so it is dropped if there are several, and never adds one.
 */
export function withPushedAccounts(
  held: readonly CapitalAccountRecord[],
  pushed: readonly CapitalAccount[],
): CapitalAccountRecord[] {
  const updated = pushed.flatMap((update) => {
    const account = accountOf(held, update);
    if (!account && !update.currency) return [];
    const merged = { ...account, ...withoutNulls(update), ...(account && { currency: account.currency }) };
    return withIdsOf(account, withAsset(merged), ['accountId', 'partyId', 'partyCode']);
  });
  return mergeByKey(held, updated, ({ accountName, currency }) => idText(accountName) && `${accountName} ${currency}`);
}

/**
 * The empty summary, before the first response and when the server has none. Its maps are always there, so screens
 * needn't check.
 */
export const noSummary = (): FundSummary => ({ balanceExchangeMap: {}, frozenFundExchangeMap: {} });

export const toSummary = (answer: FundSummary): FundSummary => ({
  ...noSummary(),
  ...withoutNulls(withoutSeparators(answer)),
});
