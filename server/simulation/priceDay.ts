import type { Random } from '../random';
import { isIndex, type Listing, tickSizeAt } from './instruments';

/** Prices are integers in thousandths and money integers in cents, so that sums are exact. */
export interface Trades {
  open: number;
  high: number;
  low: number;
  close: number;
  /** In the unit of the quote: 手 (100 shares) in Shanghai and Shenzhen, shares elsewhere. */
  quantity: number;
  cents: number;
}

const flat = (price: number): Trades => ({ open: price, high: price, low: price, close: price, quantity: 0, cents: 0 });

/** Merges consecutive bars into one. */
export function sumTrades(bars: Trades[]): Trades {
  const sum = { ...(bars[0] ?? flat(0)) };
  for (const bar of bars.slice(1)) {
    sum.high = Math.max(sum.high, bar.high);
    sum.low = Math.min(sum.low, bar.low);
    sum.close = bar.close;
    sum.quantity += bar.quantity;
    sum.cents += bar.cents;
  }
  return sum;
}

export const sharesPerUnit = ({ unit }: Listing) => (unit === 'SH' ? 100 : 1);

/** The turnover in cents. For an index it assumes a price of twelve yuan per share. */
export const centsFor = (listing: Listing, price: number, quantity: number) =>
  Math.round((quantity * sharesPerUnit(listing) * (isIndex(listing) ? 12_000 : price)) / 10);

/**
 * The typical quantity of a minute. It differs by a factor of up to a hundred between companies, and stays the same for
 * each.
 */
export function minuteQuantity(listing: Listing, random: Random) {
  const dailyMoney = isIndex(listing) ? 2e11 * (1 + random.next()) : 5e7 * 100 ** random.next();
  const price = isIndex(listing) ? 12 : listing.price;
  return Math.max(1, Math.round(dailyMoney / price / sharesPerUnit(listing) / 240));
}

export const tickOf = (listing: Listing, price: number) => Math.round(tickSizeAt(listing, price / 1000) * 1000);
export const toTick = (listing: Listing, price: number) => {
  const tick = tickOf(listing, price);
  return Math.max(tick, Math.round(price / tick) * tick);
};

/** How far live trades are from the minute's target price at most: so many ticks, or this share of the price if more. */
const SCATTER_TICKS = 1.5;
const SCATTER_SHARE = 0.0003;

/** The running day of one instrument: one bar for each minute so far. */
export class PriceDay {
  readonly minutes: Trades[] = [];
  private readonly limits: { low: number; high: number };
  /** Where the running minute ends. Not rounded to ticks, or the price of a cheap share would never move. */
  private target: number;
  /** The running minute's quantity if it has no live trade. */
  private inventedQuantity = 0;

  constructor(
    private readonly listing: Listing,
    readonly day: string,
    readonly previousClose: number,
    private readonly typicalQuantity: number,
    private readonly random: Random,
  ) {
    this.limits = {
      low: toTick(listing, previousClose * 0.9),
      high: toTick(listing, previousClose * 1.1),
    };
    const gap = this.trades ? (random.next() - 0.5) * 0.012 : 0;
    this.target = this.inLimits(previousClose * (1 + gap));
    this.minutes.push(flat(toTick(listing, this.target)));
    if (this.trades) this.trade(this.target, typicalQuantity * 3);
  }

  get latest() {
    return this.running.close;
  }

  /** Adds bars up to the present minute. */
  advanceTo(minute: number) {
    while (this.minutes.length <= minute) {
      this.endMinute();
      this.minutes.push(flat(this.latest));
      this.inventMinute();
    }
  }

  /** Brings the price to the minute's target. A minute without a trade gets its whole quantity there. */
  private endMinute() {
    if (!this.trades) return;
    if (this.running.quantity === 0) this.trade(this.target, this.inventedQuantity);
    else if (this.latest !== toTick(this.listing, this.target)) this.trade(this.target, 1);
  }

  /** A live trade near the target. `offset` is between -1, the furthest below it, and 1, the furthest above. */
  tradeNearTarget(offset: number, quantity: number) {
    const reach = Math.max(SCATTER_TICKS * tickOf(this.listing, this.target), SCATTER_SHARE * this.target);
    if (this.trades) this.trade(this.target + offset * reach, quantity);
  }

  setPrice(price: number) {
    this.target = this.inLimits(price);
    this.trade(this.target, 1);
  }

  /** Only mainland shares have daily price limits. */
  get priceLimits() {
    return this.listing.unit === 'SH' && !isIndex(this.listing) ? this.limits : undefined;
  }

  /** Always takes the same count of random numbers, so that live trades don't change the later minutes. */
  private inventMinute() {
    const pullHome = (this.previousClose - this.target) * 0.002;
    const drift = (this.random.next() - 0.5) * this.previousClose * 0.0018;
    this.target = this.inLimits(this.target + drift + pullHome);
    this.inventedQuantity = this.typicalQuantity * (0.4 + 1.2 * this.random.next());
  }

  private get trades() {
    return !this.listing.trouble || this.listing.trouble === 'noQuote';
  }

  private get running() {
    return this.minutes[this.minutes.length - 1] as Trades; // the constructor adds the first one
  }

  private inLimits(price: number) {
    return Math.min(this.limits.high, Math.max(this.limits.low, price));
  }

  private trade(price: number, quantity: number) {
    const bar = this.running;
    const units = Math.max(1, Math.round(quantity));
    bar.close = toTick(this.listing, this.inLimits(price));
    bar.high = Math.max(bar.high, bar.close);
    bar.low = Math.min(bar.low, bar.close);
    bar.quantity += units;
    bar.cents += centsFor(this.listing, bar.close, units);
  }
}
