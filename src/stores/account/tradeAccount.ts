import type { TradeAccountDetail, TradeAccountRecord, TradeParty } from '@/services/http/api/accounts';
import { type Id, isSameId, withIdsOf } from '@/utils/id';
import { withoutSeparators } from '@/utils/number';
import { withoutNulls } from '@/utils/withoutNulls';

/** The selected trade account; an empty record when there is none. */
export type SelectedTradeAccount = Partial<TradeAccountDetail>;

/** Fields that a detail has both at its top and in its `summary`. */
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

/** Those that are known. An empty list of currencies says nothing. */
function mainFieldsOf(detail: SelectedTradeAccount): Partial<TradeAccountRecord> {
  const isKnown = (field: (typeof MAIN_FIELDS)[number]) =>
    field === 'supportedCurrencies' ? supportedCurrenciesOf(detail)?.length : detail[field] !== undefined;
  return Object.fromEntries(MAIN_FIELDS.filter(isKnown).map((field) => [field, detail[field]]));
}

/**
 * Merges newer fields of an account into the present ones. One that is missing or null is as before; only null for the swap
 * funds means that there are none now.
 */
export function withNewerFields(held: SelectedTradeAccount, newer: SelectedTradeAccount): SelectedTradeAccount {
  const { summary, ...fields } = normalizeTradeAccountDetail(nullsAsMissing(withoutSeparators(newer)));
  return {
    ...held,
    ...(newer.swapFundDetail === null && { swapFundDetail: undefined }),
    ...fields,
    ...mainFieldsOf(held),
    ...mainFieldsOf(fields),
    ...(summary && { summary: { ...held.summary, ...summary } }),
  };
}

/** A detail with its ids as the account of the list has them. */
export function withListedIds(listed: SelectedTradeAccount, detail: SelectedTradeAccount): SelectedTradeAccount {
  const withIds = <Fields extends Partial<TradeAccountRecord>>(fields: Fields) =>
    withIdsOf(listed, fields, ['partyCode', 'partyId', 'partyName', 'accountId']);
  return { ...withIds(detail), ...(detail.summary && { summary: withIds(detail.summary) }) };
}

/** The server may send null for missing values; screens expect undefined. */
function nullsAsMissing<Value>(value: Value): Value {
  if (value === null) return undefined as Value;
  if (typeof value !== 'object') return value;
  if (Array.isArray(value)) return value.map(nullsAsMissing) as Value;
  const fields = Object.entries(withoutNulls(value)).map(([key, held]) => [key, nullsAsMissing(held)]);
  return Object.fromEntries(fields) as Value;
}

/** The account whose positions and orders are in the store; '' while none is selected. */
export const selectedPartyCode = ({ trsAccountDetail }: { trsAccountDetail: SelectedTradeAccount }): Id =>
  trsAccountDetail.partyCode ?? '';

/** What customers know a trade account by. */
export const accountTitle = ({ label, accountName, partyName }: SelectedTradeAccount): string =>
  label || accountName || partyName || '--';

/** Selects the same for an account of which only the party is known. */
export const titleOfParty =
  (party: TradeParty) =>
  ({ trsAccountList }: { trsAccountList: readonly TradeAccountRecord[] }): string =>
    accountTitle(trsAccountList.find(({ partyCode }) => isSameId(partyCode, party.partyCode)) ?? party);

/** The currencies of an account; undefined if they are unknown. Some accounts come with a text such as "CNY, HKD". */
export function supportedCurrenciesOf({ supportedCurrencies }: SelectedTradeAccount): string[] | undefined {
  const currencies: unknown = supportedCurrencies;
  if (typeof currencies === 'string') return currencies.match(/\w+/g) ?? undefined;
  return Array.isArray(currencies) ? currencies : undefined;
}

/** The selected account's ids and name, for an order. Returns a new object each time, so don't use it as a selector. */
export const selectedParty = ({ trsAccountDetail }: { trsAccountDetail: SelectedTradeAccount }): TradeParty => {
  const { partyCode = '', partyId = '', partyName = '' } = trsAccountDetail;
  return { partyCode, partyId, partyName };
};
