/** What lists know of a price: the server's number, its text, or nothing. */
type Amount = number | string | null | undefined;

const THREE_DECIMAL_TYPES: readonly unknown[] = ['CONVERTIBLE_BOND', 'PUBLIC_FUND'];

/** A price with the decimals that its market quotes, "--" when there is none. */
export function formatPriceByMarket(
  price: Amount,
  instrumentId?: string | null,
  instrumentType?: string | null,
): string {
  const number = Number(price ?? Number.NaN);
  if (!Number.isFinite(number)) return '--';
  const hasThreeDecimals = THREE_DECIMAL_TYPES.includes(instrumentType) || instrumentId?.endsWith('.HK');
  return number.toFixed(hasThreeDecimals ? 3 : 2);
}

/** A turnover in Chinese units, "-" when there is none. The unit is chosen before rounding. */
export function formatTradeVolume(amount: Amount): string {
  const number = Number(amount ?? Number.NaN);
  if (amount === '' || !Number.isFinite(number)) return '-';
  if (number >= 1e8) return `${(number / 1e8).toFixed(2)}亿`;
  if (number >= 1e4) return `${(number / 1e4).toFixed(2)}万`;
  return number.toFixed(2);
}
