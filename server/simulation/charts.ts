/*
 * Turns an instrument's trading days into the bars of a requested chart. The market supplies past
 * days and today, which are put in order, adjusted for a split or dividend if asked, and then cut
 * into minute periods or merged into days, weeks, months, quarters or years. These bars carry the
 * start of their period until `chart` has filtered them by time. The "I1" line skips adjustment
 * and time filter. Prices stay in thousandths and money in cents until the bar is built, so
 * summing and scaling come before that.
 */
import type { ChartBar } from '@/config/charts';
import { addDays, startOfDay } from './days';
import { lastDayBeforeMeasure, minutesOf, type PastDay, scalePrices } from './history';
import { isIndex, isStill, type Listing } from './instruments';
import type { Market } from './market';
import { sharesPerUnit, sumTrades, type Trades } from './priceDay';
import { lunchBreak, minuteStamps } from './tradingHours';

interface ChartRequest {
  interval: string;
  limit: number;
  startTime?: number;
  endTime?: number;
  /** 0 unadjusted, 1 forward-adjusted (relative to today's prices), 2 back-adjusted (relative to the oldest). */
  adjustment: number;
}

const MINUTE_PERIODS = ['1', '5', '15', '30', '60'];
/**
 * 15:00 as milliseconds after midnight in China, added to the start of a day.
 */
const CLOSE_STAMP = 15 * 3600_000;

interface StampedBar extends ChartBar {
  /**
   * The start of the period. A running period's bar has the time of its end, which is in the future, so requests are
   * matched by the start.
   */
  begins: number;
}

export function chart(seed: number, market: Market, listing: Listing, request: ChartRequest): ChartBar[] {
  const { interval, limit, startTime = 0, endTime = Number.POSITIVE_INFINITY } = request;
  // The latest day comes first in `fiveDays`; without any day the answer is empty.
  if (interval === 'I1') return (fiveDays(seed, market, listing)[0] ?? []).slice(-limit);
  const days = allDays(market, listing, request.adjustment);
  // The interval's text is also the length in minutes. Any interval unknown to `periodKey` gives
  // daily bars.
  const bars = MINUTE_PERIODS.includes(interval)
    ? minutePeriods(seed, listing, days, Number(interval), { limit, endTime })
    : dayPeriods(listing, days, interval);
  // A day bar begins at 0:00 and is stamped 15:00, so with an `endTime` of exactly 15:00 only the
  // second condition drops it. That way a bar's own time can serve as `endTime` to get the bars
  // before it.
  return bars
    .filter(({ begins, openTime }) => begins < endTime && openTime !== endTime && openTime >= startTime)
    .slice(-limit)
    .map(({ begins: _begins, ...bar }) => bar);
}

/** The one-minute bars of the last five trading days, the latest first. */
export const fiveDays = (seed: number, market: Market, listing: Listing): ChartBar[][] =>
  realDays(market, listing)
    .slice(-5)
    .reverse()
    .map((day) => minuteLine(listing, day.day, minutesOf(seed, listing, day)));

/** One-minute bars with the average price of the day so far. */
function minuteLine(listing: Listing, day: string, minutes: Trades[]): ChartBar[] {
  const stamps = minuteStamps(listing.unit, day);
  // Running totals, so the minutes must be visited in order. With one share per unit, 100 at 10.00
  // and then 300 at 12.00 add up to 460,000 cents for 400 shares, an average of 11.50.
  const soFar = { quantity: 0, cents: 0 };
  return minutes.map((minute, index) => {
    soFar.quantity += minute.quantity;
    soFar.cents += minute.cents;
    return {
      ...minuteBar(listing, minute, stamps[index] ?? 0),
      avgPrice: averagePrice(listing, { ...minute, ...soFar }),
    };
  });
}

function minutePeriods(
  seed: number,
  listing: Listing,
  days: PastDay[],
  length: number,
  { limit, endTime }: { limit: number; endTime: number },
): StampedBar[] {
  const bars: StampedBar[] = [];
  // Goes from the latest day back, so that minutes are generated only for as many days as the
  // limit needs.
  for (const past of days.toReversed()) {
    if (startOfDay(past.day) >= endTime) continue;
    bars.unshift(...periodsOfDay(listing, past.day, minutesOf(seed, listing, past), length));
    // One bar more than `limit` is needed, because `chart` may still drop the one stamped exactly
    // `endTime`.
    if (bars.filter(({ begins }) => begins < endTime).length > limit) break;
  }
  return bars;
}

/** The opening auction has a bar of its own; after it, every `length` minutes are merged into one. */
function periodsOfDay(listing: Listing, day: string, minutes: Trades[], length: number): StampedBar[] {
  const stamps = minuteStamps(listing.unit, day);
  const lunch = lunchBreak(listing.unit, day);
  const periodFrom = (first: number, count: number): StampedBar => {
    // Capped by the day's stamps, not by the minutes traded so far, so a running period already
    // has its final time.
    const end = stamps[Math.min(first + count, stamps.length) - 1] ?? 0;
    // A merged period that ends as lunch begins is stamped with the start of the afternoon.
    const openTime = length > 1 && end === lunch.begins ? lunch.ends : end;
    const bar = minuteBar(listing, sumTrades(minutes.slice(first, first + count)), openTime);
    // A period begins at the stamp before its first minute: with a length of 5, the one from index
    // 6 ends at stamp 10 and begins at stamp 5.
    return { ...bar, begins: stamps[Math.max(0, first - 1)] ?? 0 };
  };
  const bars = [periodFrom(0, 1)];
  for (let first = 1; first < minutes.length; first += length) bars.push(periodFrom(first, length));
  return bars;
}

/** All days including today, oldest first, with unadjusted prices. */
function realDays(market: Market, listing: Listing): PastDay[] {
  const { invented, lived } = market.pastDays(listing);
  const { day, minutes } = market.today(listing);
  // Callers rely on this order, oldest first. An instrument for which `isStill` holds gets no bar
  // for today.
  return [...invented, ...lived, ...(isStill(listing) ? [] : [{ day, ...sumTrades(minutes), minutes }])];
}

function allDays(market: Market, listing: Listing, adjustment: number): PastDay[] {
  const days = realDays(market, listing);
  const lastOldDay = lastDayBeforeMeasure(listing, market.pastDays(listing).invented);
  if (!lastOldDay || !listing.adjustment || adjustment === 0) return days;
  const factor = listing.adjustment;
  // With a factor of 0.5, forward adjustment turns an old price of 20.00 into 10.00, and back
  // adjustment turns a later 10.00 into 20.00. Days are compared as texts, which works because of
  // their YYYY-MM-DD form.
  return days.map((one) => {
    const old = one.day <= lastOldDay;
    if (adjustment === 1) return old ? adjusted(one, factor) : one;
    return old ? one : adjusted(one, 1 / factor);
  });
}

/**
 * Recorded minutes must be scaled along with their day. Where there are none, `minutesOf`
 * generates them later from the scaled prices.
 */
const adjusted = (day: PastDay, factor: number): PastDay => ({
  ...scalePrices(day, factor),
  minutes: day.minutes?.map((minute) => scalePrices(minute, factor)),
});

function dayPeriods(listing: Listing, days: PastDay[], interval: string): StampedBar[] {
  // A map keeps the order of insertion, so the periods come out oldest first like the days.
  const periods = new Map<string, PastDay[]>();
  for (const day of days) {
    const key = periodKey(day.day, interval);
    const known = periods.get(key);
    if (known) known.push(day);
    else periods.set(key, [day]);
  }
  return [...periods.values()].map((members) => {
    // The first and last day that have data, which needn't be the calendar limits of the period.
    const [first, last] = [members[0]?.day ?? '', members[members.length - 1]?.day ?? ''];
    const trades = sumTrades(members);
    return {
      ...barOf(trades, startOfDay(last) + CLOSE_STAMP),
      avgPrice: averagePrice(listing, trades),
      volume: trades.quantity,
      begins: startOfDay(first),
    };
  });
}

function periodKey(day: string, interval: string) {
  const [year = '', month = ''] = day.split('-');
  if (interval === 'Y') return year;
  // May gives ceil(5 / 3) = 2, the second quarter.
  if (interval === 'Q') return `${year} ${Math.ceil(Number(month) / 3)}`;
  if (interval === 'M') return `${year} ${month}`;
  if (interval !== 'W') return day;
  const weekday = new Date(`${day}T00:00:00Z`).getUTCDay();
  // Sunday is 0 and goes back 6 days, Monday 0, Wednesday 2. A week across New Year thus stays in
  // one piece.
  return addDays(day, -((weekday + 6) % 7)); // the week's Monday
}

const barOf = ({ open, high, low, close, cents }: Trades, openTime: number) => ({
  openTime,
  open: open / 1000,
  high: high / 1000,
  low: low / 1000,
  close: close / 1000,
  value: cents / 100,
});

/** The volume of minute bars is in hundreds of the quote's unit. */
const minuteBar = (listing: Listing, trades: Trades, openTime: number): ChartBar => ({
  ...barOf(trades, openTime),
  avgPrice: averagePrice(listing, trades),
  volume: trades.quantity / 100,
});

function averagePrice(listing: Listing, { quantity, cents, close }: Trades) {
  // Without trades there is nothing to divide by, so the close stands in; an index uses its close
  // as well.
  if (quantity === 0 || isIndex(listing)) return close / 1000;
  const shares = quantity * sharesPerUnit(listing);
  return Number((cents / 100 / shares).toFixed(4));
}
