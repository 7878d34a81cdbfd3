/*
 * Puts the page of one instrument together from the `record` in the route. `useInstrumentDetail`
 * turns the record into `instrument`, whose id then drives the live quotes and the chart visit.
 * `StockChart` gets no props, because `useChartVisit` opens the instrument in the chart store.
 * Prices are read in small components outside the screen function, so the screen itself doesn't
 * subscribe to them. Without an instrument, just the header is shown.
 */
import { useNavigation } from '@react-navigation/native';
import { useEffect, useRef } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { CustomHeader } from '@/components/CustomHeader';
import { FiveLevelQuotes } from '@/components/FiveLevelQuotes';
import { HeaderTitle } from '@/components/HeaderTitle';
import { Icon } from '@/components/Icon';
import { StockTitleNote } from '@/components/StockTitleNote';
import { WatchlistStar } from '@/components/WatchlistStar';
import { InstrumentType } from '@/config/instrumentTypes';
import { listSupportedMarkets } from '@/config/systemConfig';
import { goToBuyOrSellScreen, goToStockFullScreen } from '@/navigation/goTo';
import { returnTo } from '@/navigation/returnTo';
import type { Routes } from '@/navigation/routes';
import { useRoute } from '@/navigation/useRoute';
import { useAppStore } from '@/stores/app';
import { shownHfqFactor, useChartStore } from '@/stores/chart';
import { useGlobalStore } from '@/stores/global';
import { quoteBoard } from '@/stores/market/quoteBoard';
import { useInstrumentDetail } from '@/stores/market/useInstrumentDetail';
import { QuotePause, useLiveQuotes, useQuote } from '@/stores/market/useQuotes';
import { type Instrument, splitInstrumentId } from '@/utils/instrument';
import { BottomActions } from './BottomActions';
import { StockChart } from './StockChart';
import { useChartVisit } from './useChartVisit';

// Exported here so that both pages are in one chunk: in the web build, code shared by two chunks would move into the
// main bundle.
export { ChartFullScreen } from './ChartFullScreen';

/** The page of an instrument: price, chart, order book and trade buttons. */
export function StockScreen() {
  const navigation = useNavigation();
  const { record, fromPage } = useRoute<'StockScreen'>().params;
  const colors = useGlobalStore((state) => state.colors);
  const variables = useAppStore((state) => state.systemConfig.systemVariable);
  const { instrument } = useInstrumentDetail(record);
  // The hooks below run in each render, even without an instrument, so its fields get defaults
  // here.
  const { instrumentId = '', securityExchange = '', instrumentType } = instrument ?? {};
  const isIndex = instrumentType === InstrumentType.INDEX;
  useLiveQuotes(instrumentId ? [instrumentId] : [], QuotePause.CARDS);
  useChartVisit({ instrumentId, securityExchange, isIndex });

  const body = useRef<ScrollView>(null);
  // Another record can arrive while the screen stays mounted. The page then jumps to its top,
  // instead of keeping the scroll position of the previous instrument.
  useEffect(() => {
    if (record) body.current?.scrollTo({ y: 0, animated: false });
  }, [record]);

  // The price block and the order book need a market that the system config supports. For other
  // markets the chart stands alone.
  const hasQuotes = listSupportedMarkets(variables).includes(splitInstrumentId(instrumentId).market);
  const showOptionModule = variables.SHOW_OPTION_MODULE;
  const showSwapModule = variables.SHOW_TRS_MODULE || variables.SHOW_SWAP_MODULE;
  // The quote is read from the board at the moment of the press. So the order page gets the latest
  // one held there, and the screen needs no subscription that would re-render it with new prices.
  const trade = (order: Pick<Routes['BuyOrSellScreen'], 'moduleType' | 'tradeType'>) =>
    goToBuyOrSellScreen(navigation, { record: instrument, quote: quoteBoard.quoteOf(instrumentId), ...order });

  return (
    <View style={[styles.page, { backgroundColor: colors.secondBackground }]}>
      <CustomHeader
        isBack
        onGoBack={fromPage && (() => returnTo(navigation, fromPage))}
        leftComponent={<Title instrument={instrument} />}
        rightComponent={
          instrument && (
            <Pressable
              role="button"
              aria-label="全屏图表"
              hitSlop={12}
              onPress={() => goToStockFullScreen(navigation, { record: instrument })}
            >
              <Icon name="expand" size={20} color={colors.textSecondary} />
            </Pressable>
          )
        }
      />
      {instrument && (
        <ScrollView ref={body}>
          {hasQuotes && <PriceBlock instrument={instrument} />}
          <StockChart />
          {hasQuotes && !isIndex && <OrderBook instrumentId={instrumentId} />}
        </ScrollView>
      )}
      {instrument && !isIndex && (showOptionModule || showSwapModule) && (
        <BottomActions
          showOptionModule={showOptionModule}
          showSwapModule={showSwapModule}
          onOptionPress={() => trade({ moduleType: 'OPTION' })}
          onBuyPress={() => trade({ moduleType: 'SWAP', tradeType: 'Buy' })}
          onSellPress={() => trade({ moduleType: 'SWAP', tradeType: 'Sell' })}
        />
      )}
    </View>
  );
}

// Separate components, so that a new price re-renders only these.

function Title({ instrument }: { instrument?: Instrument }) {
  // Selects the trading status alone, as the title needs nothing else of the quote. The header is
  // drawn before there is an instrument, so the title has to cope without one.
  const tradingStatus = useQuote(instrument?.instrumentId ?? '', (quote) => quote?.tradingStatus);
  return <HeaderTitle instrument={instrument} tradingStatus={tradingStatus} />;
}

/**
 * Joins three values that change independently: the quote, the fields of the candle under the
 * crosshair, and the adjustment factor. The candle's fields come from the chart by way of the
 * store, and their list is empty when the crosshair is gone or a line tab is shown.
 */
function PriceBlock({ instrument }: { instrument: Instrument }) {
  const quote = useQuote(instrument.instrumentId, (latest) => latest);
  const candle = useChartStore((state) => state.selectCandleFieldList);
  // The price sent to the chart page is multiplied by the result of the same function, so both
  // places work with one factor.
  const hfqFactor = useChartStore(shownHfqFactor);
  return (
    <StockTitleNote instrument={instrument} quote={quote} candle={candle} hfqFactor={hfqFactor}>
      <WatchlistStar instrumentId={instrument.instrumentId} />
    </StockTitleNote>
  );
}

/**
 * Mounted only for instruments with quotes that aren't an index. It takes the whole quote, so new
 * prices re-render the order book but not the chart beside it.
 */
function OrderBook({ instrumentId }: { instrumentId: string }) {
  const quote = useQuote(instrumentId, (latest) => latest);
  return <FiveLevelQuotes quote={quote} />;
}

const styles = StyleSheet.create({ page: { flex: 1 } });
