import type { Currency } from '@/config/currencies';
import { type BusinessUnit, TYPE_TO_BUSINESS_UNIT_MAP } from '@/config/markets';
import { table } from '@/config/table';
import { readDecimal } from './number';

const LEVELS = [1, 2, 3, 4, 5] as const;
const ORDER_BOOK = LEVELS.flatMap((level) => [
  `b${level}Price` as const,
  `b${level}Stocks` as const,
  `s${level}Price` as const,
  `s${level}Stocks` as const,
]);
type OrderBookField = (typeof ORDER_BOOK)[number];

/**
 * Market data of an instrument. Any field may be missing. `b1` to `b5` are the bids and `s1` to `s5` the asks, best
 * first, each with `Price` and quantity (`Stocks`).
 */
export interface Quote extends Partial<Record<OrderBookField, number>> {
  instrumentId?: string;
  securityExchange?: string;
  /** The instrument's type. */
  type?: string;
  latestPrice?: number;
  openingPrice?: number;
  highPrice?: number;
  lowPrice?: number;
  yesterdayClosePrice?: number;
  priceChange?: number;
  /** A fraction of yesterday's close: 0.0123 is a rise of 1.23 %. */
  priceChangePercentage?: number;
  /** The day's turnover in money; the quantity is `tradedQuantities`. */
  tradeVolume?: number;
  tradedQuantities?: number;
  /** The day's price limits; Hong Kong and the United States have none. */
  highLimited?: number;
  lowLimited?: number;
  /** One of `tradingStatusMap`; any other counts as trading. */
  tradingStatus?: number;
  /** "HH:mm:ss" in China, without the day: see `instantOfQuote`. */
  quoteTimestamp?: string;
  /** Prices of the day for a small chart, oldest first. */
  lines?: number[];
}

/** One element of a live frame, which brings the quotes of several instruments in any order. */
export interface QuoteUpdate {
  instrumentId: string;
  quote: Quote;
}

/** An instrument as lists, boards, search and details give it. */
export interface Instrument {
  /** Code and market, such as "123401.SH"; the key of an instrument everywhere. */
  instrumentId: string;
  instrumentName?: string;
  /** Some indexes carry their name here. */
  name?: string;
  /** One of `InstrumentType`. */
  instrumentType?: string;
  /** A code such as "HK"; `exchange` is the name, "HKEX". */
  securityExchange?: string;
  exchange?: string;
  currency?: Currency;
  tradingCurrency?: Currency;
  /** The step of a buy order's quantity. */
  lotSize?: number;
  /** The smallest quantity of an order, with which a form starts. */
  minTradingUnit?: number;
  tickSize?: number;
  enableSwap?: boolean;
  enableOption?: boolean;
  quote?: Quote;
  /** Only the detail says whether it is on the user's watchlist. */
  isSelected?: boolean;
  /** The same flag, set by the app for the pages that show it. */
  addOptionalFlag?: 'yes' | 'no';
}

export const TradingStatus = { TRADING: 1, DELISTED: 2, HALTED: 3, CLOSED: 4, NOT_OPEN: 5 } as const;
export const tradingStatusMap = table({ 1: '交易中', 2: '已退市', 3: '停牌', 4: '已收盘', 5: '待开票' });
/** In place of the change in lists; the other statuses show the change. */
export const listTradingStatusMap = table({ 2: '退市', 3: '停牌' });

/** "123401.SH" is the code 123401 on the market SH. A code may hold points itself; without any there is no market. */
export function splitInstrumentId(instrumentId: string): { code: string; market: string } {
  const point = instrumentId.lastIndexOf('.');
  return point < 0
    ? { code: instrumentId, market: '' }
    : { code: instrumentId.slice(0, point), market: instrumentId.slice(point + 1) };
}

/** A page of the market tab: Shanghai and Shenzhen, or Hong Kong. */
export type MarketKey = 'HS' | 'HK';

const MARKET_KEYS = table<string, MarketKey>({ SH: 'HS', SZ: 'HS', HK: 'HK' });

export const marketKeyOf = (instrumentId: string): MarketKey | undefined =>
  MARKET_KEYS[splitInstrumentId(instrumentId).market];

const EXCHANGE_CODES = table<string, string>({ HKEX: 'HK', SSE: 'SH', SZSE: 'SZ' });

/**
 * The exchange's code from a loaded detail, which may name it in three ways; `known` is the code in the older record.
 */
export function getSecurityExchange(detail: Partial<Instrument>, known?: string): string | undefined {
  const { market } = splitInstrumentId(detail.instrumentId ?? '');
  return detail.securityExchange || (MARKET_KEYS[market] && market) || EXCHANGE_CODES[detail.exchange ?? ''] || known;
}

/** The market whose trading hours apply to an instrument; undefined for an exchange without one. */
export const businessUnitOf = (instrument: Partial<Instrument>): BusinessUnit | undefined =>
  TYPE_TO_BUSINESS_UNIT_MAP[getSecurityExchange(instrument) ?? ''];

const isRecord = (value: unknown): value is Record<string, unknown> => typeof value === 'object' && value !== null;

/**
 * The quotes of a live frame. An element may contain its quote or be one itself; elements without an instrument id are
 * dropped.
 */
export function readQuoteUpdates(frame: unknown): QuoteUpdate[] | undefined {
  if (!Array.isArray(frame)) return undefined;
  const updates: QuoteUpdate[] = [];
  for (const update of frame as unknown[]) {
    if (!isRecord(update) || typeof update.instrumentId !== 'string') continue;
    const { instrumentId, quote = update } = update;
    if (isRecord(quote)) updates.push({ instrumentId, quote });
  }
  return updates;
}

const ORDER_BOOK_FIELDS: ReadonlySet<string> = new Set(ORDER_BOOK);
const QUOTE_TEXTS = new Set(['instrumentId', 'securityExchange', 'type', 'quoteTimestamp']);

/**
 * Merges a newer quote into an older one: missing fields and nulls keep the old value, and 0 is a value. The order book
 * is replaced as a whole, or bids and asks that are gone would stay in it; a halted instrument has none but its own.
 * Runs for every live quote; nearly all are complete, and these are returned without a copy. `for…in` takes half the
 * time of `Object.keys` here.
 */
export function mergeQuotes(older: Quote | undefined, newer: Quote): Quote {
  const quote = withNumbers(newer);
  const gaps: (keyof Quote)[] = [];
  for (const field in older) if (quote[field as keyof Quote] === undefined) gaps.push(field as keyof Quote);
  if (gaps.length === 0) return quote;
  const replacesBook =
    quote.tradingStatus === TradingStatus.HALTED || ORDER_BOOK.some((field) => quote[field] !== undefined);
  const merged: Record<string, unknown> = { ...quote };
  for (const field of gaps) if (!replacesBook || !ORDER_BOOK_FIELDS.has(field)) merged[field] = older?.[field];
  return merged;
}

/** Converts numbers sent as texts. Nulls, other texts and an empty list of lines become undefined. */
function withNumbers(quote: Quote): Quote {
  const unread: (keyof Quote)[] = [];
  for (const field in quote) {
    const sent: unknown = quote[field as keyof Quote];
    if (sent === null || (typeof sent === 'string' && !QUOTE_TEXTS.has(field))) unread.push(field as keyof Quote);
  }
  if (quote.lines?.length === 0) unread.push('lines');
  if (unread.length === 0) return quote;
  const read: Record<string, unknown> = { ...quote };
  for (const field of unread) read[field] = readDecimal(quote[field])?.toNumber();
  return read;
}
