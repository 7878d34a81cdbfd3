import type { ISeriesApi, SeriesDataItemTypeMap, SeriesType } from 'lightweight-charts';
import type { ChartBar } from '@/config/charts';

/** Replaces the bars from index `from` on. */
export function continueBars(bars: ChartBar[], { from, bars: newer }: { from: number; bars: ChartBar[] }) {
  bars.length = from;
  for (const bar of newer) bars.push(bar);
}

/**
 * Updates the series from index `from` on. Live prices change only the last bars, and setting the whole list would be
 * slow for a long one.
 */
export function showItems<Type extends SeriesType>(
  series: ISeriesApi<Type>,
  { count, from, item }: { count: number; from: number; item: (index: number) => SeriesDataItemTypeMap[Type] },
) {
  if (from > 0) for (let index = from; index < count; index++) series.update(item(index));
  else series.setData(Array.from({ length: count }, (_, index) => item(index)));
}
