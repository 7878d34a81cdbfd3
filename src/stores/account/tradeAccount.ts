import type { TradeAccountDetail, TradeAccountRecord } from '@/services/http/api/accounts';

/** The trade account that the user works with; an empty record when there is none. */
export type SelectedTradeAccount = Partial<TradeAccountDetail>;

/** What a detail has both at its top and in its `summary`. */
const MAIN_FIELDS = [
  'label',
  'accountName',
  'partyId',
  'partyCode',
  'partyName',
  'initialContractDate',
  'expireContractDate',
  'supportedCurrencies',
  'accountStatus',
  'username',
  'swapMarginCurrency',
  'swapMarginMode',
  'enableOption',
  'enableSwap',
  'riskControlIndicator',
  'riskControlDirection',
  'accountDurationStr',
  'value',
] as const satisfies readonly (keyof TradeAccountRecord)[];

/** Screens read the main fields in either place, so both get them. Where the two differ, the summary is right. */
export function normalizeTradeAccountDetail(detail: SelectedTradeAccount): SelectedTradeAccount {
  const hasSummary = Object.keys(detail.summary ?? {}).length > 0;
  const summary = hasSummary ? detail.summary : mainFieldsOf(detail);
  return Object.keys(summary ?? {}).length > 0 ? { ...detail, summary, ...summary } : detail;
}

const mainFieldsOf = (detail: SelectedTradeAccount): Partial<TradeAccountRecord> =>
  Object.fromEntries(MAIN_FIELDS.filter((field) => detail[field] !== undefined).map((field) => [field, detail[field]]));

/** Whose holdings, orders and options the store holds; '' while no trade account is selected. */
export const selectedPartyCode = ({ trsAccountDetail }: { trsAccountDetail: SelectedTradeAccount }): string =>
  trsAccountDetail.partyCode || trsAccountDetail.summary?.partyCode || '';

/**
 * What is newer is laid over what is held, but only of one and the same account: nothing of another may shine through.
 */
export function mergeTradeAccount(held: SelectedTradeAccount, ...newer: SelectedTradeAccount[]): SelectedTradeAccount {
  const update: SelectedTradeAccount = Object.assign({}, ...newer);
  const sameAccount =
    update.partyName !== undefined && update.partyName === (held.partyName ?? held.summary?.partyName);
  return sameAccount ? { ...held, ...update } : update;
}
