import type { ChartBar } from '@/config/charts';

/** The mean close of `length` bars up to and with number `index`; undefined where there aren't as many. */
export function movingAverage(bars: ChartBar[], { index, length }: { index: number; length: number }) {
  if (index < length - 1 || index >= bars.length) return undefined;
  let sum = 0;
  for (let place = index - length + 1; place <= index; place++) sum += bars[place]?.close ?? 0;
  return sum / length;
}
