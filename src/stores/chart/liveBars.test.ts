/*
 * Checks the functions behind the chart's live bars with hand-made bars and fixed China times.
 * Minutes are mapped to the ends and starts of their periods and then merged; a quote with the
 * day's totals becomes the running minute; newer bars take the place of old ones at the end of a
 * list. Some cases compare by identity, because these functions return the very list they were
 * given when nothing changes.
 */
import type { ChartBar } from '@/config/charts';
import { fromChinaTime, toChinaTime } from '@/utils/chinaTime';
import { computeNextMinuteKLine, replaceLastBars } from './liveBars';
import { foldMinutes, getMinutePeriodEndTime, getMinutePeriodStartTime } from './minutePeriods';

const DATE = '2025-03-14';
const at = (time: string, date = DATE) => fromChinaTime({ date, time: `${time}:00` });
const clock = (instant?: number) => instant && toChinaTime(instant).time.slice(0, 5);
const bar = (openTime: number, close = 10, extra: Partial<ChartBar> = {}): ChartBar => ({
  openTime,
  open: close,
  high: close,
  low: close,
  close,
  volume: 1,
  value: 100,
  ...extra,
});

// The trading minute is rounded up to a full period: 11:26 in Shanghai is minute 116, so its
// period ends at 120, given as 13:00 and not as 11:30. Hong Kong's last hour is cut short: 15:31
// is minute 301, but its period ends with the day at 330, not at 360.
it.each([
  [
    'SH',
    5,
    ['09:30', '09:31', '09:35', '11:26', '11:30', '13:01', '14:56', '15:00', '15:30'],
    '09:30 09:35 09:35 13:00 13:00 13:05 15:00 15:00 15:00',
  ],
  ['SH', 60, ['09:31', '10:31', '11:30', '13:01', '15:00'], '10:30 13:00 13:00 14:00 15:00'],
  ['HK', 5, ['11:31', '11:56', '12:00', '13:01', '15:01', '16:00'], '11:35 13:00 13:00 13:05 15:05 16:00'],
  ['HK', 60, ['11:31', '12:00', '13:01', '13:31', '15:31', '16:08'], '13:30 13:30 13:30 14:30 16:00 16:00'],
  ['US', 30, ['21:30', '23:59', '00:01', '03:59'], '21:30 00:00 00:30 04:00'],
] as const)('%s periods of %i minutes', (unit, length, times, stamps) => {
  expect(times.map((time) => clock(getMinutePeriodEndTime(unit, at(time), length))).join(' ')).toBe(stamps);
});

// A period can span the lunch break: 13:01 in Hong Kong is minute 151, in the period from 121 to
// 180, which starts at 11:31.
it.each([
  ['SH', 5, ['09:30', '09:31', '09:35', '11:30', '13:01'], '09:30 09:31 09:31 11:26 13:01'],
  ['HK', 60, ['13:01', '14:31', '16:08'], '11:31 14:31 15:31'],
] as const)('%s periods of %i minutes start with their first bar', (unit, length, times, starts) => {
  expect(times.map((time) => clock(getMinutePeriodStartTime(unit, at(time), length))).join(' ')).toBe(starts);
});

it('merges minutes into periods, the opening minute on its own', () => {
  const minutes = [bar(at('09:30'), 10), bar(at('09:31'), 12), bar(at('09:32'), 9, { high: 13 }), bar(at('09:36'), 11)];
  expect(foldMinutes('SH', minutes, 5)).toEqual([
    bar(at('09:30'), 10),
    { openTime: at('09:35'), open: 12, high: 13, low: 9, close: 9, volume: 2, value: 200 },
    bar(at('09:40'), 11),
  ]);
});

describe('the running minute', () => {
  const line = [bar(at('10:00'), 10, { avgPrice: 9.5 })];
  const quote = { latestPrice: 11, tradeVolume: 700, tradedQuantities: 500 };
  const running = {
    openTime: at('10:01'),
    open: 10,
    high: 11,
    low: 10,
    close: 11,
    avgPrice: 9.5,
    volume: 4, // the day's hundreds without those of the minutes before
    value: 600,
  };

  // The second quote has the same stamp, so the bar is built anew from the minutes before it: the
  // high of 11 is gone, and 50 less the 100 already counted is held at 0.
  it('is updated by the last quote, and replaced by the next', () => {
    const first = computeNextMinuteKLine('SH', line, quote, at('10:01'));
    expect(first).toEqual([...line, running]);
    const lower = { ...quote, latestPrice: 9, tradeVolume: 50 };
    expect(computeNextMinuteKLine('SH', first, lower, at('10:01'))).toEqual([
      ...line,
      { ...running, high: 10, low: 9, close: 9, value: 0 },
    ]);
  });

  it.each([
    ['SH', '11:29', true],
    ['SH', '11:30', false],
    ['SH', '13:00', false],
    ['SH', '13:01', true],
    ['SH', '15:00', false],
    ['HK', '11:59', true],
    ['HK', '12:30', false],
    ['HK', '15:30', true],
    ['HK', '16:00', false],
    ['US', '04:00', true],
  ] as const)('%s %s: %s', (unit, time, isBuilt) => {
    const held = [bar(at('09:30'))];
    const result = computeNextMinuteKLine(unit, held, quote, at(time));
    // Getting the same list back, not just an equal one, tells the caller that no minute was
    // built.
    expect(result === held).toBe(!isBuilt);
  });

  // The 391 bars run from 21:30 to 04:00, both included. US sessions have no upper limit, so at
  // 04:01 only this count stops another bar.
  it('adds nothing to a complete day', () => {
    const night = Array.from({ length: 391 }, (_, minute) => bar(at('21:30') + minute * 60_000));
    expect(computeNextMinuteKLine('US', night, quote, at('04:01', '2025-03-15'))).toBe(night);
  });
});

// Periods are tens here: 29 replaces 25 but takes over its time, 31 is appended with its own, and
// 18 is dropped because the list has already reached period 2.
it('replaces the bars of the same periods, and never puts one before a later one', () => {
  const period = ({ openTime }: ChartBar) => Math.floor(openTime / 10);
  const held = [bar(5, 1), bar(15, 2), bar(25, 3)];
  expect(replaceLastBars(held, [bar(29, 4)], period)).toEqual([bar(5, 1), bar(15, 2), bar(25, 4)]);
  expect(replaceLastBars(held, [bar(29, 4), bar(31, 5)], period)).toEqual([
    bar(5, 1),
    bar(15, 2),
    bar(25, 4),
    bar(31, 5),
  ]);
  expect(replaceLastBars(held, [bar(18, 4)], period)).toBe(held);
});
