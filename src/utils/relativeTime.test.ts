/*
 * Checks the wording on both sides of each border between units. The clock is frozen, so the test
 * and the function measure from the same moment.
 */
import { formatRelativeTime } from './relativeTime';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

// This is 20:00 in China, so 18:00 without a zone reads as two hours ago.
beforeEach(() => jest.useFakeTimers({ now: new Date('2024-05-31T12:00:00Z') }));

it.each([
  [MINUTE - 1, '刚刚'],
  [MINUTE, '1分钟前'],
  [HOUR - 1, '59分钟前'],
  [HOUR, '1小时前'],
  [DAY - 1, '23小时前'],
  [DAY, '昨天'],
  [2 * DAY - 1, '昨天'],
  [2 * DAY, '2天前'],
  [7 * DAY - 1, '6天前'],
  [7 * DAY, '1周前'],
  [14 * DAY, '2周前'],
  [30 * DAY - 1, '4周前'],
  [30 * DAY, '2024年5月1日'],
  [30 * DAY + 19 * HOUR, '2024年5月1日'], // past midnight in China, but not yet in UTC
  [-HOUR, '刚刚'], // the phone's clock is behind
])('%d ms ago reads "%s"', (age, text) => {
  expect(formatRelativeTime(new Date(Date.now() - age).toISOString())).toBe(text);
});

it('reads a time without a zone as China time, and shows nothing for an invalid time', () => {
  expect(formatRelativeTime(' 2024-05-31 18:00:00 ')).toBe('2小时前');
  // `map` also passes the index as `now`; invalid times return before it is used.
  expect(['', '  ', 'soon', null, undefined].map(formatRelativeTime)).toEqual(['', '', '', '', '']);
});
