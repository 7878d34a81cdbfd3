import { BigNumber } from 'bignumber.js';

/** Money, prices and quantities travel as decimal texts; the server sends some of them as numbers, or not at all. */
export type DecimalValue = BigNumber | number | string | null | undefined;

const DECIMAL_TEXT = /^\s*[+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d+)?\s*$/i;

/** The exact decimal behind a value, or null. The decimal library itself throws on "abc" and accepts "0x10". */
export function readDecimal(value: unknown): BigNumber | null {
  if (BigNumber.isBigNumber(value)) return value.isFinite() ? value : null;
  if (typeof value === 'number') return Number.isFinite(value) ? new BigNumber(value) : null;
  return typeof value === 'string' && DECIMAL_TEXT.test(value) ? new BigNumber(value.trim()) : null;
}

const GROUPED = /^[+-]?\d{1,3}(,\d{3})+(\.\d+)?$/;

/** The server may send amounts as "200,000.12", which is no decimal text. In a record, mends all of its amounts. */
export function withoutSeparators<Value>(value: Value): Value {
  if (typeof value === 'string') return (GROUPED.test(value) ? value.replaceAll(',', '') : value) as Value;
  if (typeof value !== 'object' || value === null) return value;
  if (Array.isArray(value)) return value.map(withoutSeparators) as Value;
  return Object.fromEntries(Object.entries(value).map(([key, held]) => [key, withoutSeparators(held)])) as Value;
}

/** The same for a list. Undefined if the server has sent something else. */
export const listIn = <Row>(sent: Row[] | null | undefined): Row[] | undefined =>
  Array.isArray(sent) ? withoutSeparators(sent) : undefined;

/** Reads the digits and points of a Chinese keyboard: "１２。５" becomes "12.5". Other characters stay. */
export const toHalfWidth = (text: string): string =>
  text.replace(/。/g, '.').replace(/[０-９．]/g, (character) => String.fromCharCode(character.charCodeAt(0) - 0xfee0));

/** The digits of a typed or pasted text. */
export const digitsIn = (text: string): string => toHalfWidth(text).replace(/\D/g, '');

/** The same for a number with decimals. There may be several points, which the field rejects or removes. */
export const digitsAndPointsIn = (text: string): string => toHalfWidth(text).replace(/[^\d.]/g, '');

/** False also for what is no number. */
export const isPositive = (value: DecimalValue): boolean => readDecimal(value)?.gt(0) ?? false;

type Rounding = 'halfUp' | 'truncate';

/**
 * An amount for display: grouped by thousands, rounded half-up, "--" when there is none.
 * `decimals` 0 shows every decimal that the value has. Balances and limits are truncated, since they must not look larger
 * than they are.
 */
export function formatAmount(value: DecimalValue, decimals = 2, rounding: Rounding = 'halfUp'): string {
  const number = readDecimal(value);
  if (!number) return '--';
  if (decimals === 0 && rounding === 'halfUp') return number.toFormat();
  // Rounded first, so that -0.001 reads "0.00" and not "-0.00".
  const shown = number.dp(decimals || 2, rounding === 'truncate' ? BigNumber.ROUND_DOWN : BigNumber.ROUND_HALF_UP);
  return decimals === 0 ? shown.toFormat() : shown.toFormat(decimals);
}

/** An amount with its currency; "--" when there is none. */
export const formatMoney = (value: DecimalValue, currency?: string | null, rounding?: Rounding): string =>
  readDecimal(value) ? `${formatAmount(value, 2, rounding)} ${currency ?? ''}`.trim() : '--';

/** A profit or loss: like `formatAmount`, with a "+" from 0 on. */
export function formatGain(value: DecimalValue, decimals = 2): string {
  const text = formatAmount(value, decimals);
  return /^\d/.test(text) ? `+${text}` : text;
}

const AMOUNT = /(?:[-+]|[A-Z]{0,3}[¥$]|[A-Z]{3} )*\d[\d,.]*[^\d,./~]{0,4}/.source;
const AMOUNTS = new RegExp(`^${AMOUNT}(?:[/~]\\s*${AMOUNT})*$`);

/** Whether a text shows an amount or several, with or without sign, currency and unit. Such a text must not be cut short. */
export const isAmountText = (text: string): boolean => AMOUNTS.test(text);

export function formatThousandSeparator(value: DecimalValue): string {
  return readDecimal(value)?.toFormat() ?? '--';
}

/** Groups a number that is still being typed: "12." keeps its point and "1.50" its zero. */
export function formatThousandsPreserveDecimalsText(value: DecimalValue): string {
  const text = String(value ?? '');
  if (text === '') return '--';
  const typed = /^([+-]?)(\d*)(\.\d*)?$/.exec(text.replaceAll(',', '').trim());
  const [, sign = '', integer = '', fraction = ''] = typed ?? [];
  if (!integer && fraction.length < 2) return text;
  return sign + (integer || '0').replace(/\B(?=(\d{3})+$)/g, ',') + fraction;
}

/** Rounded half-up, without grouping or trailing zeros; "0" when there is no number. */
export function roundToDecimal(value: DecimalValue, decimals = 2): string {
  return readDecimal(value)?.dp(decimals, BigNumber.ROUND_HALF_UP).toFixed() ?? '0';
}

/** The exact sum; values that are no numbers are left out. */
export function preciseAdditionWithBigNumber(...values: unknown[]): string {
  return readDecimals(values)
    .reduce((sum, value) => sum.plus(value), new BigNumber(0))
    .toString();
}

/** The exact product; values that are no numbers are left out, and the product of none is "0". */
export function preciseTimesWithBigNumber(...values: unknown[]): string {
  const factors = readDecimals(values);
  if (factors.length === 0) return '0';
  return factors.reduce((product, value) => product.times(value), new BigNumber(1)).toFixed();
}

const readDecimals = (values: unknown[]) => values.map(readDecimal).filter((value) => value !== null);

/** The price moved up to the next multiple of the tick size; a price on the tick stays. */
export function roundPriceByTickSize(price: DecimalValue, tickSize: DecimalValue, decimals: number): string {
  const exactPrice = readDecimal(price);
  const tick = readDecimal(tickSize);
  if (!exactPrice || !tick?.gt(0)) return String(price ?? '');
  // A tie is decided by the binary value of the price: 1.005 is stored slightly below its text and counts as 1.00.
  const fixedPrice = new BigNumber(exactPrice.toNumber().toFixed(decimals));
  return fixedPrice.div(tick).integerValue(BigNumber.ROUND_CEIL).times(tick).toFixed(decimals);
}

/** A fraction as the number of a signed percentage: 0.012345 gives "+1.23". Callers add the "%". */
export function formatRate(rate: unknown): string {
  if (typeof rate !== 'number' || !Number.isFinite(rate)) return '';
  const percent = new BigNumber(rate).times(100).dp(4, BigNumber.ROUND_HALF_UP).toNumber();
  return (percent > 0 ? '+' : '') + percent.toFixed(2);
}

/** Shown in place of an amount while amounts are hidden; always the same length, which reveals nothing. */
export const numberToStars = (_amount?: unknown) => '****';
