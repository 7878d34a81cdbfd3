import { StockTitleNote } from '@/components/StockTitleNote';
import { WatchlistStar } from '@/components/WatchlistStar';
import { useQuote } from '@/stores/market/useQuotes';
import type { Instrument } from '@/utils/instrument';

/** The instrument's price, and the star of the watchlist. A new price renders this part alone. */
export function QuoteBlock({ instrument }: { instrument: Instrument }) {
  const quote = useQuote(instrument.instrumentId, (latest) => latest);
  return (
    <StockTitleNote instrument={instrument} quote={quote} hasBorderBottom>
      <WatchlistStar instrumentId={instrument.instrumentId} />
    </StockTitleNote>
  );
}
