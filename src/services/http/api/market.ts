import type { ChartBar } from '@/config/charts';
import { MANAGER, MANAGER_V1 } from '@/services/transport/paths';
import type { Instrument } from '@/utils/instrument';
import { get, orEmpty, post, postFixed } from './endpoint';

export interface InstrumentPage<Row = Instrument> {
  content: Row[];
  totalCount?: number;
  totalPages?: number;
}

export type BoardGroup = 'ALL_MARKET_QUOTE' | 'MAIN_BOARD' | 'INNOVATION_BOARD' | 'SH' | 'SZ';

/** The first row of a grouped board holds all its lists. */
export interface GroupedBoard {
  groups: Partial<Record<BoardGroup, Instrument[]>>;
}

interface QuoteOption {
  includeQuote: true;
}

// Instruments and boards

/** Every instrument: id to name. */
export const getListInstrumentApi = postFixed<Record<string, string>>(
  `${MANAGER_V1}/baseInfo/listInstrument`,
  'capital',
  { body: {} },
);
export const getListInstrumentByPageApi = orEmpty(
  post<{ page: number; pageSize: number; keywordLike: string; options: QuoteOption }, InstrumentPage>(
    `${MANAGER_V1}/baseInfo/listInstrumentSimpleInfoPaged`,
  ),
  { content: [] },
);
export const getMarketListInstrumentByPageApi = post<
  { page: number; pageSize: number; instrumentIds: string[]; options: QuoteOption },
  InstrumentPage<Instrument | GroupedBoard>
>(`${MANAGER_V1}/baseInfo/listMarketQuoteListPaged`);
/** The server sorts by the one rule given: true = ascending. */
export const getMarketListMarketQuotesByPagedApi = post<
  {
    page: number;
    pageSize: number;
    options: QuoteOption & { businessUnit: 'SH' | 'HK'; changeSortRule?: boolean; priceSortRule?: boolean };
  },
  InstrumentPage<Instrument | GroupedBoard>
>(`${MANAGER_V1}/baseInfo/listMarketQuotesByPaged`);
/** The index cards of all markets by instrument id; their order counts. */
export const getInstrumentIndexDataApi = postFixed<Record<string, Instrument>>(
  `${MANAGER_V1}/baseInfo/importDefaultIndex`,
);
/** How many instruments of a market rose, fell and stayed today. Shanghai and Shenzhen ("HS") are asked for as "A". */
export const getTodayStockDataApi = get<'HS' | 'HK' | undefined, { gt0?: number; lt0?: number; eq0?: number }>(
  `${MANAGER}/priceChangeScoreStats`,
  'capital',
  (market = 'HS') => ({ params: { market: market === 'HS' ? 'A' : 'HK' } }),
);
/** `orderAccountUsername` is the `partyName` of the trade account that would trade it. */
export const getInstrumentDetailApi = get<{ instrumentId: string; orderAccountUsername?: string }, Instrument>(
  `${MANAGER_V1}/selected-instrument/detail`,
);

export interface TickSizes {
  /** From `low` (inclusive) to `high` (exclusive). The last range may have no `high`. */
  ranges?: { low?: number; high?: number; tickSize?: number }[] | null;
  defaultTickSize?: number;
}

export const getTickSizeListApi = orEmpty(
  get<{ exchange: string; instrumentType: string; instrumentTickSize?: number }, TickSizes>(
    `${MANAGER_V1}/selected-instrument/tick-sizes`,
  ),
  {},
);

// The user's watchlist

/** The watchlist in its order, with quotes. */
export const getCustomerInstrumentSimpleInfoApi = orEmpty(
  post<{ options: QuoteOption }, Partial<InstrumentPage>>(`${MANAGER_V1}/baseInfo/getCustomerInstrumentSimpleInfo`),
  {},
);
/** The user name isn't sent: the server identifies the user by the token. */
export const getWatchlistApi = post<{ username?: string }, { instrumentId: string }[]>(
  `${MANAGER_V1}/selected-instrument/list`,
  'capital',
  ({ username, ...body }) => ({ body }),
);
/** `userId` is the user name. */
export const addToWatchlistApi = post<{ instrumentId: string; userId: string }>(
  `${MANAGER_V1}/selected-instrument/save`,
);
export const removeFromWatchlistApi = post<{ instrumentId: string; userId: string }>(
  `${MANAGER_V1}/selected-instrument/delete`,
);

// Charts

export interface ChartQuery {
  sequenceId: number;
  /** One instrument id. */
  symbols: string;
  /** "I1" is the day's minute line, "D" days, "5" five minutes ... */
  interval: string;
  requestLimit: number;
  /** Epoch milliseconds, as is `endTime`. */
  startTime?: number;
  endTime?: number;
  /** 0 as traded, 1 adjusted forward, 2 adjusted backward */
  adjustedInfo?: 0 | 1 | 2;
}

export const getStockChartDataApi = orEmpty(
  post<ChartQuery, { lines?: { bodies?: ChartBar[] }[] }>(`${MANAGER_V1}/candlestickChart/chart`),
  {},
);
/** Minute bars of the last five trading days; `i1` is the latest. */
export const getStockFiveDayChartDataApi = orEmpty(
  post<
    Pick<ChartQuery, 'sequenceId' | 'symbols' | 'requestLimit'>,
    Partial<Record<'i1' | 'i2' | 'i3' | 'i4' | 'i5', ChartBar[]>>
  >(`${MANAGER_V1}/candlestickChart/ulist/get`),
  {},
);
