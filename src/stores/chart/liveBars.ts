import { type ChartBar, type ChartItem, isPeriodTab, type PeriodTab } from '@/config/charts';
import { type BusinessUnit, getTradingMinutesCount, TRADING_SESSIONS } from '@/config/markets';
import { fromChinaTime, toChinaTime } from '@/utils/chinaTime';
import { businessUnitOf, type Quote } from '@/utils/instrument';
import { instantOfQuote, sessionDate, startOfSession } from '@/utils/tradingHours';
import { foldBars } from './bars';
import { foldMinutes, getMinutePeriodEndTime } from './minutePeriods';
import type { ChartInstrument, ChartState } from './types';

const MINUTE_MS = 60_000;
/** Tolerance for a phone's clock that is behind: a quote further ahead of it counts as one of another day. */
const CLOCK_TOLERANCE_MS = 5 * MINUTE_MS;

const FOLDED_MINUTES = { '5min': 5, '15min': 15, '30min': 30, '60min': 60 } as const;

/** An exchange without trading hours of its own uses Shanghai's. */
export const unitOf = (instrument: ChartInstrument): BusinessUnit => businessUnitOf(instrument) ?? 'SH';

const dateOf = (bar: ChartBar) => toChinaTime(bar.openTime).date;

/** A sortable name for the period of a date. */
const PERIOD_NAMES: Record<PeriodTab, (date: string) => string> = {
  day: (date) => date,
  week: (date) => {
    const day = new Date(date);
    day.setUTCDate(day.getUTCDate() - ((day.getUTCDay() + 6) % 7)); // its Monday
    return day.toISOString().slice(0, 10);
  },
  month: (date) => date.slice(0, 7),
  quarter: (date) => `${date.slice(0, 4)} ${Math.ceil(Number(date.slice(5, 7)) / 3)}`,
  year: (date) => date.slice(0, 4),
};

/** Whether the market has traded today: then the latest minute line is today's. */
export function isTradingDay({ instrument, dayLines }: ChartState, now: number): boolean {
  const last = dayLines[0]?.at(-1);
  if (!instrument || !last) return false;
  const unit = unitOf(instrument);
  return sessionDate(unit, last.openTime) === sessionDate(unit, now);
}

type Items = ChartState['items'];

const withBars = (item: ChartItem, bars: ChartBar[]): ChartItem => (item.bars === bars ? item : { ...item, bars });

/**
 * Builds the tabs from the minute lines. Time line, five days and 1分 consist only of them; the other minute tabs have
 * their own bars, and only today's last ones are built from the lines. Tabs that aren't loaded stay as they are.
 */
export function withLines(
  state: ChartState,
  dayLines: ChartBar[][],
  now: number,
): Pick<ChartState, 'dayLines' | 'items'> {
  const { items, instrument } = state;
  const latest = (days: number) => dayLines.slice(0, days).toReversed().flat();
  const made = (item: ChartItem, days: number) => (item.status === 'loaded' ? withBars(item, latest(days)) : item);
  const folded =
    instrument && isTradingDay({ ...state, dayLines }, now)
      ? foldedMinuteItems(unitOf(instrument), items, dayLines[0] ?? [])
      : {};
  return {
    dayLines,
    items: {
      ...items,
      ...folded,
      time: made(items.time, 1),
      '1min': made(items['1min'], 3),
      fiveDay: made(items.fiveDay, 5),
    },
  };
}

/**
 * The last bars of the other minute tabs, built from today's line, which is newer than their own data. After a long
 * time in the background these are many.
 */
function foldedMinuteItems(unit: BusinessUnit, items: Items, line: ChartBar[]): Partial<Items> {
  const folded: Partial<Items> = {};
  for (const [tab, length] of Object.entries(FOLDED_MINUTES) as [keyof typeof FOLDED_MINUTES, number][]) {
    const { bars } = items[tab];
    if (bars.length === 0) continue;
    const periodOf = (bar: ChartBar) => getMinutePeriodEndTime(unit, bar.openTime, length);
    const known = bars.at(-3)?.openTime ?? 0; // the last two may have been incomplete
    const latest = foldMinutes(unit, line.slice(line.findLastIndex((bar) => bar.openTime <= known) + 1), length);
    folded[tab] = withBars(items[tab], replaceLastBars(bars, latest, periodOf));
  }
  return folded;
}

/**
 * Updates the running day and the periods that contain it: weeks and months are built from days, quarters and years
 * from months.
 */
function periodItems(items: Items, today: ChartBar): Partial<Items> {
  const fold = (tab: PeriodTab, source: ChartItem, newest = source.bars): ChartItem => {
    const item = items[tab];
    const isComparable = item.status === 'loaded' && item.adjustment === source.adjustment;
    const periodOf = (bar: ChartBar) => PERIOD_NAMES[tab](dateOf(bar));
    const running = foldBars(lastPeriod(newest, periodOf));
    return isComparable && running ? withBars(item, replaceLastBars(item.bars, [running], periodOf)) : item;
  };
  const day = fold('day', items.day, [today]);
  const month = fold('month', day);
  return { day, week: fold('week', day), month, quarter: fold('quarter', month), year: fold('year', month) };
}

function lastPeriod(bars: ChartBar[], periodOf: (bar: ChartBar) => string): ChartBar[] {
  const last = bars.at(-1);
  const begin = last ? bars.findLastIndex((bar) => periodOf(bar) !== periodOf(last)) + 1 : 0;
  return bars.slice(begin);
}

/** Replaces the bars of the same periods, keeping their times, and appends the others. */
export function replaceLastBars<Period extends number | string>(
  bars: ChartBar[],
  newer: ChartBar[],
  periodOf: (bar: ChartBar) => Period,
): ChartBar[] {
  const [first, last, held] = [newer[0], newer.at(-1), bars.at(-1)];
  if (!first || !last || (held && periodOf(held) > periodOf(last))) return bars;
  const begin = bars.findLastIndex((bar) => periodOf(bar) < periodOf(first)) + 1;
  const stamps = new Map(bars.slice(begin).map((bar) => [periodOf(bar), bar.openTime]));
  return [
    ...bars.slice(0, begin),
    ...newer.map((bar) => ({ ...bar, openTime: stamps.get(periodOf(bar)) ?? bar.openTime })),
  ];
}

/**
 * Adds the running minute (or updates it) from a quote, which only has the day's totals. Returns the same list when it
 * can't: the first and the last minutes of a session come only from the server.
 */
export function computeNextMinuteKLine(unit: BusinessUnit, line: ChartBar[], quote: Quote, stamp: number): ChartBar[] {
  const last = line.at(-1);
  if (!last || !quote.latestPrice || !isLiveMinute(unit, stamp)) return line;
  const before = last.openTime === stamp ? line.slice(0, -1) : line;
  if (before.length === getTradingMinutesCount(unit)) return line;
  const open = before.at(-1)?.close ?? quote.latestPrice;
  const rest = (ofDay: number | undefined, field: 'value' | 'volume') =>
    Math.max(
      0,
      before.reduce((left, bar) => left - bar[field], ofDay ?? 0),
    );
  const running: ChartBar = {
    openTime: stamp,
    open,
    high: Math.max(open, quote.latestPrice),
    low: Math.min(open, quote.latestPrice),
    close: quote.latestPrice,
    avgPrice: last.avgPrice,
    volume: rest((quote.tradedQuantities ?? 0) / 100, 'volume'),
    value: rest(quote.tradeVolume, 'value'),
  };
  return [...before, running];
}

/** Within a session. US sessions are open-ended, since in winter they are an hour later. */
function isLiveMinute(unit: BusinessUnit, stamp: number) {
  const minute = (stamp - startOfSession(unit, stamp)) / MINUTE_MS;
  return TRADING_SESSIONS[unit].some(([opens, closes]) => minute > opens && (unit === 'US' || minute < closes));
}

/** The bar of the running day; undefined before its first trade. It has the session's date, even after midnight. */
function dayBarOf({ openingPrice, highPrice, lowPrice, latestPrice, ...quote }: Quote, date: string) {
  if (!openingPrice || !highPrice || !lowPrice || !latestPrice) return undefined;
  return {
    openTime: fromChinaTime({ date, time: '15:00:00' }),
    open: openingPrice,
    high: highPrice,
    low: lowPrice,
    close: latestPrice,
    volume: quote.tradedQuantities ?? 0,
    value: quote.tradeVolume ?? 0,
  };
}

/** The date of the latest minute or, without minutes, of the latest day candle. */
function latestTradedDate({ instrument, items, dayLines }: ChartState): string {
  const minute = dayLines[0]?.at(-1);
  if (instrument && minute) return sessionDate(unitOf(instrument), minute.openTime);
  const day = items.day.bars.at(-1);
  return day ? dateOf(day) : '';
}

/** The factor that converts a real price into a back-adjusted one, from yesterday's close, which is known as both. */
export function hfqAdjustmentFactor(state: ChartState): number {
  const latest = latestTradedDate(state);
  const yesterday = state.items.day.bars.findLast((bar) => dateOf(bar) < latest);
  const factor = (yesterday?.close ?? Number.NaN) / (state.quote?.yesterdayClosePrice ?? Number.NaN);
  return factor > 0 && Number.isFinite(factor) ? factor : 1;
}

/** The factor for the candles on screen; undefined when they show real prices. */
export const shownHfqFactor = (state: ChartState): number | undefined =>
  isPeriodTab(state.activeKey) && state.items[state.activeKey].adjustment === 'hfq'
    ? hfqAdjustmentFactor(state)
    : undefined;

const PRICE_FIELDS = ['open', 'high', 'low', 'close'] as const;
const scaled = (bar: ChartBar, factor: number): ChartBar => ({
  ...bar,
  ...Object.fromEntries(PRICE_FIELDS.map((field) => [field, bar[field] * factor])),
});

/**
 * Updates the last bars of all tabs from the latest quote. A quote that is older than the minute line, or ahead of the
 * clock, is of another day or outdated, and is ignored.
 */
export function withQuote(state: ChartState, now: number): Pick<ChartState, 'dayLines' | 'items'> {
  const { instrument, quote, dayLines, items } = state;
  const [line = [], ...pastLines] = dayLines;
  if (!instrument || !quote?.quoteTimestamp || !isTradingDay(state, now)) return { dayLines, items };
  const unit = unitOf(instrument);
  const quotedAt = instantOfQuote(quote.quoteTimestamp, now);
  const stamp = Math.floor(quotedAt / MINUTE_MS + 1) * MINUTE_MS; // a minute's bar has the time of its end
  const isCurrent = stamp >= (line.at(-1)?.openTime ?? 0) && quotedAt <= now + CLOCK_TOLERANCE_MS;
  if (!isCurrent) return { dayLines, items };

  const newLine = computeNextMinuteKLine(unit, line, quote, stamp);
  const moved = newLine === line ? { dayLines, items } : withLines(state, [newLine, ...pastLines], now);
  const today = dayBarOf(quote, sessionDate(unit, now));
  const factor = items.day.adjustment === 'hfq' ? hfqAdjustmentFactor(state) : 1;
  return { ...moved, items: { ...moved.items, ...(today && periodItems(items, scaled(today, factor))) } };
}
