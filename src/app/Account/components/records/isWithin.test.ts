/*
 * Checks that a day counts up to its last hour, and that an empty range excludes nothing.
 */
import { isWithin } from './isWithin';

it.each([
  ['2025-03-05 23:30:00', true],
  ['2025-03-06 00:10:00', false],
  ['2025-03-04', false],
  [undefined, true],
])('a range of one day includes %s: %s', (time, isHeld) => {
  const day = { startDate: '2025-03-05', endDate: '2025-03-05' };
  expect([isWithin(day, time), isWithin({ startDate: null, endDate: null }, time)]).toEqual([isHeld, true]);
});
