import type { ISeriesApi, SeriesDataItemTypeMap, SeriesType } from 'lightweight-charts';
import type { ListTail } from '../messages';

interface Change<Element> {
  list: Element[];
  /** The end of the list, when nothing before it has changed. */
  newest?: Element[];
}

/** Puts the new end of a list in place of the old one. */
export function continueList<Element extends { time: number | string }>(
  list: Element[],
  { from, elements }: ListTail<Element>,
): Change<Element> {
  const replaced = list[from];
  const isNewest = from > 0 && from >= list.length - 1 && (!replaced || replaced.time === elements[0]?.time);
  list.length = from;
  for (const element of elements) list.push(element);
  return { list, newest: isNewest ? elements : undefined };
}

/** While the market moves the library gets the newest bars alone; the whole list would cost more the longer it is. */
export function showChange<Type extends SeriesType, Element>(
  series: ISeriesApi<Type>,
  { list, newest }: Change<Element>,
  toItem: (element: Element) => SeriesDataItemTypeMap[Type],
) {
  if (newest) for (const element of newest) series.update(toItem(element));
  else series.setData(list.map(toItem));
}
