import { createRandom, type Random } from '../random';
import { previousWeekday } from './days';
import type { Listing } from './instruments';
import { centsFor, type Trades, tickOf } from './priceDay';
import { minuteStamps } from './tradingHours';

export interface PastDay extends Trades {
  day: string;
  /** Kept for days that were really lived through; made up on demand for those before. */
  minutes?: Trades[];
}

const YEARS = 12;
const TRADING_DAYS = YEARS * 250;
/** How many trading days ago those instruments that had one had their last capital measure. */
const MEASURE_DAYS_AGO = 60;

/** Rough bell curve around 0, never beyond ±3. */
const bell = (random: Random) => (random.next() + random.next() + random.next() + random.next() - 2) * 1.5;

/** The years before `firstLiveDay`, oldest first, as a walk that ends at the close the live market starts from. */
export function inventPastDays(
  seed: number,
  listing: Listing,
  firstLiveDay: string,
  lastClose: number,
  minute: number,
) {
  const random = createRandom(seed, `history ${listing.record.instrumentId}`);
  const calm = listing.record.instrumentType === 'STOCK' ? 1 : 0.5;
  const days: PastDay[] = [];
  let close = lastClose;
  let day = firstLiveDay;
  for (let count = 0; count < TRADING_DAYS; count++) {
    day = previousWeekday(day);
    const pullHome = Math.log(close / lastClose) * 0.003; // keeps the walk from running off over the years
    const previousClose = close / Math.exp(bell(random) * 0.018 * calm + pullHome);
    const open = previousClose * (1 + bell(random) * 0.003 * calm);
    const reach = () => 1 + random.next() * 0.012 * calm;
    const [openPrice, closePrice] = [onTick(listing, open), onTick(listing, close)];
    const quantity = Math.round(minute * 240 * (0.5 + random.next())) + 1;
    days.push({
      day,
      open: openPrice,
      close: closePrice,
      high: Math.max(openPrice, closePrice, onTick(listing, Math.max(open, close) * reach())),
      low: Math.min(openPrice, closePrice, onTick(listing, Math.min(open, close) / reach())),
      quantity,
      cents: centsFor(listing, (open + close) / 2, quantity),
    });
    close = previousClose;
  }
  return unadjusted(listing, days.reverse());
}

const onTick = (listing: Listing, price: number) => {
  const tick = tickOf(listing, price);
  return Math.max(tick, Math.round(price / tick) * tick);
};

/** The walk runs smoothly through a capital measure; the prices really paid before it were higher. */
function unadjusted({ adjustment }: Listing, days: PastDay[]) {
  if (!adjustment) return days;
  return days.map((past, index) => (index < days.length - MEASURE_DAYS_AGO ? scalePrices(past, 1 / adjustment) : past));
}

export function scalePrices<Day extends Trades>(trades: Day, factor: number): Day {
  const scale = (price: number) => Math.max(1, Math.round(price * factor));
  const { open, high, low, close } = trades;
  return { ...trades, open: scale(open), high: scale(high), low: scale(low), close: scale(close) };
}

/** The last day that still shows the prices from before the capital measure. */
export const lastDayBeforeMeasure = (listing: Listing, inventedDays: PastDay[]) =>
  listing.adjustment ? inventedDays[inventedDays.length - MEASURE_DAYS_AGO - 1]?.day : undefined;

/** Minute bars that add up to the day's bar exactly: same open, high, low and close, same quantity and money. */
export function minutesOf(seed: number, listing: Listing, past: PastDay): Trades[] {
  if (past.minutes) return past.minutes;
  const random = createRandom(seed, `minutes ${listing.record.instrumentId} ${past.day}`);
  const count = minuteStamps(listing.unit, past.day).length;
  const noise: number[] = [0];
  for (let index = 1; index < count; index++) noise.push((noise[index - 1] ?? 0) + bell(random));
  const end = noise[count - 1] ?? 0;
  const spread = (past.high - past.low) / (4 * Math.sqrt(count));
  const price = (index: number) => {
    const share = index / (count - 1);
    const walked = past.open + (past.close - past.open) * share + ((noise[index] ?? 0) - end * share) * spread;
    return Math.min(past.high, Math.max(past.low, onTick(listing, walked)));
  };

  const weights = Array.from({ length: count }, () => 0.3 + random.next());
  const total = weights.reduce((sum, weight) => sum + weight, 0);
  const [highest, lowest] = [random.integer(1, count - 1), random.integer(1, count - 1)];
  let weighed = 0;
  let previous = past.open;
  return weights.map((weight, index) => {
    const close = index === 0 ? past.open : index === count - 1 ? past.close : price(index);
    const share = (whole: number) =>
      Math.round((whole * (weighed + weight)) / total) - Math.round((whole * weighed) / total);
    const bar = {
      open: previous,
      close,
      high: index === highest ? past.high : Math.max(previous, close),
      low: index === lowest ? past.low : Math.min(previous, close),
      quantity: share(past.quantity),
      cents: share(past.cents),
    };
    weighed += weight;
    previous = close;
    return bar;
  });
}
