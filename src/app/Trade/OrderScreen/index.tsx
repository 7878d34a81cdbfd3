/*
 * Resolves the instrument from the route params and chooses what to show for it: an option
 * enquiry, a bare quote or the swap order form. The page subscribes to live quotes for the
 * instrument and first puts the quote it was opened with on the shared quote board, from which the
 * title and the quote block read. Trading another instrument from the form replaces the params of
 * this same route, and the new params then run through the same path.
 */
import { CommonActions, useNavigation } from '@react-navigation/native';
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { CustomHeader } from '@/components/CustomHeader';
import { HeaderTitle } from '@/components/HeaderTitle';
import { InstrumentType } from '@/config/instrumentTypes';
import { listSupportedMarkets } from '@/config/systemConfig';
import { useRoute } from '@/navigation/useRoute';
import type { OrderSide } from '@/services/http/api/orders';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import { LONG_AGO, quoteBoard } from '@/stores/market/quoteBoard';
import { useInstrumentDetail } from '@/stores/market/useInstrumentDetail';
import { QuotePause, useLiveQuotes, useQuote } from '@/stores/market/useQuotes';
import { type Instrument, splitInstrumentId } from '@/utils/instrument';
import { OptionEnquiry } from './OptionEnquiry';
import { QuoteBlock } from './QuoteBlock';
import { SwapOrder } from './SwapOrder';

/** The order page of one instrument: a swap order, or an enquiry about options. */
export function TradeScreen() {
  const { params } = useRoute<'BuyOrSellScreen'>();
  const { record, quote, moduleType } = params;
  const colors = useGlobalStore((state) => state.colors);
  const navigation = useNavigation();
  const { instrument, state, reload } = useInstrumentDetail(record);
  const { instrumentId = '' } = instrument ?? {};
  // Nothing is subscribed until the instrument has an id.
  useLiveQuotes(instrumentId ? [instrumentId] : [], QuotePause.CARDS);
  useEffect(() => {
    // The quote from the previous page is shown until there is a newer one.
    if (record) quoteBoard.putLoaded([{ ...record, quote: quote ?? record.quote }], LONG_AGO);
  }, [record, quote]);
  const hasQuotes = useHasQuotes(instrument);

  // Replaces all params instead of merging them. A merge would keep the former `quote`, and the
  // effect above would then store it under the new record. For the same instrument the present
  // record is kept, and the new params object still makes the form take over the side.
  const showInstead = (other: Instrument, tradeType: OrderSide) =>
    navigation.dispatch(
      CommonActions.replaceParams({
        record: other.instrumentId === instrumentId ? record : other,
        tradeType,
      }),
    );

  // The module is checked first, so an option enquiry is shown whatever the instrument's type. An
  // index has no order form, and shows nothing below the header if its quotes are hidden.
  const body = (known: Instrument) => {
    const detail = { instrument: known, instrumentState: state, reloadInstrument: reload };
    if (moduleType === 'OPTION') return <OptionEnquiry {...detail} />;
    if (known.instrumentType === InstrumentType.INDEX) return hasQuotes && <QuoteBlock instrument={known} />;
    return <SwapOrder {...detail} hasQuotes={hasQuotes} opening={params} onTrade={showInstead} />;
  };

  return (
    <View style={[styles.page, { backgroundColor: colors.secondBackground }]}>
      <CustomHeader isBack leftComponent={<Title instrument={instrument} />} />
      {instrument && body(instrument)}
    </View>
  );
}

function Title({ instrument }: { instrument?: Instrument }) {
  // Selects only the status, in a component of its own, so that the page itself needn't follow the
  // quote.
  const tradingStatus = useQuote(instrument?.instrumentId ?? '', (latest) => latest?.tradingStatus);
  return <HeaderTitle instrument={instrument} tradingStatus={tradingStatus} />;
}

/** Whether the system configuration allows quotes for this instrument. */
function useHasQuotes({ instrumentId = '', instrumentType = '', exchange }: Partial<Instrument> = {}): boolean {
  const variables = useAppStore((state) => state.systemConfig.systemVariable);
  const { market } = splitInstrumentId(instrumentId);
  const { hiddenQuoteByInstrumentTypes = [], hiddenQuoteByExchanges = [] } = variables.HIDDEN_STOCK_CHART_MODULE ?? {};
  // Either list is enough to hide quotes. An instrument with a missing or empty exchange is looked
  // up by the market in its id.
  const isHidden =
    hiddenQuoteByInstrumentTypes.includes(instrumentType) || hiddenQuoteByExchanges.includes(exchange || market);
  return listSupportedMarkets(variables).includes(market) && !isHidden;
}

const styles = StyleSheet.create({ page: { flex: 1 } });
