import type { Quote as QuoteRecord } from '@/utils/instrument';
import type { Clock } from '../clock';
import { createRandom, type Random } from '../random';
import type { Settings } from '../settings';
import { addDays, isWeekday } from './days';
import { inventPastDays, type PastDay } from './history';
import { findListing, isStill, LISTINGS, type Listing } from './instruments';
import { minuteQuantity, PriceDay, sumTrades, type Trades, tickOf } from './priceDay';
import { type MarketMoment, marketMoment, minuteStamps } from './tradingHours';

type Level = 1 | 2 | 3 | 4 | 5;
type Levels = { [Key in `${'b' | 's'}${Level}${'Price' | 'Stocks'}`]: number };
type Limits = 'highLimited' | 'lowLimited';

/** A quote as sent to the app: always complete, except for price limits where there are none. */
export type Quote = Required<Omit<QuoteRecord, Limits>> & Pick<QuoteRecord, Limits>;

interface Ticker {
  today: PriceDay;
  typicalQuantity: number;
  /** Random numbers for live trades, separate from those for the prices at which minutes end. */
  random: Random;
  changedAt: number;
  /** Days that ended while this market was running. */
  lived: PastDay[];
  invented?: PastDay[];
}

/** The average of trades per minute, since a third of all shares trade each second. */
const TRADES_PER_MINUTE = 20;
/** At night all trades fall into the same minute bar, so each must be small compared with the day's others. */
const NIGHT_TRADES_PER_MINUTE = 2000;

/** The only source of prices, for boards, details, positions, charts and sockets. */
export class Market {
  private readonly tickers = new Map<string, Ticker>();

  constructor(
    private readonly seed: number,
    private readonly clock: Clock,
    private readonly settings: Pick<Settings, 'alwaysOpen'>,
  ) {}

  moment(listing: Listing): MarketMoment {
    return marketMoment(listing.unit, this.clock.now(), this.settings.alwaysOpen);
  }

  /** Moves a random third of the instruments whose market is open, and returns their ids in random order. */
  tick(): string[] {
    const random = createRandom(this.seed, `tick ${Math.floor(this.clock.now() / 1000)}`);
    const moving = LISTINGS.filter((listing) => !isStill(listing) && this.moment(listing).open);
    const chosen = random.shuffle(moving).slice(0, Math.ceil(moving.length / 3));
    for (const listing of chosen) this.trade(listing);
    return chosen.map(({ record }) => record.instrumentId);
  }

  /** One small trade near the minute's target price. */
  trade(listing: Listing) {
    const ticker = this.ticker(listing);
    const perMinute = this.inTradingHours(listing) ? TRADES_PER_MINUTE : NIGHT_TRADES_PER_MINUTE;
    const offset = 2 * ticker.random.next() - 1;
    ticker.today.tradeNearTarget(offset, (ticker.typicalQuantity * 2 * ticker.random.next()) / perMinute);
    ticker.changedAt = this.clock.now();
  }

  /** False for an instrument that isn't traded. */
  setPrice(instrumentId: string, price: number) {
    const listing = findListing(instrumentId);
    if (!listing || isStill(listing)) return false;
    const ticker = this.ticker(listing);
    ticker.today.setPrice(price * 1000);
    ticker.changedAt = this.clock.now();
    return true;
  }

  latestPrice = (listing: Listing) => this.ticker(listing).today.latest / 1000;

  today(listing: Listing): { day: string; minutes: Trades[] } {
    return this.ticker(listing).today;
  }

  /** All days before today, oldest first. Generated days have unadjusted prices. */
  pastDays(listing: Listing): { invented: PastDay[]; lived: PastDay[] } {
    const ticker = this.ticker(listing);
    ticker.invented ??= inventPastDays(this.seed, listing, {
      firstLiveDay: ticker.lived[0]?.day ?? ticker.today.day,
      lastClose: Math.round(listing.price * 1000),
      typicalQuantity: ticker.typicalQuantity,
    });
    return { invented: ticker.invented, lived: ticker.lived };
  }

  quote(listing: Listing): Quote {
    const { today, changedAt } = this.ticker(listing);
    const { instrumentId, securityExchange, instrumentType } = listing.record;
    const day = sumTrades(today.minutes);
    const limits = today.priceLimits;
    const change = day.close - today.previousClose;
    return {
      instrumentId,
      securityExchange,
      type: instrumentType,
      latestPrice: day.close / 1000,
      openingPrice: day.open / 1000,
      highPrice: day.high / 1000,
      lowPrice: day.low / 1000,
      yesterdayClosePrice: today.previousClose / 1000,
      priceChange: change / 1000,
      priceChangePercentage: Number((change / today.previousClose).toFixed(6)),
      tradeVolume: day.cents / 100,
      tradedQuantities: day.quantity,
      ...(limits && { highLimited: limits.high / 1000, lowLimited: limits.low / 1000 }),
      tradingStatus: this.tradingStatus(listing),
      quoteTimestamp: this.clock.dateTime(changedAt).slice(11),
      lines: sparkline(today),
      ...this.levels(listing, day, limits),
    };
  }

  private tradingStatus(listing: Listing) {
    if (listing.trouble === 'delisted') return 2;
    return listing.trouble === 'halted' ? 3 : this.moment(listing).status;
  }

  /**
   * The order book: bids from the latest price down, asks from one tick above it; empty beyond the day's price limits.
   */
  private levels(listing: Listing, { close, quantity }: Trades, limits?: { low: number; high: number }): Levels {
    const random = createRandom(this.seed, `${listing.record.instrumentId} ${close} ${quantity}`);
    const size = this.ticker(listing).typicalQuantity;
    const levels: Partial<Levels> = {};
    for (const level of [1, 2, 3, 4, 5] as const) {
      const tick = tickOf(listing, close);
      const [bid, ask] = [close - (level - 1) * tick, close + level * tick];
      const bidding = !isStill(listing) && bid > 0 && bid >= (limits?.low ?? 0);
      const asking = !isStill(listing) && ask <= (limits?.high ?? Number.POSITIVE_INFINITY);
      levels[`b${level}Price`] = bidding ? bid / 1000 : 0;
      levels[`b${level}Stocks`] = bidding ? Math.ceil(size * random.next()) : 0;
      levels[`s${level}Price`] = asking ? ask / 1000 : 0;
      levels[`s${level}Stocks`] = asking ? Math.ceil(size * random.next()) : 0;
    }
    return levels as Levels;
  }

  private inTradingHours = (listing: Listing) => marketMoment(listing.unit, this.clock.now(), false).open;

  /** The instrument's state, updated to the present minute and day. */
  private ticker(listing: Listing): Ticker {
    const { instrumentId } = listing.record;
    const moment = this.moment(listing);
    let ticker = this.tickers.get(instrumentId);
    if (ticker && ticker.today.day !== moment.day) {
      ticker = isNextDay(ticker.today.day, moment.day) ? this.turnDay(listing, ticker, moment.day) : undefined;
    }
    // Also after a test has set the clock back or far ahead: the market then starts again at that time.
    if (!ticker || ticker.today.minutes.length > moment.minute + 1) ticker = this.startTicker(listing, moment);
    this.tickers.set(instrumentId, ticker);
    ticker.today.advanceTo(moment.minute);
    return ticker;
  }

  private startTicker(listing: Listing, { day }: MarketMoment): Ticker {
    const { instrumentId } = listing.record;
    const typicalQuantity = minuteQuantity(listing, createRandom(this.seed, `size ${instrumentId}`));
    return {
      today: this.startDay(listing, day, Math.round(listing.price * 1000), typicalQuantity),
      typicalQuantity,
      random: createRandom(this.seed, `trades ${instrumentId}`),
      changedAt: this.clock.now(),
      lived: [],
    };
  }

  private startDay = (listing: Listing, day: string, previousClose: number, typicalQuantity: number) =>
    new PriceDay(
      listing,
      day,
      previousClose,
      typicalQuantity,
      createRandom(this.seed, `${listing.record.instrumentId} ${day}`),
    );

  private turnDay(listing: Listing, ticker: Ticker, day: string): Ticker {
    const { today, lived, typicalQuantity } = ticker;
    today.advanceTo(minuteStamps(listing.unit, today.day).length - 1);
    return {
      ...ticker,
      lived: [...lived, { day: today.day, ...sumTrades(today.minutes), minutes: today.minutes }],
      today: this.startDay(listing, day, today.latest, typicalQuantity),
    };
  }
}

/** Whether no weekday lies between the two days. */
function isNextDay(day: string, later: string) {
  if (later <= day) return false;
  let next = addDays(day, 1);
  while (next < later && !isWeekday(next)) next = addDays(next, 1);
  return next === later;
}

const LINE_POINTS = 60;
/** The day's prices at regular intervals. Early in the day the line starts from yesterday's close. */
function sparkline({ minutes, previousClose }: PriceDay) {
  const step = Math.ceil(minutes.length / LINE_POINTS);
  const points = minutes
    .filter((_, index) => (minutes.length - 1 - index) % step === 0)
    .map(({ close }) => close / 1000);
  const missing = Math.max(0, LINE_POINTS / 2 - points.length);
  return [...Array<number>(missing).fill(previousClose / 1000), ...points];
}
