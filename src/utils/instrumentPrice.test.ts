/*
 * Holds the price formats and the turnover format against tables of input and exact text, so that
 * a change that makes two of them agree by accident fails. In Hong Kong 12.3456 is rounded to
 * 12.346 in a list but cut to 12.345 in an order. The last test covers the quote itself, where a
 * latest price of zero is taken out together with its change.
 */
import {
  formatOrderPrice,
  formatPriceByMarket,
  formatPriceWithPadding,
  formatTradeVolume,
  withoutZeroPrice,
} from './instrumentPrice';

// An empty text becomes 0 through `Number` and shows as 0.00, while null becomes NaN and shows as
// dashes.
it.each([
  [12.3456, '00700.HK', 'STOCK', '12.346'],
  [12.3456, '600000.SH', 'STOCK', '12.35'],
  [12.3456, '600000.SH', 'CONVERTIBLE_BOND', '12.346'],
  ['0.125', '600000.SH', undefined, '0.13'],
  [-0.001, undefined, undefined, '-0.00'],
  ['', undefined, undefined, '0.00'],
  ['abc', '600000.SH', undefined, '--'],
  [null, '600000.SH', undefined, '--'],
])('price %p of %s (%s) shows as %s', (price, instrumentId, instrumentType, shown) => {
  expect(formatPriceByMarket(price, instrumentId, instrumentType)).toBe(shown);
});

it.each([
  ['12.3456', '00700.HK', 'STOCK', '12.345'],
  [5, '00700.HK', undefined, '5.000'],
  [1.0419, '510300.SH', 'PUBLIC_FUND', '1.041'],
  ['1000.50', '600000.SH', 'STOCK', '1,000.5'],
  ['', '600000.SH', 'STOCK', '--'],
])('the price %p of an order for %s (%s) shows as %s', (price, instrumentId, instrumentType, shown) => {
  expect(formatOrderPrice(price, instrumentId, instrumentType)).toBe(shown);
});

it.each([
  ['10.123', 2, '10.123'],
  [10.5, 2, '10.50'],
  [10, 0, '10'],
  ['.', 2, '.'],
  ['', 2, ''],
])('the price %p in a form with %d decimals reads "%s"', (price, decimals, shown) => {
  expect(formatPriceWithPadding(price, decimals)).toBe(shown);
});

// 99999999.999 is below 1e8, so it is divided by 1e4 and only then rounds up to 10000.00. A
// negative amount reaches neither threshold and gets no unit.
it.each([
  [123456789, '1.23亿'],
  [99999999.999, '10000.00万'],
  ['12345', '1.23万'],
  [9999, '9999.00'],
  [-50000, '-50000.00'],
  ['', '-'],
  ['abc', '-'],
  [undefined, '-'],
])('turnover %p shows as %s', (amount, shown) => {
  expect(formatTradeVolume(amount)).toBe(shown);
});

it.each([0, '0', '0.0000'])('a latest price of %p is none, and has no change', (latestPrice) => {
  const quote = { latestPrice: latestPrice as number, priceChange: -12, priceChangePercentage: -1 };
  // `toEqual` treats undefined members as absent, so the emptied fields match an object without
  // them.
  expect(withoutZeroPrice({ ...quote, yesterdayClosePrice: 12 })).toEqual({ yesterdayClosePrice: 12 });
  const unchanged = { latestPrice: 12, priceChange: 0, priceChangePercentage: 0 };
  expect(withoutZeroPrice(unchanged)).toEqual(unchanged);
});
