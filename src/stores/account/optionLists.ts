import {
  type BrokerOrder,
  type EnquiryLine,
  type EnquiryOrder,
  findTradePagedApi,
  getOptionPlaceOrderListApi,
  type OptionTrade,
  type OptionTradeQuery,
  queryEnquiryOrderApi,
} from '@/services/http/api/options';
import type { Amount } from '@/services/http/api/records';
import type { AccountOptions, ApiResult } from '@/services/http/types';
import type { ReloadOptions } from '@/stores/realtime/reloads';
import { chinaNow } from '@/utils/chinaTime';
import { type Id, idText } from '@/utils/id';
import { listIn } from '@/utils/number';
import { dayAfterTradingDays, loadCalendar } from './tradingDays';

/** One line of an enquiry together with the fields of the whole enquiry; "--" where the server sent none. */
export type EnquirySubOrder = EnquiryLine & {
  instrumentCode?: string;
  instrumentName?: string;
  expectationType: string;
  enquiryNotional: Amount;
};

/** The lists of a trade account's options, with the query of each. */
export interface OptionLists {
  /** Today's enquiries. */
  enquiries: { row: EnquirySubOrder; query: { instrumentId?: string } };
  orders: { row: BrokerOrder; query: { today: boolean; status?: string; instrumentId?: string } };
  positions: {
    row: OptionTrade;
    query: Pick<OptionTradeQuery, 'contractStatus' | 'instrumentIds' | 'tradeIds'> & {
      /** "past" includes today, and "soon" both of these. */
      due?: 'today' | 'past' | 'soon';
    };
  };
}
export type OptionListKind = keyof OptionLists;
export type OptionRow<Kind extends OptionListKind> = OptionLists[Kind]['row'];
export type OptionQuery<Kind extends OptionListKind> = OptionLists[Kind]['query'];

/** How the server tells of changes. The values of positions change with the market, without a push. */
export const OPTION_UPDATES: Record<OptionListKind, ReloadOptions> = {
  enquiries: { topics: ['OPTION_ENQUIRY_REFRESH', 'OPTION_ORDER_REFRESH'] },
  orders: { topics: ['OPTION_ORDER_REFRESH'] },
  positions: { topics: ['OPTION_ORDER_REFRESH'], pollMs: 10_000 },
};

export const freshOptionListsState = () => ({
  /** The rows of each list, by `optionListKey`. */
  optionRows: {} as Record<string, readonly unknown[]>,
});
export type OptionListsState = ReturnType<typeof freshOptionListsState>;

/** A page size that gets the whole list. */
const EVERYTHING = 100_000_000;

/** Without `data` unless the response contained a list. It `isEmpty`, too, if it only lacked one. */
interface OptionRowsResult<Row> extends ApiResult<Row[]> {
  /** The reason when the server refuses with a 2xx status. */
  refusal?: string;
}

function toRowsResult<Row>(
  { data, isEmpty, ...result }: ApiResult<{ error?: string }>,
  list: Row[] | null | undefined,
): OptionRowsResult<Row> {
  const refusal = data?.error;
  const isWithoutList = data !== null && !refusal && list == null;
  return { ...result, data: listIn(list) ?? null, isEmpty: isEmpty || isWithoutList, refusal };
}

export const loadOptionRows: {
  [Kind in OptionListKind]: (
    query: OptionQuery<Kind>,
    options: AccountOptions,
  ) => Promise<OptionRowsResult<OptionRow<Kind>>>;
} = {
  enquiries: async ({ instrumentId }, options) => {
    const result = await queryEnquiryOrderApi(
      {
        pageSize: EVERYTHING,
        page: 1,
        datetimeSort: 'desc',
        today: true,
        instrumentCodeList: instrumentId && btoa(encodeURI(instrumentId)),
      },
      options,
    );
    const enquiries = toRowsResult(result, result.data?.payLoad?.list);
    return { ...enquiries, data: enquiries.data && enquiryRows(enquiries.data) };
  },
  orders: async ({ today, status, instrumentId }, options) => {
    const instrumentCode = instrumentId ? [instrumentId] : undefined;
    const result = await getOptionPlaceOrderListApi(
      { today, pageSize: 100_000, page: 1, datetimeSort: 'desc', status, instrumentCode },
      options,
    );
    return toRowsResult(result, result.data?.payLoad?.list);
  },
  positions: async ({ due, ...query }, options) => {
    const dueDates = due && (await dueDatesOf(due, options));
    const result = await findTradePagedApi({ page: 0, pageSize: EVERYTHING, ...query, ...dueDates }, options);
    return toRowsResult(result, result.data?.data?.page);
  },
};

/** "Soon" means within this number of trading days. */
const SOON = 3;

async function dueDatesOf(due: 'today' | 'past' | 'soon', options: AccountOptions) {
  const today = chinaNow().date;
  return {
    dueDateFrom: due === 'today' ? today : '1949-01-01',
    dueDateTo: due === 'soon' ? dayAfterTradingDays(SOON, today, await loadCalendar(options)) : today,
  };
}

export const enquiryRows = (enquiries: readonly EnquiryOrder[]): EnquirySubOrder[] =>
  enquiries.flatMap(({ instrumentCode, instrumentName, subOrderList }) =>
    (subOrderList ?? []).map((line) => ({
      ...line,
      instrumentCode,
      instrumentName,
      expectationType: line.additionalInfo?.STRATEGY?.detail?.dataSource?.[0]?.optionalData?.expectationType || '--',
      enquiryNotional: line.additionalInfo?.ENQUIRY_NOTIONAL || '--',
    })),
  );

/**
 * The key of a list: everything that its rows depend on, so that no list is shown for another account, query or day.
 */
export function optionListKey<Kind extends OptionListKind>(kind: Kind, partyCode: Id, query: OptionQuery<Kind>) {
  const isOfToday = kind === 'enquiries' || ('today' in query && query.today) || ('due' in query && query.due);
  const asked = Object.entries(query).filter(([, value]) => value !== undefined);
  return JSON.stringify([idText(partyCode), kind, isOfToday ? chinaNow().date : false, ...asked.sort()]);
}

/** Lists with other filters aren't stored, since there would be more and more of them. */
const KEPT_FIELDS = ['today', 'contractStatus', 'due'];

/** Whether to store the list for the next start. */
export function isWorthKeeping(key: string): boolean {
  const [, , day, ...asked] = JSON.parse(key) as [string, string, string | false, ...[field: string, value: unknown][]];
  return (!day || day === chinaNow().date) && asked.every(([field]) => KEPT_FIELDS.includes(field));
}
