import { formatPriceByMarket, formatTradeVolume } from './instrumentPrice';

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
