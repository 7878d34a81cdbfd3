import type { ChartBar } from '@/config/charts';
import type { BusinessUnit } from '@/config/markets';
import { lineLength } from '@/utils/tradingMinutes';

interface PlacedBar {
  bar: ChartBar;
  /** The last bar of a day that another day follows: the line is interrupted overnight. */
  endsDay: boolean;
}

/**
 * Maps the bars to their places on a plot with the same width for each day. The place follows from the bar's minute, so
 * minutes without trades leave a gap.
 */
export function placeMinutes(
  bars: ChartBar[],
  { minutes, dayLengths, unit }: { minutes: number[]; dayLengths: number[]; unit: BusinessUnit },
) {
  const width = lineLength(unit, minutes);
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
