/*
 * Checks the arithmetic of a financing change: the previewed figures, the signed amount for the
 * request, and the limit on reductions.
 */
import { appliedAmount, exceedsReducible, figureAfter } from './financing';

it("previews a change in the account's currency, and sends it in the margin's currency", () => {
  // 100.2 × 7.1 = 711.42, and 1000.1 + 711.42 = 1711.52 exactly, which shows that the sum is done
  // in decimals.
  expect(figureAfter(1000.1, { direction: 'add', amount: '100.2' }, 7.1)?.toFixed()).toBe('1711.52');
  expect(figureAfter(1000, { direction: 'reduce', amount: '100.' }, 7.1)?.toFixed()).toBe('290');
  expect(figureAfter(1000, { direction: 'add', amount: '100' })).toBeUndefined();
  expect(figureAfter(undefined, { direction: 'add', amount: '100' }, 7.1)).toBeUndefined();
  expect(appliedAmount({ direction: 'reduce', amount: '100.25' })).toBe(-100.25);
});

// The maximum is the smaller of financing and unused amount, and reaching it exactly is allowed.
// Without a financing figure the unused amount alone decides; without an unused amount nothing is
// refused.
it.each([
  ['800', 1000, 800, false],
  ['800.01', 1000, 800, true],
  ['1000', 1000, 1200, false],
  ['1000.01', 1000, 1200, true],
  ['900', undefined, 800, true],
  ['900', 1000, undefined, false],
  ['', 1000, -5, false],
])('a reduction by "%s" with a financing of %s and an unused %s exceeds the maximum: %s', (...row) => {
  const [amount, financing, balance, exceeds] = row;
  expect(exceedsReducible({ direction: 'reduce', amount }, { financing, balance })).toBe(exceeds);
  expect(exceedsReducible({ direction: 'add', amount }, { financing, balance })).toBe(false);
});
