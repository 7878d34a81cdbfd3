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

/** The running day of one instrument: one bar for each minute so far. */
export class PriceDay {
  readonly minutes: Trades[] = [];
  private readonly limits: { low: number; high: number };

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
    this.minutes.push(flat(this.inLimits(previousClose * (1 + gap))));
    if (this.trades) this.trade(this.latest, typicalQuantity * 3);
  }

  get latest() {
    return this.running.close;
  }

  /** Adds bars up to the present minute. Minutes without a trade get a random one. */
  advanceTo(minute: number) {
    while (this.minutes.length <= minute) {
      if (this.running.quantity === 0) this.inventMinute();
      this.minutes.push(flat(this.latest));
    }
  }

  /** A live trade, `ticks` steps from the latest price. */
  move(ticks: number, quantity: number) {
    if (this.trades) this.trade(this.latest + ticks * tickOf(this.listing, this.latest), quantity);
  }

  setPrice(price: number) {
    this.trade(price, 1);
  }

  /** Only mainland shares have daily price limits. */
  get priceLimits() {
    return this.listing.unit === 'SH' && !isIndex(this.listing) ? this.limits : undefined;
  }

  private inventMinute() {
    if (!this.trades) return;
    const pullHome = (this.previousClose - this.latest) * 0.002;
    const drift = (this.random.next() - 0.5) * this.previousClose * 0.0018;
    this.trade(this.latest + drift + pullHome, this.typicalQuantity * (0.4 + 1.2 * this.random.next()));
  }

  private get trades() {
    return !this.listing.trouble || this.listing.trouble === 'noQuote';
  }

  private get running() {
    return this.minutes[this.minutes.length - 1] as Trades; // the constructor adds the first one
  }

  private inLimits(price: number) {
    return Math.min(this.limits.high, Math.max(this.limits.low, toTick(this.listing, price)));
  }

  private trade(price: number, quantity: number) {
    const bar = this.running;
    const units = Math.max(1, Math.round(quantity));
    bar.close = this.inLimits(price);
    bar.high = Math.max(bar.high, bar.close);
    bar.low = Math.min(bar.low, bar.close);
    bar.quantity += units;
    bar.cents += centsFor(this.listing, bar.close, units);
  }
}
