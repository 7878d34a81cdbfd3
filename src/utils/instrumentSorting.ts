import { TradingStatus } from './instrument';

/** As much of an instrument's row as the sorting reads. */
export interface SortableInstrument {
  quote?: {
    tradingStatus?: number | null;
    latestPrice?: number | string | null;
    priceChangePercentage?: number | string | null;
  } | null;
}

/** The order of a list of instruments as its headings show it. */
export interface InstrumentOrder {
  type: 'price' | 'percent';
  order: 'asc' | 'desc';
}

/**
 * The next order after a press on a heading: ascending first, then descending. After that it goes on, or with `canEnd`
 * gives none.
 */
export function nextOrder(
  current: InstrumentOrder | undefined,
  type: InstrumentOrder['type'],
  canEnd: boolean,
): InstrumentOrder | undefined {
  if (current?.type !== type || (current.order === 'desc' && !canEnd)) return { type, order: 'asc' };
  return current.order === 'asc' ? { type, order: 'desc' } : undefined;
}

const isTradingHalted = ({ quote }: SortableInstrument) => quote?.tradingStatus === TradingStatus.HALTED;
const isDelisted = ({ quote }: SortableInstrument) => quote?.tradingStatus === TradingStatus.DELISTED;

const FIELDS = { price: 'latestPrice', percent: 'priceChangePercentage' } as const;

const isNumber = (value: unknown) => typeof value === 'number';

/**
 * The order of a watchlist. Instruments that trade and have a quote come first, by their price or change; the others stay
 * as they were, in groups.
 */
export function sortWatchlist<Row extends SortableInstrument>(
  rows: readonly Row[],
  { type, order }: InstrumentOrder,
): readonly Row[] {
  const halted = rows.filter(isTradingHalted);
  const delisted = rows.filter(isDelisted);
  const trading = rows.filter((row) => !isTradingHalted(row) && !isDelisted(row));
  const isQuoted = ({ quote }: Row) => isNumber(quote?.latestPrice) || isNumber(quote?.priceChangePercentage);
  const quoted = trading.filter(isQuoted);
  const unquoted = trading.filter((row) => !isQuoted(row));
  const figureOf = ({ quote }: Row) => Number(quote?.[FIELDS[type]]) || 0;
  const direction = order === 'asc' ? 1 : -1;
  const sorted = (some: Row[]) => some.toSorted((one, other) => direction * (figureOf(one) - figureOf(other)));
  if (type === 'price') return [...sorted(quoted), ...halted, ...delisted, ...unquoted];
  const hasChange = ({ quote }: Row) => isNumber(quote?.priceChangePercentage);
  const unchanged = quoted.filter((row) => !hasChange(row));
  return [...sorted(quoted.filter(hasChange)), ...unchanged, ...unquoted, ...halted, ...delisted];
}
