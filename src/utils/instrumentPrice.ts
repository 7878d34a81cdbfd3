import type { BusinessUnit } from '@/config/markets';
import type { Quote } from './instrument';
import { formatAmount, formatThousandSeparator, readDecimal } from './number';

/** What lists know of a price: the server's number, its text, or nothing. */
type Amount = number | string | null | undefined;

const THREE_DECIMAL_TYPES: readonly unknown[] = ['CONVERTIBLE_BOND', 'PUBLIC_FUND'];

/** How many decimals the market quotes a price with. */
export const priceDecimals = (instrumentId?: string | null, instrumentType?: string | null): 2 | 3 =>
  THREE_DECIMAL_TYPES.includes(instrumentType) || instrumentId?.endsWith('.HK') ? 3 : 2;

/** The same for a quote, which may tell its market in another way. */
export const quoteDecimals = ({ instrumentId, securityExchange, type }: Quote): 2 | 3 =>
  securityExchange === 'HK' ? 3 : priceDecimals(instrumentId, type);

/**
 * The quote as it is shown. Some servers send 0 as the latest price of halted shares and before the first trade of the
 * day: that is no price, and no change either. Positions may have it as text.
 */
export const withoutZeroPrice = (quote: Quote | undefined): Quote | undefined =>
  quote && Number(quote.latestPrice) === 0
    ? { ...quote, latestPrice: undefined, priceChange: undefined, priceChangePercentage: undefined }
    : quote;

/** More decimals come only from inexact numbers: some servers send 82.2 as 82.19999694824219. */
const MAX_DECIMALS = 5;

/** A price of a quote as customers order at it. */
export const readPrice = (price: Amount) => readDecimal(price)?.dp(MAX_DECIMALS);

// Three formats of a price, on purpose: lists round it, orders must not show more than was agreed, and a form keeps
// what the customer has typed.

/** A price with the decimals that its market quotes, rounded, "--" when there is none. */
export function formatPriceByMarket(
  price: Amount,
  instrumentId?: string | null,
  instrumentType?: string | null,
): string {
  const number = Number(price ?? Number.NaN);
  if (!Number.isFinite(number)) return '--';
  return number.toFixed(priceDecimals(instrumentId, instrumentType));
}

/**
 * The price of an order, grouped by thousands, "--" when there is none: cut after three decimals where the market quotes
 * three, else with all that it has.
 */
export const formatOrderPrice = (
  price: Amount,
  instrumentId?: string | null,
  instrumentType?: string | null,
): string =>
  priceDecimals(instrumentId, instrumentType) === 3
    ? formatAmount(price, 3, 'truncate')
    : formatThousandSeparator(price);

/** A price in a form: filled up with zeros to the decimals of its market, never cut. A text that is no number stays. */
export function formatPriceWithPadding(price: Amount, decimals: number): string {
  const number = readDecimal(price);
  return number ? number.toFixed(Math.max(decimals, number.dp() ?? 0)) : String(price ?? '');
}

/** A turnover in Chinese units, "-" when there is none. The unit is chosen before rounding. */
export function formatTradeVolume(amount: Amount): string {
  const number = Number(amount ?? Number.NaN);
  if (amount === '' || !Number.isFinite(number)) return '-';
  if (number >= 1e8) return `${(number / 1e8).toFixed(2)}亿`;
  if (number >= 1e4) return `${(number / 1e4).toFixed(2)}万`;
  return number.toFixed(2);
}

/** A traded quantity. Shanghai and Shenzhen count in lots, the other markets in shares. */
export function formatTradedQuantity(amount: Amount, unit: BusinessUnit): string {
  const quantity = Number(amount);
  if (!quantity) return '-';
  const text = quantity >= 1e8 ? `${(quantity / 1e8).toFixed(2)}亿` : `${(quantity / 1e4).toFixed(2)}万`;
  return unit === 'SH' ? `${text}手` : text;
}
