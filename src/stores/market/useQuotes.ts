import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useSyncExternalStore } from 'react';
import type { Quote } from '@/utils/instrument';
import { type PriceMove, quoteBoard } from './quoteBoard';

/** Pauses between two updates of the screen. */
export const QuotePause = { CARDS: 200, TABLE: 400 } as const;

/** Keeps the quotes of these instruments live while the screen is in front, and costs nothing otherwise. */
export function useLiveQuotes(instrumentIds: readonly string[], pauseMs: number = QuotePause.TABLE): void {
  const wanted = [...new Set(instrumentIds)].sort().join(); // another order is the same wish
  useFocusEffect(
    useCallback(() => (wanted ? quoteBoard.watch(wanted.split(','), pauseMs) : undefined), [wanted, pauseMs]),
  );
}

/**
 * What a cell shows of an instrument's latest quote. It renders again only when the selected value is another one, so
 * select the text or the colour itself, or the whole quote, but no new object.
 */
export const useQuote = <Value>(instrumentId: string, select: (quote: Quote | undefined) => Value): Value =>
  useSyncExternalStore(
    (listener) => quoteBoard.subscribe(instrumentId, listener),
    () => select(quoteBoard.quoteOf(instrumentId)),
  );

/** Which way the price has moved within the last second, for the flash behind it. */
export const usePriceMove = (instrumentId: string): PriceMove | undefined =>
  useSyncExternalStore(
    (listener) => quoteBoard.subscribe(instrumentId, listener),
    () => quoteBoard.moveOf(instrumentId),
  );
