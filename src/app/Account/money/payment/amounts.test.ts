/*
 * Checks the amount rules, above all their edges: empty fields, unknown limits and binary
 * fractions.
 */
import { amountMistake, wholeCents } from './amounts';

/**
 * Each message equals its key, so the last column below names the rule that applied.
 */
const rules = { missing: 'missing', tooMuch: 'tooMuch', zero: 'zero' };

it.each([
  ['', '100', 'missing'],
  ['100', '100', undefined],
  [100, '100', undefined],
  ['100.01', 100, 'tooMuch'],
  ['0.3', 0.1 + 0.2, undefined],
  ['5', -20, 'tooMuch'],
  ['5', '', 'tooMuch'], // how the server writes an empty balance
  ['999999999999.99', undefined, undefined], // the maximum isn't known yet
  ['0.00', undefined, 'zero'],
  ['5.', '100', '请输入有效的数字'],
  ['.5', '100', '整数位应小于等于 12 位，小数位应小于等于 2 位'],
  ['1.123', '100', '整数位应小于等于 12 位，小数位应小于等于 2 位'],
  ['1234567890123', '1', '整数位应小于等于 12 位，小数位应小于等于 2 位'],
])('the amount %j with a maximum of %s: %s', (amount, maximum, mistake) =>
  expect(amountMistake(amount, { ...rules, maximum })).toBe(mistake),
);

// '0.29' guards against rounding by way of cents: 0.29 * 100 is 28.999999999999996 in binary,
// which would give 0.28.
it.each([
  [1234.567, 1234.56],
  ['0.29', 0.29],
  [2.3, 2.3],
  [-5, 0],
  [undefined, 0],
])('the largest transfer from a balance of %s is %s', (balance, movable) => expect(wholeCents(balance)).toBe(movable));
