import type { SwapFundDetail, TradeAccountRecord } from '@/services/http/api/accounts';
import type { AccountStatusUpdate } from '@/services/realtime/frames';
import { isSameId } from '@/utils/id';
import type { SelectedTradeAccount } from './tradeAccount';

const RISK_FIELDS = ['riskStatus', 'riskStatusColorCode', 'tradeStatus'] as const satisfies (keyof SwapFundDetail)[];

const concerns = ({ accountName, partyCode }: AccountStatusUpdate, account: SelectedTradeAccount): boolean =>
  accountName ? isSameId(account.accountName, accountName) : isSameId(account.partyCode, partyCode);

/** Contains the status only if the update has one; null counts as a value. */
const statusOf = ({ accountStatus }: AccountStatusUpdate) => (accountStatus === undefined ? {} : { accountStatus });

/** Applies a pushed status to the list of trade accounts, which has no risk fields. */
export const listWithStatus = (accounts: TradeAccountRecord[], update: AccountStatusUpdate): TradeAccountRecord[] =>
  accounts.map((account) => (concerns(update, account) ? { ...account, ...statusOf(update) } : account));

/**
 * Applies a pushed status and risk to the selected account's detail, if it concerns that account. Without loaded funds
 * the risk is dropped.
 */
export function detailWithStatus(detail: SelectedTradeAccount, update: AccountStatusUpdate): SelectedTradeAccount {
  if (!concerns(update, detail)) return detail;
  const given = { ...update, ...update.swapFundDetail };
  const risk = Object.fromEntries(
    RISK_FIELDS.filter((field) => given[field] !== undefined).map((field) => [field, given[field]]),
  );
  return {
    ...detail,
    ...statusOf(update),
    summary: { ...detail.summary, ...statusOf(update) },
    ...(detail.swapFundDetail && { swapFundDetail: { ...detail.swapFundDetail, ...risk } }),
  };
}
