import type { CapitalAccount, FundSummary } from '@/services/http/api/accounts';
import { mergeByKey } from '@/utils/mergeByKey';
import { preciseAdditionWithBigNumber } from '@/utils/number';
import { withoutNulls } from '@/utils/withoutNulls';

/** A capital account with all its money: `asset` is the exact sum of what is available and what is frozen. */
export type CapitalAccountRecord = CapitalAccount & { asset: string };

export const withAsset = (account: CapitalAccount): CapitalAccountRecord => ({
  ...account,
  asset: preciseAdditionWithBigNumber(account.balance, account.frozenFund),
});

/** Lays pushed capital accounts over the held ones. */
export const withPushedAccounts = (
  held: readonly CapitalAccountRecord[],
  pushed: readonly CapitalAccount[],
): CapitalAccountRecord[] => mergeByKey(held, pushed.map(withAsset), 'accountName');

/** Before the first summary has come, and when the server has none. Screens read its members without asking. */
export const noSummary = (): FundSummary => ({ balanceExchangeMap: {}, frozenFundExchangeMap: {} });

export const toSummary = (answer: FundSummary): FundSummary => ({ ...noSummary(), ...withoutNulls(answer) });
