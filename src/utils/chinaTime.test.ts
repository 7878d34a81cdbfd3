/*
 * Checks the China clock in both directions, and how times in the server's many forms are shown.
 * The clock is faked for `chinaNow`, and real timers return after each test.
 */
import { chinaNow, fromChinaTime, recordTime } from './chinaTime';

afterEach(() => jest.useRealTimers());

it.each([
  ['2025-03-09T01:30:00Z', '2025-03-09', '09:30:00'],
  ['2025-03-09T07:30:00Z', '2025-03-09', '15:30:00'], // the night in which New York's clocks go forward
  ['2025-12-31T16:00:00Z', '2026-01-01', '00:00:00'],
])('at %s it is %s %s in China', (instant, date, time) => {
  jest.useFakeTimers({ now: Date.parse(instant) });
  expect(chinaNow()).toEqual({ date, time });
  expect(fromChinaTime({ date, time })).toBe(Date.parse(instant));
});

// A text of at most ten characters shows only its date. "12345678" fits the compact form but has
// month 56, and 9e15 lies beyond the last instant that a `Date` can hold.
it.each([
  ['2025-03-05 00:10:00', '2025-03-05 00:10:00'],
  ['2025-03-05T23:30:00', '2025-03-05 23:30:00'],
  ['2025-03-05T16:30:00.000Z', '2025-03-06 00:30:00'],
  ['2026-12-26T02:27:50.102+0000', '2026-12-26 10:27:50'],
  ['2025-03-05', '2025-03-05'],
  [Date.parse('2025-03-05T16:30:00Z'), '2025-03-06 00:30:00'],
  ['2026/12/28 14:58:20', '2026-12-28 14:58:20'],
  ['2026/12/28', '2026-12-28'],
  ['20270117', '2027-01-17'],
  ['12345678', '--'],
  [String(Date.parse('2025-03-05T16:30:00Z')), '2025-03-06 00:30:00'],
  ['审核中', '--'],
  [null, '--'],
  [9e15, '--'],
  [[2025, 3, 5], '--'],
])('shows the time %s of a record as %s', (sent, time) => {
  expect(recordTime(sent)).toBe(time);
});
