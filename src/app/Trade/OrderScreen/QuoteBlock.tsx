import { StockTitleNote } from '@/components/StockTitleNote';
import { WatchlistStar } from '@/components/WatchlistStar';
import { useQuote } from '@/stores/market/useQuotes';
import type { Instrument } from '@/utils/instrument';

/**
 * The instrument's quote with the watchlist star. A component of its own, so that a new price re-renders nothing else.
 */
export function QuoteBlock({ instrument }: { instrument: Instrument }) {
  const quote = useQuote(instrument.instrumentId, (latest) => latest);
  return (
    <StockTitleNote instrument={instrument} quote={quote} hasBorderBottom>
      <WatchlistStar instrumentId={instrument.instrumentId} />
    </StockTitleNote>
  );
}
