import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useState, useSyncExternalStore } from 'react';
import { getMarketListInstrumentByPageApi } from '@/services/http/api/market';
import { useChannelFallback } from '@/stores/realtime/useChannelFallback';
import type { Instrument, Quote } from '@/utils/instrument';
import { withoutZeroPrice } from '@/utils/instrumentPrice';
import { type InstrumentOrder, sortWatchlist } from '@/utils/instrumentSorting';
import { withQuotes } from './instrumentRows';
import { type PriceMove, quoteBoard, quoteClock } from './quoteBoard';

/** Minimum time in ms between two updates of the screen. */
export const QuotePause = { CARDS: 200, TABLE: 400 } as const;

/**
 * Keeps the quotes of these instruments live while the screen has the focus. They are polled while there is no
 * connection, and requested once when it opens, since the server then pushes only changes.
 */
export function useLiveQuotes(instrumentIds: readonly string[], pauseMs: number = QuotePause.TABLE): void {
  const wanted = [...new Set(instrumentIds)].sort().join(); // sorted: the same subscription in any order
  useFocusEffect(
    useCallback(() => {
      if (!wanted) return undefined;
      return quoteBoard.watch(wanted.split(','), pauseMs, () => void requestQuotes(wanted));
    }, [wanted, pauseMs]),
  );
  useChannelFallback('quotes', () => wanted && requestQuotes(wanted));
}

const listQuotes = withQuotes(getMarketListInstrumentByPageApi);

function requestQuotes(wanted: string) {
  const instrumentIds = wanted.split(',');
  return listQuotes(
    { page: 0, pageSize: instrumentIds.length, instrumentIds, options: { includeQuote: true } },
    { isQuiet: true },
  );
}

/**
 * Selects from an instrument's latest quote. Re-renders only when the selected value changes, so select single fields
 * or the whole quote, not a new object.
 */
export const useQuote = <Value>(instrumentId: string, select: (quote: Quote | undefined) => Value): Value =>
  useSyncExternalStore(
    (listener) => quoteBoard.subscribe(instrumentId, listener),
    () => select(quoteBoard.quoteOf(instrumentId)),
  );

/**
 * Whether the quote has arrived since the widget began to show this instrument. An earlier one may be of another day.
 */
export function useIsQuoteNew(instrumentId: string): boolean {
  const [shown, setShown] = useState(() => ({ instrumentId, since: quoteClock() }));
  const isShown = shown.instrumentId === instrumentId;
  if (!isShown) setShown({ instrumentId, since: quoteClock() });
  return useSyncExternalStore(
    (listener) => quoteBoard.subscribe(instrumentId, listener),
    () => isShown && quoteBoard.timeOf(instrumentId) >= shown.since,
  );
}

/** The direction of a price change within the last second, for the flash behind the price. */
export const usePriceMove = (instrumentId: string): PriceMove | undefined =>
  useSyncExternalStore(
    (listener) => quoteBoard.subscribe(instrumentId, listener),
    () => quoteBoard.moveOf(instrumentId),
  );

/** Sorts rows by their latest quotes; without an order they are returned unchanged. */
export function useSorted(rows: readonly Instrument[], order: InstrumentOrder | undefined): readonly Instrument[] {
  const sort = () => {
    if (!order) return '';
    const quoted = rows.map(({ instrumentId }) => ({
      instrumentId,
      quote: withoutZeroPrice(quoteBoard.quoteOf(instrumentId)),
    }));
    return sortWatchlist(quoted, order)
      .map(({ instrumentId }) => instrumentId)
      .join();
  };
  const ids = useSyncExternalStore(quoteBoard.subscribeToWrites, sort);
  if (!order) return rows;
  const byId = new Map(rows.map((row) => [row.instrumentId, row]));
  return ids.split(',').flatMap((id) => byId.get(id) ?? []);
}
