import type { ISeriesApi, SeriesDataItemTypeMap, SeriesType } from 'lightweight-charts';
import type { ChartBar } from '@/config/charts';

/** Puts the new end of the bars in place of the old one. */
export function continueBars(bars: ChartBar[], { from, bars: newer }: { from: number; bars: ChartBar[] }) {
  bars.length = from;
  for (const bar of newer) bars.push(bar);
}

/**
 * Hands the library the items from number `from` on. While the market moves these are the last ones, and the whole list
 * would cost more the longer it is.
 */
export function showItems<Type extends SeriesType>(
  series: ISeriesApi<Type>,
  { count, from, item }: { count: number; from: number; item: (index: number) => SeriesDataItemTypeMap[Type] },
) {
  if (from > 0) for (let index = from; index < count; index++) series.update(item(index));
  else series.setData(Array.from({ length: count }, (_, index) => item(index)));
}
