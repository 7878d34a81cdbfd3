import type { SwapFundDetail, TradeAccountRecord } from '@/services/http/api/accounts';
import type { AccountStatusUpdate } from '@/services/realtime/frames';
import { idText, isSameId } from '@/utils/id';
import type { SelectedTradeAccount } from './tradeAccount';

const RISK_FIELDS = ['riskStatus', 'riskStatusColorCode', 'tradeStatus'] as const satisfies (keyof SwapFundDetail)[];

type Risk = Pick<SwapFundDetail, (typeof RISK_FIELDS)[number]>;

/** Several accounts may share a name, so that counts only where one side has no code. */
const concerns = ({ accountName, partyCode }: AccountStatusUpdate, account: SelectedTradeAccount): boolean =>
  idText(partyCode) && idText(account.partyCode)
    ? isSameId(account.partyCode, partyCode)
    : isSameId(account.accountName, accountName);

/** An empty status is none: some services send every field with each change. */
const statusOf = ({ accountStatus }: AccountStatusUpdate) => (accountStatus ? { accountStatus } : {});

/** The risk fields that an update has, at its top or inside; if they are in both places, those inside apply. */
function riskOf({ swapFundDetail: inside, ...top }: AccountStatusUpdate, held: Risk): Risk {
  const risk = { ...filledRisk(top), ...filledRisk(inside) };
  const { riskStatusColorCode } = inside?.riskStatus ? inside : top;
  // the old colour may say the opposite of the new risk
  const isColorOutdated = risk.riskStatus !== undefined && risk.riskStatus !== held.riskStatus;
  return isColorOutdated && riskStatusColorCode !== undefined ? { ...risk, riskStatusColorCode } : risk;
}

const filledRisk = (risk?: Risk): Risk =>
  Object.fromEntries(RISK_FIELDS.filter((field) => risk?.[field]).map((field) => [field, risk?.[field]]));

/** Applies a pushed status to the list of trade accounts, which has no risk fields. */
export const listWithStatus = (accounts: TradeAccountRecord[], update: AccountStatusUpdate): TradeAccountRecord[] =>
  accounts.map((account) => (concerns(update, account) ? { ...account, ...statusOf(update) } : account));

/**
 * Applies a pushed status and risk to the selected account's detail, if it concerns that account. Without loaded funds
 * the risk is dropped.
 */
export function detailWithStatus(detail: SelectedTradeAccount, update: AccountStatusUpdate): SelectedTradeAccount {
  if (!concerns(update, detail)) return detail;
  const funds = detail.swapFundDetail;
  return {
    ...detail,
    ...statusOf(update),
    summary: { ...detail.summary, ...statusOf(update) },
    ...(funds && { swapFundDetail: { ...funds, ...riskOf(update, funds) } }),
  };
}
