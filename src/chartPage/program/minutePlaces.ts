import type { ChartBar } from '@/config/charts';
import type { BusinessUnit } from '@/config/markets';
import { lineLength } from '@/utils/tradingMinutes';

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
