/*
 * Checks the day arithmetic behind the three lists: moving a day into its month and range, the
 * options offered beside a day, and shifting by years across 29 February.
 */
import { choicesBeside, nearestDay, yearsLater } from './days';

/**
 * Both ends cut a year short: 2024 offers February to December, 2026 only January. So 2024-01-31
 * first moves to February and then to its last day, the 29th.
 */
const range = { min: '2024-02-27', max: '2026-01-31' };

it.each([
  [2025, 4, 31, '2025-04-30'],
  [2025, 2, 29, '2025-02-28'],
  [2024, 1, 31, '2024-02-29'],
  [2024, 2, 5, '2024-02-27'],
  [2026, 5, 25, '2026-01-25'],
])('%i-%i-%i becomes %s', (year, month, day, nearest) => {
  expect(nearestDay(year, month, day, range)).toBe(nearest);
});

it.each([
  ['2024-02-28', 11, [27, 28, 29]],
  ['2026-01-05', 1, Array.from({ length: 31 }, (_, index) => index + 1)],
])('offers for %s %i months and its own days', (chosen, months, days) => {
  const choices = choicesBeside(chosen, range);
  expect([choices.years, choices.months.length, choices.days]).toEqual([[2024, 2025, 2026], months, days]);
});

it('continues with March in a year without 29 February', () => {
  expect([yearsLater('2024-02-29', -100), yearsLater('2024-02-29', 50)]).toEqual(['1924-02-29', '2074-03-01']);
});
