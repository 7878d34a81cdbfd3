/*
 * Turns a tap on an instrument into navigation, adding what the stores know at that moment.
 */
import { useNavigation } from '@react-navigation/native';
import { navigateForInstrumentSelection } from '@/navigation/instrumentNavigation';
import type { PageToReturnTo } from '@/navigation/routes';
import { useAppStore } from '@/stores/app';
import { quoteBoard } from '@/stores/market/quoteBoard';
import { useWatchlistStore } from '@/stores/market/watchlist';
import type { Instrument } from '@/utils/instrument';

/** Opens a tapped instrument with its latest quote. The stock page returns to `fromPage`. */
export function useOpenInstrument(fromPage: PageToReturnTo): (instrument: Instrument) => void {
  const navigation = useNavigation();
  return (instrument) => {
    const { instrumentId } = instrument;
    // The stores are read at the tap, not subscribed to, so their changes don't render the list
    // again. The board's quote wins, and the instrument's own is used only if the board has none.
    navigateForInstrumentSelection({
      navigation,
      item: { ...instrument, quote: quoteBoard.quoteOf(instrumentId) ?? instrument.quote },
      fromPage,
      systemConfig: useAppStore.getState().systemConfig,
      addOptionalFlag: useWatchlistStore.getState().listedIds.has(instrumentId) ? 'yes' : 'no',
    });
  };
}
