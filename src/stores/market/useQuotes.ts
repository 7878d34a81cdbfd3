import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useState, useSyncExternalStore } from 'react';
import { getMarketListInstrumentByPageApi } from '@/services/http/api/market';
import { useChannelFallback } from '@/stores/realtime/useChannelFallback';
import type { Instrument, Quote } from '@/utils/instrument';
import { type InstrumentOrder, sortWatchlist } from '@/utils/instrumentSorting';
import { withQuotes } from './instrumentRows';
import { type PriceMove, quoteBoard, quoteClock } from './quoteBoard';

/** Pauses between two updates of the screen. */
export const QuotePause = { CARDS: 200, TABLE: 400 } as const;

/**
 * Keeps the quotes of these instruments live while the screen is in front, and costs nothing otherwise. They are requested
 * as long as there is no live channel, and once when it opens: what is pushed then may be the next change only.
 */
export function useLiveQuotes(instrumentIds: readonly string[], pauseMs: number = QuotePause.TABLE): void {
  const wanted = [...new Set(instrumentIds)].sort().join(); // another order is the same wish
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
 * What a cell shows of an instrument's latest quote. It renders again only when the selected value is another one, so
 * select single fields or the whole quote, but no new object.
 */
export const useQuote = <Value>(instrumentId: string, select: (quote: Quote | undefined) => Value): Value =>
  useSyncExternalStore(
    (listener) => quoteBoard.subscribe(instrumentId, listener),
    () => select(quoteBoard.quoteOf(instrumentId)),
  );

/** Whether the quote has come since the widget shows this instrument. An earlier one may be of another day. */
export function useIsQuoteNew(instrumentId: string): boolean {
  const [shown, setShown] = useState(() => ({ instrumentId, since: quoteClock() }));
  const isShown = shown.instrumentId === instrumentId;
  if (!isShown) setShown({ instrumentId, since: quoteClock() });
  return useSyncExternalStore(
    (listener) => quoteBoard.subscribe(instrumentId, listener),
    () => isShown && quoteBoard.timeOf(instrumentId) >= shown.since,
  );
}

/** Which way the price has moved within the last second, for the flash behind it. */
export const usePriceMove = (instrumentId: string): PriceMove | undefined =>
  useSyncExternalStore(
    (listener) => quoteBoard.subscribe(instrumentId, listener),
    () => quoteBoard.moveOf(instrumentId),
  );

/** Rows in an order that follows their latest quotes; without an order they stay as they are. */
export function useSorted(rows: readonly Instrument[], order: InstrumentOrder | undefined): readonly Instrument[] {
  const sort = () => {
    if (!order) return '';
    const quoted = rows.map(({ instrumentId }) => ({ instrumentId, quote: quoteBoard.quoteOf(instrumentId) }));
    return sortWatchlist(quoted, order)
      .map(({ instrumentId }) => instrumentId)
      .join();
  };
  const ids = useSyncExternalStore(quoteBoard.subscribeToWrites, sort);
  if (!order) return rows;
  const byId = new Map(rows.map((row) => [row.instrumentId, row]));
  return ids.split(',').flatMap((id) => byId.get(id) ?? []);
}
