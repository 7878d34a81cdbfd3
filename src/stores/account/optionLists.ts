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
import { chinaNow } from '@/utils/chinaTime';

/** One line of an enquiry with what it shares with the others; "--" where the server left something out. */
export type EnquirySubOrder = EnquiryLine & {
  instrumentCode: string;
  instrumentName: string;
  expectationType: string;
  enquiryNotional: Amount;
};

/** The lists of a trade account's options, with the query of each. */
export interface OptionLists {
  /** Today's. */
  enquiries: { row: EnquirySubOrder; query: { instrumentId?: string } };
  orders: { row: BrokerOrder; query: { today: boolean; status?: string; instrumentId?: string } };
  positions: { row: OptionTrade; query: Omit<OptionTradeQuery, 'page' | 'pageSize'> & { isDueToday?: true } };
}
export type OptionListKind = keyof OptionLists;
export type OptionRow<Kind extends OptionListKind> = OptionLists[Kind]['row'];
export type OptionQuery<Kind extends OptionListKind> = OptionLists[Kind]['query'];

/** The server sends them whole. */
const EVERYTHING = 100_000_000;

/** What the server has answered, with rows only where that was a real list. */
export interface OptionRowsResult<Row = unknown> extends ApiResult {
  rows?: Row[];
  /** Its reason when it refuses with a status that says success. */
  refusal?: string;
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
    const enquiries = listOrNothing(result.data?.payLoad?.list);
    return { ...result, rows: enquiries && enquiryRows(enquiries), refusal: result.data?.error };
  },
  orders: async ({ today, status, instrumentId }, options) => {
    const instrumentCode = instrumentId ? [instrumentId] : undefined;
    const result = await getOptionPlaceOrderListApi(
      { today, pageSize: 100_000, page: 1, datetimeSort: 'desc', status, instrumentCode },
      options,
    );
    return { ...result, rows: listOrNothing(result.data?.payLoad?.list), refusal: result.data?.error };
  },
  positions: async ({ isDueToday, ...query }, options) => {
    const today = chinaNow().date;
    const due = isDueToday && { dueDateFrom: today, dueDateTo: today };
    const result = await findTradePagedApi({ page: 0, pageSize: EVERYTHING, ...query, ...due }, options);
    return { ...result, rows: listOrNothing(result.data?.data?.page) };
  },
};

const listOrNothing = <Row>(list: Row[] | undefined) => (Array.isArray(list) ? list : undefined);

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

/** Names a list by all that its rows depend on: so none is ever shown for another account, query or day. */
export function optionListKey<Kind extends OptionListKind>(kind: Kind, partyCode: string, query: OptionQuery<Kind>) {
  const isOfToday =
    kind === 'enquiries' || ('today' in query && query.today) || ('isDueToday' in query && query.isDueToday);
  const asked = Object.entries(query).filter(([, value]) => value !== undefined);
  return JSON.stringify([partyCode, kind, isOfToday && chinaNow().date, ...asked.sort()]);
}

/** These fields make few lists; any other filter makes new ones without end. */
const KEPT_FIELDS = ['today', 'contractStatus', 'isDueToday'];

/** Whether a page can open with this list at the next start. */
export function isWorthKeeping(key: string): boolean {
  const [, , day, ...asked] = JSON.parse(key) as [string, string, string | false, ...[field: string, value: unknown][]];
  return (!day || day === chinaNow().date) && asked.every(([field]) => KEPT_FIELDS.includes(field));
}
