/*
 * Checks to which trading day a moment belongs, whether the market is open then, and on which day
 * a quote with only a time of day was made. Moments are written in China time.
 */
import { fromChinaTime } from './chinaTime';
import { instantOfQuote, isMarketOpen, sessionDate } from './tradingHours';

const at = (text: string) => {
  const [date = '', time = ''] = text.split(' ');
  return fromChinaTime({ date, time });
};

// 2025-03-14 is a Friday
it.each([
  ['SH', '2025-03-14 09:29:59', '2025-03-14', false],
  ['SH', '2025-03-14 12:00:00', '2025-03-14', true],
  ['SH', '2025-03-14 15:00:00', '2025-03-14', false],
  ['HK', '2025-03-14 15:59:59', '2025-03-14', true],
  ['HK', '2025-03-15 10:00:00', '2025-03-15', false],
  ['US', '2025-03-14 21:30:00', '2025-03-14', true],
  ['US', '2025-03-15 03:00:00', '2025-03-14', true],
  ['US', '2025-03-17 03:00:00', '2025-03-16', false],
] as const)('%s at %s: session of %s, open: %s', (unit, moment, date, open) => {
  // A US trading day turns at noon in China: 03:00 on Saturday is still Friday's session, 03:00 on
  // Monday is Sunday's.
  expect(sessionDate(unit, at(moment))).toBe(date);
  expect(isMarketOpen(unit, at(moment))).toBe(open);
});

// In the second row, today's 23:59:58 lies almost a day ahead, which rounds to one day and is
// subtracted.
it.each([
  ['10:00:05', '2025-03-14 10:00:07', '2025-03-14 10:00:05'],
  ['23:59:58', '2025-03-15 00:00:01', '2025-03-14 23:59:58'],
  ['00:00:01', '2025-03-14 23:59:59', '2025-03-15 00:00:01'], // the phone's clock is behind
])('a quote of %s, read at %s, is from %s', (quoteTimestamp, now, made) => {
  expect(instantOfQuote(quoteTimestamp, at(now))).toBe(at(made));
});
