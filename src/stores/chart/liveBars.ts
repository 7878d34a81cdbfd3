import { type ChartBar, type ChartItem, isPeriodTab, type PeriodTab } from '@/config/charts';
import { type BusinessUnit, getTradingMinutesCount, TRADING_SESSIONS } from '@/config/markets';
import { fromChinaTime, toChinaTime } from '@/utils/chinaTime';
import { businessUnitOf, type Quote } from '@/utils/instrument';
import { instantOfQuote, sessionDate, startOfSession } from '@/utils/tradingHours';
import { foldBars } from './bars';
import { foldMinutes, getMinutePeriodEndTime } from './minutePeriods';
import type { ChartInstrument, ChartState } from './types';

const MINUTE_MS = 60_000;
/** By how much a phone's clock may be late before a quote counts as one of another day. */
const CLOCK_TOLERANCE_MS = 5 * MINUTE_MS;

const FOLDED_MINUTES = { '5min': 5, '15min': 15, '30min': 30, '60min': 60 } as const;

/** An exchange without hours of its own keeps Shanghai's. */
export const unitOf = (instrument: ChartInstrument): BusinessUnit => businessUnitOf(instrument) ?? 'SH';

export const sessionOf = (unit: BusinessUnit, instant: number) => sessionDate(unit, toChinaTime(instant));
const dateOf = (bar: ChartBar) => toChinaTime(bar.openTime).date;

/** Names the period of a date. Later periods have the greater names. */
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
  return sessionOf(unit, last.openTime) === sessionOf(unit, now);
}

type Items = ChartState['items'];

const withBars = (item: ChartItem, bars: ChartBar[]): ChartItem => (item.bars === bars ? item : { ...item, bars });

/**
 * The tabs as the minute lines make them. Time line, five days and 1分 consist of nothing else; the other minute tabs have
 * bars of their own, of which today's last ones are folded from minutes. What isn't loaded stays as it is.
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
 * The last periods of the other minute tabs, of which today's line knows more than their own answers do. After a long
 * absence these are many.
 */
function foldedMinuteItems(unit: BusinessUnit, items: Items, line: ChartBar[]): Partial<Items> {
  const folded: Partial<Items> = {};
  for (const [tab, length] of Object.entries(FOLDED_MINUTES) as [keyof typeof FOLDED_MINUTES, number][]) {
    const { bars } = items[tab];
    if (bars.length === 0) continue;
    const periodOf = (bar: ChartBar) => getMinutePeriodEndTime(unit, bar.openTime, length);
    const known = bars.at(-3)?.openTime ?? 0; // the two last ones may have been running
    const latest = foldMinutes(unit, line.slice(line.findLastIndex((bar) => bar.openTime <= known) + 1), length);
    folded[tab] = withBars(items[tab], replaceLastBars(bars, latest, periodOf));
  }
  return folded;
}

/** The running day, and the longer periods that it belongs to: they are folded from days, and years from months. */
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

/** Newer bars in the place of those of the same periods, with their stamps, and behind all others. */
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
 * The minute line with the minute that runs at `stamp`, from a quote that only knows the sums of the day. The same list
 * when there is nothing to build: the last minutes of a session come from the server alone, and so does the first.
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

/** Within a session. Only US sessions have no fixed end: in winter they lie an hour later. */
function isLiveMinute(unit: BusinessUnit, stamp: number) {
  const minute = (stamp - startOfSession(unit, stamp)) / MINUTE_MS;
  return TRADING_SESSIONS[unit].some(([opens, closes]) => minute > opens && (unit === 'US' || minute < closes));
}

/** The running day; nothing before its first trade. It carries the date of the session, also after midnight. */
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

/** What multiplies a real price so that it can stand beside back-adjusted ones: yesterday's close is known as both. */
export function hfqAdjustmentFactor({ instrument, items, quote, dayLines }: ChartState): number {
  const days = items.day.bars;
  const [minute, day] = [dayLines[0]?.at(-1), days.at(-1)];
  const latest = instrument && minute ? sessionOf(unitOf(instrument), minute.openTime) : day ? dateOf(day) : '';
  const yesterday = days.findLast((bar) => dateOf(bar) < latest);
  const factor = (yesterday?.close ?? Number.NaN) / (quote?.yesterdayClosePrice ?? Number.NaN);
  return factor > 0 && Number.isFinite(factor) ? factor : 1;
}

/** The factor of the candles on screen; undefined when they show real prices. */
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
 * The last bars of all tabs as the quote makes them. A quote that is older than the minute line, or lies ahead of the
 * clock, was made on another day or has been overtaken, and changes nothing.
 */
export function withQuote(state: ChartState, now: number): Pick<ChartState, 'dayLines' | 'items'> {
  const { instrument, quote, dayLines, items } = state;
  const [line = [], ...pastLines] = dayLines;
  if (!instrument || !quote?.quoteTimestamp || !isTradingDay(state, now)) return { dayLines, items };
  const unit = unitOf(instrument);
  const quotedAt = instantOfQuote(quote.quoteTimestamp, now);
  const stamp = Math.floor(quotedAt / MINUTE_MS + 1) * MINUTE_MS; // a minute's bar carries its end
  const isCurrent = stamp >= (line.at(-1)?.openTime ?? 0) && quotedAt <= now + CLOCK_TOLERANCE_MS;
  if (!isCurrent) return { dayLines, items };

  const newLine = computeNextMinuteKLine(unit, line, quote, stamp);
  const moved = newLine === line ? { dayLines, items } : withLines(state, [newLine, ...pastLines], now);
  const today = dayBarOf(quote, sessionOf(unit, now));
  const factor = items.day.adjustment === 'hfq' ? hfqAdjustmentFactor(state) : 1;
  return { ...moved, items: { ...moved.items, ...(today && periodItems(items, scaled(today, factor))) } };
}
