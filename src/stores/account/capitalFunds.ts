import type { CapitalAccount, FundSummary } from '@/services/http/api/accounts';
import { mergeByKey } from '@/utils/mergeByKey';
import { preciseAdditionWithBigNumber, roundToDecimal, withoutSeparators } from '@/utils/number';
import { withoutNulls } from '@/utils/withoutNulls';

/**
 * A capital account with `asset`, the sum of its available and frozen money. Both are rounded before the addition, so
 * that the sum matches the two amounts shown below it.
 */
export type CapitalAccountRecord = CapitalAccount & { asset: string };

export function withAsset(sent: CapitalAccount): CapitalAccountRecord {
  const account = withoutSeparators(sent);
  const asset = preciseAdditionWithBigNumber(roundToDecimal(account.balance), roundToDecimal(account.frozenFund));
  return { ...account, asset };
}

/** Merges pushed capital accounts into the list. */
export const withPushedAccounts = (
  held: readonly CapitalAccountRecord[],
  pushed: readonly CapitalAccount[],
): CapitalAccountRecord[] => mergeByKey(held, pushed.map(withAsset), 'accountName');

/**
 * The empty summary, before the first response and when the server has none. Its maps are always there, so screens
 * needn't check.
 */
export const noSummary = (): FundSummary => ({ balanceExchangeMap: {}, frozenFundExchangeMap: {} });

export const toSummary = (answer: FundSummary): FundSummary => ({
  ...noSummary(),
  ...withoutNulls(withoutSeparators(answer)),
});
