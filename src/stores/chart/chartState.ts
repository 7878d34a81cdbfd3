import {
  type Adjustment,
  CHART_TABS,
  type ChartBar,
  type ChartItem,
  type ChartTab,
  isPeriodTab,
} from '@/config/charts';
import { MARKET_CLOSE_TIME_MAP } from '@/config/markets';
import { fromChinaTime, toChinaTime } from '@/utils/chinaTime';
import { type Quote, TradingStatus } from '@/utils/instrument';
import { isMarketOpen, sessionDate } from '@/utils/tradingHours';
import { isTradingDay, unitOf, withLines } from './liveBars';
import type { ChartState } from './types';

const MINUTE_MS = 60_000;
const DAY_MS = 24 * 3600 * 1000;

type Items = ChartState['items'];
type Change = Partial<ChartState>;

let versions = 0;
function nextVersion() {
  versions += 1;
  return versions;
}

const mapItems = (change: (tab: ChartTab) => ChartItem) =>
  Object.fromEntries(CHART_TABS.map((tab) => [tab, change(tab)])) as Items;

export const freshChartState = (): ChartState => ({
  instrument: null,
  quote: undefined,
  quotedAt: 0,
  activeKey: 'time',
  items: mapItems(() => ({ bars: [], version: nextVersion(), adjustment: 'normal', status: 'idle' })),
  dayLines: [],
  lineAskedAt: 0,
  adjustmentLoading: false,
  selectCandleFieldList: [],
});

/** The status of a load that is running or has failed. A loaded tab keeps its bars and its status. */
export const withStatus = ({ items }: ChartState, tabs: ChartTab[], status: 'loading' | 'failed'): Change => ({
  items: mapItems((tab) =>
    tabs.includes(tab) && items[tab].status !== 'loaded' ? { ...items[tab], status } : items[tab],
  ),
});

const withLoaded = (items: Items, tabs: ChartTab[], change?: Partial<ChartItem>) =>
  mapItems((tab) => (tabs.includes(tab) ? { ...items[tab], ...change, status: 'loaded' } : items[tab]));

/** A new version tells the chart to draw all bars of the tab again. */
const withNewVersions = (items: Items, before: Items) =>
  mapItems((tab) => (items[tab] === before[tab] ? items[tab] : { ...items[tab], version: nextVersion() }));

function withLoadedLines(state: ChartState, tabs: ChartTab[], dayLines: ChartBar[][], now: number): Change {
  const changed = withLines({ ...state, items: withLoaded(state.items, tabs) }, dayLines, now);
  return { ...changed, items: withNewVersions(changed.items, state.items) };
}

/** The trading day of a minute line, empty when it has no bars. */
function dayOf({ instrument }: ChartState, line?: ChartBar[]): string {
  const last = line?.at(-1);
  return instrument && last ? sessionDate(unitOf(instrument), last.openTime) : '';
}

export function isNewDay(state: ChartState, line: ChartBar[]): boolean {
  const heldDay = dayOf(state, state.dayLines[0]);
  return heldDay !== '' && dayOf(state, line) > heldDay;
}

/**
 * A line of a new day is put in front of the others. A line of an earlier day comes from a server that lags behind, and
 * is ignored.
 */
function withLatestLine(state: ChartState, line: ChartBar[], dayLines: ChartBar[][]): ChartBar[][] {
  const [held = [], ...past] = dayLines;
  const [day, heldDay] = [dayOf(state, line), dayOf(state, held)];
  if (day < heldDay) return dayLines;
  return day === heldDay || held.length === 0 ? [line, ...past] : [line, held, ...past.slice(0, 3)];
}

/** The server's line of the latest trading day. */
export const withDayLine = (state: ChartState, line: ChartBar[], now: number): Change =>
  withLoadedLines(state, ['time'], withLatestLine(state, line, state.dayLines), now);

/**
 * The server's last five lines, latest first. Today's line in the store may have been updated meanwhile, and is then
 * kept.
 */
export function withFiveDays(state: ChartState, lines: ChartBar[][], now: number): Change {
  const [latest = []] = lines;
  const held = state.dayLines[0] ?? [];
  if (lines.every((line) => line.length === 0)) {
    return withLoadedLines(state, ['fiveDay'], state.dayLines, now);
  }
  const isHeldNewer = (held.at(-1)?.openTime ?? 0) > (latest.at(-1)?.openTime ?? 0);
  const tabs: ChartTab[] = latest.length > 0 ? ['time', 'fiveDay', '1min'] : ['fiveDay', '1min'];
  return withLoadedLines(state, tabs, isHeldNewer ? withLatestLine(state, held, lines) : lines, now);
}

/** One-minute candles, in place of missing lines. The line of the latest day is kept: only lines have average prices. */
export function withMinutes(state: ChartState, minutes: ChartBar[], now: number): Change {
  const days = [...new Set(minutes.map((bar) => dayOf(state, [bar])))].reverse();
  const lines = days.map((day) => minutes.filter((bar) => dayOf(state, [bar]) === day));
  return withLoadedLines(state, ['1min'], withLatestLine(state, state.dayLines[0] ?? [], lines), now);
}

export interface CandleAnswer {
  tab: ChartTab;
  bars: ChartBar[];
  /** The adjustment that was requested. */
  adjustment: Adjustment;
}

/** An empty response is ignored for a tab that has bars. */
export const hasNews = ({ items }: ChartState, { tab, bars }: CandleAnswer) =>
  bars.length > 0 || items[tab].bars.length === 0;

export function withCandles(state: ChartState, answer: CandleAnswer): Change {
  const { tab, bars, adjustment } = answer;
  if (!hasNews(state, answer)) return {};
  return { items: withNewVersions(withLoaded(state.items, [tab], { bars, adjustment }), state.items) };
}

/** Adds a page of older bars before those of the tab, if the adjustment is the same. */
export function withOlderCandles(state: ChartState, { tab, bars, adjustment }: CandleAnswer): Change {
  const item = state.items[tab];
  const older = bars.filter((bar) => bar.openTime < (item.bars[0]?.openTime ?? 0));
  if (older.length === 0 || item.adjustment !== adjustment) return {};
  const items = withLoaded(state.items, [tab], { bars: [...older, ...item.bars] });
  return { items: withNewVersions(items, state.items) };
}

/**
 * Whether to load the minute line again: while the market is open, since the server's line is more accurate than the
 * quotes, and a minute after the close, for the closing price, which no quote has. On tabs of whole days only until
 * today is known to be a trading day.
 */
export function needsLine(state: ChartState, now: number): boolean {
  const { instrument, items, activeKey, lineAskedAt, quotedAt } = state;
  if (!instrument) return false;
  if (items.time.status !== 'loaded') return true;
  const unit = unitOf(instrument);
  const close = fromChinaTime({ date: toChinaTime(now).date, time: MARKET_CLOSE_TIME_MAP[unit] }) + MINUTE_MS;
  const lastClose = close > now ? close - DAY_MS : close;
  if (lineAskedAt < lastClose) return true;
  const isShown = !isPeriodTab(activeKey) || !isTradingDay(state, now);
  return isShown && (isMarketOpen(unit, now) || quotedAt > lineAskedAt);
}

/** For a halted or delisted instrument the time line is hidden, rather than showing that of an earlier day. */
export const isTimeLineHidden = (state: ChartState, now: number): boolean =>
  isHalted(state.quote) && Boolean(state.dayLines[0]?.length) && !isTradingDay(state, now);

const isHalted = (quote?: Quote) =>
  quote?.tradingStatus === TradingStatus.HALTED || quote?.tradingStatus === TradingStatus.DELISTED;
