/*
 * Pins the exact text that the number helpers give, for amounts from the server, from calculations
 * and from a customer's typing. What they do with unreadable input differs by purpose: a display
 * shows dashes, a sum counts it as zero, and typed text stays as it is. Several values are chosen
 * because binary floats would give another result, so replacing the decimal arithmetic with plain
 * numbers would fail here.
 */
import { BigNumber } from 'bignumber.js';
import {
  type DecimalValue,
  formatAmount,
  formatRate,
  formatThousandSeparator,
  formatThousandsPreserveDecimalsText,
  isAmountText,
  preciseAdditionWithBigNumber,
  preciseTimesWithBigNumber,
  readDecimal,
  roundPriceByTickSize,
  roundToDecimal,
  withoutSeparators,
} from './number';

// Some of these would pass `Number`, which reads '' and ' ' as 0 and '0x10' as 16. In the sum the
// value counts as nothing: 1 + 2 = 3.
it.each(['abc', '', ' ', '0x10', 'Infinity', '1,234', '1.2.3', '.', null, undefined, Number.NaN, {}])(
  '%p is no decimal number',
  (value) => {
    expect(readDecimal(value)).toBeNull();
    expect(formatAmount(value as string)).toBe('--');
    expect(formatThousandSeparator(value as string)).toBe('--');
    expect(roundToDecimal(value as string)).toBe('0');
    expect(preciseAdditionWithBigNumber('1', value, 2)).toBe('3');
  },
);

// Without `truncate`, 0 decimals means unrounded: 1234.5678 keeps its four. With it, 0 still cuts
// after two, as 2.9999 gives 2.99. A negative amount that rounds to zero loses its sign.
it.each<[DecimalValue, number | undefined, 'truncate' | undefined, string]>([
  [1234.5, undefined, undefined, '1,234.50'],
  ['1234.5678', 0, undefined, '1,234.5678'],
  [5, 0, undefined, '5'],
  ['2.995', 2, undefined, '3.00'],
  [1.005, 2, undefined, '1.01'], // as binary floats this is 1.00
  [-1234.567, 2, undefined, '-1,234.57'],
  [-0.001, 2, undefined, '0.00'],
  [2.999, 2, 'truncate', '2.99'],
  ['-2.999', undefined, 'truncate', '-2.99'],
  ['2.9999', 0, 'truncate', '2.99'],
  [new BigNumber('123456789012345678901.55'), 1, undefined, '123,456,789,012,345,678,901.6'],
  [' 1e3 ', 2, undefined, '1,000.00'],
])('formatAmount(%p, %p, %p) shows "%s"', (value, decimals, rounding, shown) => {
  expect(formatAmount(value, decimals, rounding)).toBe(shown);
});

// Unfinished input has to survive, or the point of "12." would vanish while the customer types.
// Separators are placed anew, so "1,2345.60" becomes "12,345.60".
it.each([
  ['1234567.891', '1,234,567.891'],
  ['1,2345.60', '12,345.60'],
  ['12.', '12.'],
  ['-.5', '-0.5'],
  ['+1000', '+1,000'],
  ['0012', '0,012'],
  ['12a', '12a'],
  ['.', '.'],
  ['-', '-'],
  ['--', '--'],
  ['', '--'],
  [null, '--'],
])('the typed text %p is shown as "%s"', (typed, shown) => {
  expect(formatThousandsPreserveDecimalsText(typed)).toBe(shown);
});

it.each([
  [2.5, '2.5'],
  [1.005, '1.01'],
  ['3.000', '3'],
])('roundToDecimal(%p) gives "%s"', (value, rounded) => {
  expect(roundToDecimal(value)).toBe(rounded);
});

it('adds and multiplies without binary errors', () => {
  expect(preciseAdditionWithBigNumber(0.1, '0.2')).toBe('0.3');
  expect(preciseAdditionWithBigNumber()).toBe('0');
  // An unreadable factor is left out instead of making the product zero: 1.1 × 3 = 3.3. When no
  // factor can be read, as in the last line, the result is 0.
  expect(preciseTimesWithBigNumber(1.1, 3, 'word')).toBe('3.3');
  expect(preciseTimesWithBigNumber('0.0001', '0.0001')).toBe('0.00000001');
  expect(preciseTimesWithBigNumber(-1, 0)).toBe('0');
  expect(preciseTimesWithBigNumber(' ', null)).toBe('0');
});

// A price between two ticks goes up, even when the lower one is nearer: 10.01 becomes 10.05, not
// 10.00. Without a usable tick it stays.
it.each([
  [10.01, 0.05, 2, '10.05'],
  ['10.05', '0.05', 2, '10.05'],
  [0.3, 0.1, 1, '0.3'], // as binary floats, 0.3 is not a multiple of 0.1
  [1.2, 1e-7, 3, '1.200'],
  [12.34, 0, 2, '12.34'],
  [12.34, undefined, 2, '12.34'],
  ['abc', 0.01, 2, 'abc'],
])('price %p with tick %p and %i decimals becomes "%s"', (price, tickSize, decimals, rounded) => {
  expect(roundPriceByTickSize(price, tickSize, decimals)).toBe(rounded);
});

// The rate is a fraction, shown times 100: 0.012345 gives +1.23. Text gives nothing, even if it
// reads as a number.
it.each([
  [0.012345, '+1.23'],
  [-0.5, '-50.00'],
  [0, '0.00'],
  ['0.5', ''],
  [undefined, ''],
  [Number.NaN, ''],
])('the rate %p is shown as "%s"', (rate, shown) => {
  expect(formatRate(rate)).toBe(shown);
});

it('distinguishes amounts, with sign and unit, from names that contain a number', () => {
  expect(
    ['12,345,678.00', '-1.5', '+1.23%', '100股', '12.00 CNY', '¥-1.00', 'CNY 1.00', '-1.00/-2.00'].filter(isAmountText),
  ).toHaveLength(8);
  expect(['--', '沪深300指数', '360金融科技集团', 'IF2506', '2025-03-05 12:30:00'].filter(isAmountText)).toEqual([]);
});

it('removes the separators of amounts only', () => {
  // The comma in "1,2" doesn't separate a group of three digits, so that text must stay.
  const sent = {
    balance: '-1,200,000.12',
    name: '1,2',
    available: { HKD: '200,000', USD: '' },
    rows: ['1,000', null, 5],
  };
  expect(withoutSeparators(sent)).toEqual({
    balance: '-1200000.12',
    name: '1,2',
    available: { HKD: '200000', USD: '' },
    rows: ['1000', null, 5],
  });
});
