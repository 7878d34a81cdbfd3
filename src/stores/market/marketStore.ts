import { create } from 'zustand';
import { readJson, writeJson } from '@/platform/storage';
import {
  getInstrumentIndexDataApi,
  getMarketListInstrumentByPageApi,
  getMarketListMarketQuotesByPagedApi,
  getTodayStockDataApi,
} from '@/services/http/api/market';
import { latestOnly } from '@/services/http/latestOnly';
import type { FetchOptions } from '@/services/http/types';
import { type Instrument, type MarketKey, marketKeyOf } from '@/utils/instrument';
import type { InstrumentOrder } from '@/utils/instrumentSorting';
import { type BoardKey, MARKETS, sortRule } from './boards';
import { readGroup, readKept, withQuotes } from './instrumentRows';

const STORAGE_KEY = 'market-storage';
const BOARD_ROWS = 10;
const INDEX_CARDS = 6;

/** How many instruments of a market rose, fell and stayed today. */
export interface MarketBreadth {
  rising?: number;
  falling?: number;
  unchanged?: number;
}

type BoardRows = Partial<Record<BoardKey, Instrument[]>>;

/** Nothing under a market that has not been loaded yet. */
interface KeptState {
  boards: Partial<Record<MarketKey, BoardRows>>;
  breadth: Partial<Record<MarketKey, MarketBreadth>>;
  /** In the order of their cards. */
  indexes: Partial<Record<MarketKey, Instrument[]>>;
}

interface MarketState extends KeptState {
  /** In which order each market's boards are asked for. */
  boardOrders: Record<MarketKey, InstrumentOrder>;
  /** Whose last request for boards got no answer. */
  boardFailures: Partial<Record<MarketKey, boolean>>;
}

/** What the pages of the market tab show. The quotes of its rows are kept up to date on the quote board. */
export const useMarketStore = create<MarketState>()(() => ({
  boards: {},
  breadth: {},
  indexes: {},
  boardOrders: { HS: { type: 'percent', order: 'desc' }, HK: { type: 'percent', order: 'desc' } },
  boardFailures: {},
}));

const { getState, setState } = useMarketStore;

type Quiet = Pick<FetchOptions, 'isQuiet'>;

const listBoards = withQuotes(getMarketListMarketQuotesByPagedApi);
const requestBoards = latestOnly(({ market, isQuiet }: { market: MarketKey } & Quiet, options) => {
  const { businessUnit } = MARKETS[market];
  const order = sortRule(getState().boardOrders[market]);
  return listBoards(
    { page: 0, pageSize: BOARD_ROWS, options: { includeQuote: true, businessUnit, ...order } },
    { ...options, isQuiet },
  );
});

/** Loads the boards of one market in its present order. */
async function loadBoards(market: MarketKey, quiet?: Quiet): Promise<void> {
  const result = await requestBoards({ market, ...quiet });
  if (!result) return;
  const content = result.data?.content;
  setState(({ boardFailures }) => ({ boardFailures: { ...boardFailures, [market]: !Array.isArray(content) } }));
  if (!Array.isArray(content)) return;
  const rows = MARKETS[market].boards.map(({ key, group }) => [key, readGroup(content, group)]);
  setState(({ boards }) => ({ boards: { ...boards, [market]: Object.fromEntries(rows) } }));
}

const requestBreadth = latestOnly(({ market, isQuiet }: { market: MarketKey } & Quiet, options) =>
  getTodayStockDataApi(market, { ...options, isQuiet }),
);

async function loadBreadth(market: MarketKey, quiet?: Quiet): Promise<void> {
  const data = (await requestBreadth({ market, ...quiet }))?.data;
  if (!data) return;
  const { gt0: rising, lt0: falling, eq0: unchanged } = data;
  setState(({ breadth }) => ({ breadth: { ...breadth, [market]: { rising, falling, unchanged } } }));
}

const requestIndexList = latestOnly((quiet: Quiet | undefined, options) =>
  getInstrumentIndexDataApi({ ...options, ...quiet }),
);
const listIndexes = withQuotes(getMarketListInstrumentByPageApi);
const requestIndexQuotes = latestOnly(({ instrumentIds, ...quiet }: { instrumentIds: string[] } & Quiet, options) =>
  listIndexes({ page: 0, pageSize: 100, instrumentIds, options: { includeQuote: true } }, { ...options, ...quiet }),
);

/** The server names the indexes of all markets; their quotes and lines come with a second request. */
async function loadIndexes(quiet?: Quiet): Promise<void> {
  const list = (await requestIndexList(quiet))?.data;
  if (!list) return;
  const idsOf = (market: MarketKey) =>
    Object.keys(list)
      .filter((instrumentId) => marketKeyOf(instrumentId) === market)
      .slice(0, INDEX_CARDS);
  const instrumentIds = [...idsOf('HS'), ...idsOf('HK')];
  const result = await requestIndexQuotes({ instrumentIds, ...quiet });
  const rows = readGroup(result?.data?.content, 'ALL_MARKET_QUOTE');
  if (!rows) return;
  const rowsOf = (market: MarketKey) =>
    idsOf(market).flatMap((instrumentId) => rows.find((row) => row.instrumentId === instrumentId) ?? []);
  setState({ indexes: { HS: rowsOf('HS'), HK: rowsOf('HK') } });
}

/** Loads all that a market's page shows, and keeps it for the next start. */
export async function loadMarket(market: MarketKey, quiet?: Quiet): Promise<void> {
  await Promise.all([loadBoards(market, quiet), loadBreadth(market, quiet), loadIndexes(quiet)]);
  const { boards, breadth, indexes } = getState();
  const kept: KeptState = { boards, breadth, indexes };
  await writeJson(STORAGE_KEY, kept).catch((error) => console.warn('The market was not kept:', error));
}

/** Brings boards and counts up to date; nobody waits for it, so a failure is not told. */
export const refreshMarket = (market: MarketKey) =>
  Promise.all([loadBoards(market, { isQuiet: true }), loadBreadth(market, { isQuiet: true })]);

export async function sortBoards(market: MarketKey, order: InstrumentOrder): Promise<void> {
  setState(({ boardOrders }) => ({ boardOrders: { ...boardOrders, [market]: order } }));
  await loadBoards(market);
}

let restored: Promise<void> | undefined;

/** Shows what was kept at the last start wherever nothing newer has come. Once is enough: later calls do nothing. */
export function restoreMarket(): Promise<void> {
  restored ??= readJson<Partial<KeptState>>(STORAGE_KEY, {}).then(({ boards = {}, breadth, indexes = {} }) => {
    for (const rows of [...Object.values(boards).flatMap((board) => Object.values(board)), ...Object.values(indexes)]) {
      readKept(rows);
    }
    setState((state) => ({
      boards: { ...boards, ...state.boards },
      breadth: { ...breadth, ...state.breadth },
      indexes: { ...indexes, ...state.indexes },
    }));
  });
  return restored;
}
