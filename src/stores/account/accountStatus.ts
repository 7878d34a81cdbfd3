import type { SwapFundDetail, TradeAccountRecord } from '@/services/http/api/accounts';
import type { AccountStatusUpdate } from '@/services/realtime/frames';
import type { SelectedTradeAccount } from './tradeAccount';

const RISK_FIELDS = ['riskStatus', 'riskStatusColorCode', 'tradeStatus'] as const satisfies (keyof SwapFundDetail)[];

const concerns = ({ accountName, partyCode }: AccountStatusUpdate, account: SelectedTradeAccount): boolean =>
  accountName ? account.accountName === accountName : Boolean(partyCode) && account.partyCode === partyCode;

/** Only what was given, a null included. */
const statusOf = ({ accountStatus }: AccountStatusUpdate) => (accountStatus === undefined ? {} : { accountStatus });

/** Shows a pushed status in the list of trade accounts, which says nothing of risks. */
export const listWithStatus = (accounts: TradeAccountRecord[], update: AccountStatusUpdate): TradeAccountRecord[] =>
  accounts.map((account) => (concerns(update, account) ? { ...account, ...statusOf(update) } : account));

/** Shows a pushed status and risk in the selected account's detail, when it is that account's. A risk alone makes no funds. */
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
