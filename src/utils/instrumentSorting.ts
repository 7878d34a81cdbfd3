import { TradingStatus } from './instrument';

/** The fields of an instrument's row that the sorting reads. */
export interface SortableInstrument {
  quote?: {
    tradingStatus?: number | null;
    latestPrice?: number | string | null;
    priceChangePercentage?: number | string | null;
  } | null;
}

export interface SortKey {
  type: 'price' | 'percent';
  order: SortOrder;
}

/** The sort order of a list of instruments, as its headings show it. */
export interface InstrumentOrder {
  type: 'price' | 'percent';
  order: 'asc' | 'desc';
}

/**
 * The next order after a press on a heading: ascending, then descending, then ascending again or, with `canEnd`, none.
 */
export function nextOrder(
  current: InstrumentOrder | undefined,
  type: InstrumentOrder['type'],
  canEnd: boolean,
): InstrumentOrder | undefined {
  if (current?.type !== type || (current.order === 'desc' && !canEnd)) return { type, order: 'asc' };
  return current.order === 'asc' ? { type, order: 'desc' } : undefined;
}

/** Anything but "asc" sorts descending. */
type SortOrder = 'asc' | 'desc' | '' | null | undefined;

export const isTradingHalted = ({ quote }: SortableInstrument) => quote?.tradingStatus === TradingStatus.HALTED;
export const isDelisted = ({ quote }: SortableInstrument) => quote?.tradingStatus === TradingStatus.DELISTED;
export const isHaltedOrDelisted = (row: SortableInstrument) => isTradingHalted(row) || isDelisted(row);

const FIELDS = { price: 'latestPrice', percent: 'priceChangePercentage' } as const;

const sortValue = ({ quote }: SortableInstrument, type: SortKey['type']) => Number(quote?.[FIELDS[type]]) || 0;

/** A new list ordered by the keys, the first counting most. Halted and delisted instruments stay behind all others. */
export function sortByMultiple<Row extends SortableInstrument>(
  rows: readonly Row[],
  keys: readonly SortKey[] | null | undefined,
): readonly Row[] {
  if (!keys?.length) return rows;
  const compare = (one: Row, other: Row) => {
    for (const { type, order } of keys) {
      const difference = sortValue(one, type) - sortValue(other, type);
      if (difference !== 0) return order === 'asc' ? difference : -difference;
    }
    return 0; // the sort is stable, so equal rows keep their order
  };
  const trading = rows.filter((row) => !isHaltedOrDelisted(row));
  return [...trading.sort(compare), ...rows.filter(isHaltedOrDelisted)];
}

export const sortByPrice = <Row extends SortableInstrument>(rows: readonly Row[], order: SortOrder) =>
  sortByMultiple(rows, [{ type: 'price', order }]);

export const sortByPercent = <Row extends SortableInstrument>(rows: readonly Row[], order: SortOrder) =>
  sortByMultiple(rows, [{ type: 'percent', order }]);

interface InstrumentSort {
  type?: SortKey['type'] | null;
  order?: SortOrder;
  /** Used in place of `type` and `order` when there are any. */
  keys?: readonly SortKey[] | null;
}

/**
 * Sorts by the order that the headings show; without one the rows are returned unchanged. For a paged list that the
 * server doesn't sort: `<PagedList list={{ ...list, rows: sortInstrumentData(list.rows, order) }}>`.
 */
export function sortInstrumentData<Row extends SortableInstrument>(
  rows: readonly Row[],
  { type, order, keys }: InstrumentSort,
): readonly Row[] {
  return sortByMultiple(rows, keys?.length ? keys : type && [{ type, order }]);
}

const isNumber = (value: unknown) => typeof value === 'number';

/**
 * Sorts a watchlist. Trading instruments with a quote come first, by price or change; the others follow in groups, in
 * their old order.
 */
export function sortWatchlist<Row extends SortableInstrument>(
  rows: readonly Row[],
  { type, order }: InstrumentOrder,
): readonly Row[] {
  const halted = rows.filter(isTradingHalted);
  const delisted = rows.filter(isDelisted);
  const trading = rows.filter((row) => !isHaltedOrDelisted(row));
  const isQuoted = ({ quote }: Row) => isNumber(quote?.latestPrice) || isNumber(quote?.priceChangePercentage);
  const quoted = trading.filter(isQuoted);
  const unquoted = trading.filter((row) => !isQuoted(row));
  if (type === 'price') return [...sortByPrice(quoted, order), ...halted, ...delisted, ...unquoted];
  const hasChange = ({ quote }: Row) => isNumber(quote?.priceChangePercentage);
  const changed = sortByPercent(quoted.filter(hasChange), order);
  return [...changed, ...quoted.filter((row) => !hasChange(row)), ...unquoted, ...halted, ...delisted];
}
