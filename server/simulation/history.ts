import { createRandom, type Random } from '../random';
import { previousWeekday } from './days';
import type { Listing } from './instruments';
import { centsFor, type Trades, toTick } from './priceDay';
import { minuteStamps } from './tradingHours';

export interface PastDay extends Trades {
  day: string;
  /** Recorded for days that ended while the server ran; generated on demand for earlier ones. */
  minutes?: Trades[];
}

const YEARS = 12;
const TRADING_DAYS = YEARS * 250;
/** How many trading days ago the last split or dividend was, for instruments that had one. */
const MEASURE_DAYS_AGO = 60;

/** A random number, roughly normally distributed around 0 and within ±3. */
const bell = (random: Random) => (random.next() + random.next() + random.next() + random.next() - 2) * 1.5;

/** Cached for all instruments, since dates are slow to compute. */
const knownWeekdays = new Map<string, string[]>();
function weekdaysBefore(day: string) {
  const known = knownWeekdays.get(day);
  if (known) return known;
  const days: string[] = [];
  for (let count = 0; count < TRADING_DAYS; count++) days.push(previousWeekday(days.at(-1) ?? day));
  knownWeekdays.set(day, days);
  return days;
}

interface LiveStart {
  firstLiveDay: string;
  /** The price at which the live market starts. */
  lastClose: number;
  /** Of one minute. */
  typicalQuantity: number;
}

/**
 * Generates the years before `firstLiveDay`, oldest first, as a random walk that ends at the live market's first price.
 */
export function inventPastDays(
  seed: number,
  listing: Listing,
  { firstLiveDay, lastClose, typicalQuantity }: LiveStart,
) {
  const random = createRandom(seed, `history ${listing.record.instrumentId}`);
  const calm = listing.record.instrumentType === 'STOCK' ? 1 : 0.5;
  const days: PastDay[] = [];
  let close = lastClose;
  for (const day of weekdaysBefore(firstLiveDay).slice(0, listing.tradedDays)) {
    const pullHome = Math.log(close / lastClose) * 0.003; // prevents the walk from drifting away
    const previousClose = close / Math.exp(bell(random) * 0.018 * calm + pullHome);
    const open = previousClose * (1 + bell(random) * 0.003 * calm);
    const reach = () => 1 + random.next() * 0.012 * calm;
    const [openPrice, closePrice] = [toTick(listing, open), toTick(listing, close)];
    const quantity = Math.round(typicalQuantity * 240 * (0.5 + random.next())) + 1;
    days.push({
      day,
      open: openPrice,
      close: closePrice,
      high: Math.max(openPrice, closePrice, toTick(listing, Math.max(open, close) * reach())),
      low: Math.min(openPrice, closePrice, toTick(listing, Math.min(open, close) / reach())),
      quantity,
      cents: centsFor(listing, (open + close) / 2, quantity),
    });
    close = previousClose;
  }
  return unadjusted(listing, days.reverse());
}

/** The generated walk has adjusted prices; the unadjusted ones before the split or dividend were higher. */
function unadjusted({ adjustment }: Listing, days: PastDay[]) {
  if (!adjustment) return days;
  return days.map((past, index) =>
    index < days.length - MEASURE_DAYS_AGO
      ? { ...scalePrices(past, 1 / adjustment), cents: Math.round(past.cents / adjustment) }
      : past,
  );
}

export function scalePrices<Day extends Trades>(trades: Day, factor: number): Day {
  const scale = (price: number) => Math.max(1, Math.round(price * factor));
  const { open, high, low, close } = trades;
  return { ...trades, open: scale(open), high: scale(high), low: scale(low), close: scale(close) };
}

/** The last day before the split or dividend, with prices that differ from the adjusted ones. */
export const lastDayBeforeMeasure = (listing: Listing, inventedDays: PastDay[]) =>
  listing.adjustment ? inventedDays[inventedDays.length - MEASURE_DAYS_AGO - 1]?.day : undefined;

/**
 * Generates minute bars that add up exactly to the day's bar: same open, high, low and close, same quantity and money.
 */
export function minutesOf(seed: number, listing: Listing, past: PastDay): Trades[] {
  if (past.minutes) return past.minutes;
  const random = createRandom(seed, `minutes ${listing.record.instrumentId} ${past.day}`);
  const count = minuteStamps(listing.unit, past.day).length;
  const closes = walkThroughDay(listing, past, { count, random });
  const sizes = closes.map(() => 0.3 + random.next());
  const quantities = split(past.quantity, sizes);
  const cents = split(
    past.cents,
    sizes.map((size, index) => size * (closes[index] ?? 0)),
  );
  const [highest, lowest] = [random.integer(1, count - 1), random.integer(1, count - 1)];
  return closes.map((close, index) => {
    const open = closes[index - 1] ?? past.open;
    return {
      open,
      close,
      high: index === highest ? past.high : Math.max(open, close),
      low: index === lowest ? past.low : Math.min(open, close),
      quantity: quantities[index] ?? 0,
      cents: cents[index] ?? 0,
    };
  });
}

/** The closing price of each minute: a random walk from the day's open to its close, between its low and high. */
function walkThroughDay(listing: Listing, past: PastDay, { count, random }: { count: number; random: Random }) {
  const noise: number[] = [0];
  for (let index = 1; index < count; index++) noise.push((noise[index - 1] ?? 0) + bell(random));
  const end = noise[count - 1] ?? 0;
  const spread = (past.high - past.low) / (4 * Math.sqrt(count));
  return noise.map((deviation, index) => {
    if (index === 0) return past.open;
    if (index === count - 1) return past.close;
    const share = index / (count - 1);
    const walked = past.open + (past.close - past.open) * share + (deviation - end * share) * spread;
    return Math.min(past.high, Math.max(past.low, toTick(listing, walked)));
  });
}

/** Splits a whole number into whole parts in proportion to the weights. */
function split(whole: number, weights: number[]) {
  const total = weights.reduce((sum, weight) => sum + weight, 0);
  let weighed = 0;
  let given = 0;
  return weights.map((weight) => {
    weighed += weight;
    const part = Math.round((whole * weighed) / total) - given;
    given += part;
    return part;
  });
}
