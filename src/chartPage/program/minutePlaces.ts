import type { ChartBar } from '@/config/charts';
import { type BusinessUnit, TRADING_MINUTES_COUNT_MAP } from '@/config/markets';
import { timeToTradingMinutes } from '@/utils/tradingMinutes';

/** A bar behind the close belongs to it. The US have no fixed close: in winter they trade an hour later. */
export const minuteOf = (unit: BusinessUnit, { openTime }: ChartBar) =>
  Math.min(timeToTradingMinutes(unit, openTime), unit === 'US' ? Infinity : TRADING_MINUTES_COUNT_MAP[unit] - 1);

interface PlacedBar {
  bar: ChartBar;
  /** The last of a day that another one follows: no line leads through the night. */
  endsDay: boolean;
}

/**
 * The bars by their place on a plot that the days share equally. A bar stands where its minute does, also when a share
 * was halted or nobody traded before.
 */
export function placeMinutes(
  bars: ChartBar[],
  { minutes, dayLengths, unit }: { minutes: number[]; dayLengths: number[]; unit: BusinessUnit },
) {
  const width = Math.max(TRADING_MINUTES_COUNT_MAP[unit], ...minutes.map((minute) => minute + 1));
  const byPlace = new Map<number, PlacedBar>();
  let index = 0;
  dayLengths.forEach((length, day) => {
    for (const end = index + length; index < end; index++) {
      const bar = bars[index];
      const endsDay = index === end - 1 && end < bars.length;
      if (bar) byPlace.set(day * width + (minutes[index] ?? 0), { bar, endsDay });
    }
  });
  return { byPlace, places: dayLengths.length * width };
}
