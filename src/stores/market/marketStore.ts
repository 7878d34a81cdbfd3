import { create } from 'zustand';
import { readJson, writeJson } from '@/platform/storage';
import {
  getInstrumentIndexDataApi,
  getMarketListInstrumentByPageApi,
  getMarketListMarketQuotesByPagedApi,
  getTodayStockDataApi,
} from '@/services/http/api/market';
import { latestOnly } from '@/services/http/latestOnly';
import type { ApiCall, QuietRequest } from '@/services/http/types';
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

/** Markets that haven't been loaded yet are missing. */
interface KeptState {
  boards: Partial<Record<MarketKey, BoardRows>>;
  breadth: Partial<Record<MarketKey, MarketBreadth>>;
  /** In the order of the cards on the page. */
  indexes: Partial<Record<MarketKey, Instrument[]>>;
}

interface MarketState extends KeptState {
  /** The order in which each market's boards are requested. */
  boardOrders: Record<MarketKey, InstrumentOrder>;
  /** The order of the loaded boards; missing for stored ones. */
  shownOrders: Partial<Record<MarketKey, InstrumentOrder>>;
  /** Whether the last load of the indexes brought any. Otherwise the polls repeat it. */
  hasNewIndexes: boolean;
  /** Markets whose last request for boards failed. */
  boardFailures: Partial<Record<MarketKey, boolean>>;
}

/** The state of the market tab. The quotes of its rows are on the quote board. */
export const useMarketStore = create<MarketState>()(() => ({
  boards: {},
  breadth: {},
  indexes: {},
  boardOrders: { HS: { type: 'percent', order: 'desc' }, HK: { type: 'percent', order: 'desc' } },
  shownOrders: {},
  hasNewIndexes: false,
  boardFailures: {},
}));

const { getState, setState } = useMarketStore;

/**
 * Only the latest load counts. A quiet one (a poll) is skipped while the same load is running: on a slow network polls
 * would otherwise abort it again and again.
 */
function latestLoad<Question, Answer>(call: ApiCall<Question, Answer>) {
  const load = latestOnly(({ question, isQuiet }: { question: Question } & QuietRequest, options) =>
    call(question, { ...options, isQuiet }),
  );
  let underWay: { key: string } | undefined;
  return async (question: Question, { isQuiet }: QuietRequest = {}) => {
    const mine = { key: JSON.stringify(question) };
    if (isQuiet && underWay?.key === mine.key) return null;
    underWay = mine;
    const result = await load({ question, isQuiet });
    if (underWay === mine) underWay = undefined;
    return result;
  };
}

interface BoardQuestion {
  market: MarketKey;
  order: InstrumentOrder;
}

const listBoards = withQuotes(getMarketListMarketQuotesByPagedApi);
const requestBoards = latestLoad(({ market, order }: BoardQuestion, options) => {
  const { businessUnit } = MARKETS[market];
  return listBoards(
    { page: 0, pageSize: BOARD_ROWS, options: { includeQuote: true, businessUnit, ...sortRule(order) } },
    options,
  );
});

/** Loads the boards of one market in the chosen order. After a failure the order is set back to that of the rows. */
async function loadBoards(market: MarketKey, quiet?: QuietRequest) {
  const order = getState().boardOrders[market];
  const result = await requestBoards({ market, order }, quiet);
  if (!result) return null;
  const content = result.data?.content;
  const hasFailed = !Array.isArray(content);
  setState(({ boardFailures }) => ({ boardFailures: { ...boardFailures, [market]: hasFailed } }));
  if (hasFailed) {
    setState(({ boardOrders, shownOrders }) => ({
      boardOrders: { ...boardOrders, [market]: shownOrders[market] ?? order },
    }));
    return { ...result, data: null };
  }
  const rows = MARKETS[market].boards.map(({ key, group }) => [key, readGroup(content, group)]);
  setState(({ boards, shownOrders }) => ({
    boards: { ...boards, [market]: Object.fromEntries(rows) },
    shownOrders: { ...shownOrders, [market]: order },
  }));
  return result;
}

const requestBreadth = latestLoad(getTodayStockDataApi);

async function loadBreadth(market: MarketKey, quiet?: QuietRequest): Promise<void> {
  const data = (await requestBreadth(market, quiet))?.data;
  if (!data) return;
  const { gt0: rising, lt0: falling, eq0: unchanged } = data;
  setState(({ breadth }) => ({ breadth: { ...breadth, [market]: { rising, falling, unchanged } } }));
}

const requestIndexList = latestLoad((_all: 'all', options) => getInstrumentIndexDataApi(options));
const listIndexes = withQuotes(getMarketListInstrumentByPageApi);
const requestIndexQuotes = latestLoad((instrumentIds: string[], options) =>
  listIndexes({ page: 0, pageSize: 100, instrumentIds, options: { includeQuote: true } }, options),
);

/**
 * The first request lists the indexes of all markets, the second one loads their quotes and lines. An empty list leaves
 * the last indexes in place.
 */
async function loadIndexes(quiet?: QuietRequest): Promise<void> {
  setState({ hasNewIndexes: false });
  const list = (await requestIndexList('all', quiet))?.data;
  if (!list) return;
  const idsOf = (market: MarketKey) =>
    Object.keys(list)
      .filter((instrumentId) => marketKeyOf(instrumentId) === market)
      .slice(0, INDEX_CARDS);
  const instrumentIds = [...idsOf('HS'), ...idsOf('HK')];
  if (instrumentIds.length === 0) return;
  const result = await requestIndexQuotes(instrumentIds, quiet);
  const rows = readGroup(result?.data?.content, 'ALL_MARKET_QUOTE');
  if (!rows?.length) return;
  const rowsOf = (market: MarketKey) =>
    idsOf(market).flatMap((instrumentId) => rows.find((row) => row.instrumentId === instrumentId) ?? []);
  setState({ indexes: { HS: rowsOf('HS'), HK: rowsOf('HK') }, hasNewIndexes: true });
}

/** Loads everything that a market's page shows, and stores it for the next start. */
export async function loadMarket(market: MarketKey, quiet?: QuietRequest): Promise<void> {
  await Promise.all([loadBoards(market, quiet), loadBreadth(market, quiet), loadIndexes(quiet)]);
  await keepMarket();
}

async function keepMarket(): Promise<void> {
  const { boards, breadth, indexes } = getState();
  const kept: KeptState = { boards, breadth, indexes };
  await writeJson(STORAGE_KEY, kept).catch((error) => console.warn('The market was not kept:', error));
}

/** Polls boards and counts; a failure shows no toast. */
export const refreshMarket = (market: MarketKey) =>
  Promise.all([
    loadBoards(market, { isQuiet: true }),
    loadBreadth(market, { isQuiet: true }),
    !getState().hasNewIndexes && loadIndexes({ isQuiet: true }),
  ]);

/** Resolves to the result of the request, or to null when a newer one has replaced it. */
export function sortBoards(market: MarketKey, order: InstrumentOrder) {
  setState(({ boardOrders }) => ({ boardOrders: { ...boardOrders, [market]: order } }));
  return loadBoards(market);
}

/** Back to the state before the first start. */
export function resetMarketState(): Promise<void> {
  setState(useMarketStore.getInitialState(), true);
  return keepMarket();
}

let restored: Promise<void> | undefined;

/** Restores the stored state, except for what has already been loaded. Runs once. */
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
