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

/** Merges pushed capital accounts into the list. What a push lacks is as before. */
export function withPushedAccounts(
  held: readonly CapitalAccountRecord[],
  pushed: readonly CapitalAccount[],
): CapitalAccountRecord[] {
  const known = (update: CapitalAccount) => held.find(({ accountName }) => isSameId(accountName, update.accountName));
  const updated = pushed.map((update) => {
    const account = known(update);
    return withIdsOf(account, withAsset({ ...account, ...withoutNulls(update) }), [
      'accountId',
      'partyId',
      'partyCode',
    ]);
  });
  return mergeByKey(held, updated, ({ accountName }) => idText(accountName));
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
