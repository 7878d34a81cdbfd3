/*
 * Checks the pure date functions behind the calendar with fixed days: how a tap changes the held
 * range, where quick ranges start, and how date texts are read. The first two are tables in which
 * each row is a case of its own.
 */
import { type DateRange, localDay, quickRange, rangeAfterTap } from './range';

/**
 * Fixed, because tapping today has rules of its own and the results mustn't depend on the clock.
 */
const today = '2025-03-20';
/**
 * With one argument it builds a range that is still open.
 */
const range = (startDate: string | null, endDate: string | null = null): DateRange => ({ startDate, endDate });

it.each<[string, DateRange, string, DateRange]>([
  ['a first day starts a range', range(null), '2025-03-03', range('2025-03-03')],
  ['a later day ends it', range('2025-03-03'), '2025-03-10', range('2025-03-03', '2025-03-10')],
  ['the same day again makes a one-day range', range('2025-03-03'), '2025-03-03', range('2025-03-03', '2025-03-03')],
  ['an earlier day moves the start', range('2025-03-10'), '2025-03-03', range('2025-03-03')],
  ['a day after a whole range starts anew', range('2025-03-03', '2025-03-10'), '2025-03-05', range('2025-03-05')],
  [
    'the first day of a whole range remains alone',
    range('2025-03-03', '2025-03-10'),
    '2025-03-03',
    range('2025-03-03', '2025-03-03'),
  ],
  ['today, tapped first, is a whole range at once', range(null), today, range(today, today)],
  ['today ends a range that is open', range('2025-03-03'), today, range('2025-03-03', today)],
  ['today after a whole range starts anew', range('2025-03-03', '2025-03-10'), today, range(today)],
])('%s', (_case, held, day, expected) => {
  expect(rangeAfterTap(held, { day, today })).toEqual(expected);
});

// Months are subtracted before overflowing days carry over: 31 February is 3 March in 2025, but 2
// March in the leap year 2024.
it.each([
  ['today', '2025-03-31', '2025-03-31'],
  ['week', '2025-03-03', '2025-02-24'],
  ['month', '2025-03-31', '2025-03-03'], // there is no 31 February
  ['month', '2024-03-31', '2024-03-02'],
  ['threeMonth', '2025-01-15', '2024-10-15'],
  ['halfYear', '2025-08-31', '2025-03-03'],
] as const)('quick range "%s" on %s starts on %s', (type, day, startDate) => {
  expect(quickRange(type, day)).toEqual({ startDate, endDate: day });
});

// Empty text and null both count as no date.
it('reads a date in local time, with or without a time of day', () => {
  expect(['2025-03-05', '2025-03-05 23:59:59', '', null].map(localDay)).toEqual([
    '2025-03-05',
    '2025-03-05',
    null,
    null,
  ]);
});
