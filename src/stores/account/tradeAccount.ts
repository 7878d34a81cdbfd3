import type { TradeAccountDetail, TradeAccountRecord, TradeParty } from '@/services/http/api/accounts';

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

/** Lays what is newer of an account over what is held of the same one. */
export function withNewerFields(held: SelectedTradeAccount, newer: SelectedTradeAccount): SelectedTradeAccount {
  const { summary, ...fields } = normalizeTradeAccountDetail(nullsAsMissing(newer));
  return { ...held, ...fields, ...(summary && { summary: { ...held.summary, ...summary } }) };
}

/** The server may send null for what an account doesn't have. Screens know only fields that are missing. */
function nullsAsMissing<Value>(value: Value): Value {
  if (value === null) return undefined as Value;
  if (typeof value !== 'object') return value;
  if (Array.isArray(value)) return value.map(nullsAsMissing) as Value;
  return Object.fromEntries(Object.entries(value).map(([key, held]) => [key, nullsAsMissing(held)])) as Value;
}

/** Whose holdings and orders the store holds; '' while no trade account is selected. */
export const selectedPartyCode = ({ trsAccountDetail }: { trsAccountDetail: SelectedTradeAccount }): string =>
  trsAccountDetail.partyCode ?? '';

/** The same with its ids and name, for an order. A new object each time. */
export const selectedParty = ({ trsAccountDetail }: { trsAccountDetail: SelectedTradeAccount }): TradeParty => {
  const { partyCode = '', partyId = '', partyName = '' } = trsAccountDetail;
  return { partyCode, partyId, partyName };
};
