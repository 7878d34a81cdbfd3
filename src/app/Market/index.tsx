/*
 * Shows one page for each supported market, switched by the header tabs or the pager. Both write
 * the same `choose` state, so they can't drift apart. `useUpToDateMarket` fills the market store
 * for the selected market, and the sections of each page read from that store by market. Data thus
 * never passes through the pages as props, only the market's key does.
 */
import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { CustomHeader } from '@/components/CustomHeader';
import { HeaderTabs } from '@/components/HeaderTabs';
import { useOnFocus } from '@/components/hooks/useOnFocus';
import { useOnForeground } from '@/components/hooks/useOnForeground';
import { Pager } from '@/components/Pager';
import { topNQuerySeconds } from '@/config/systemConfig';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import { MARKETS, supportedMarkets } from '@/stores/market/boards';
import { loadMarket, refreshMarket, restoreMarket, useMarketStore } from '@/stores/market/marketStore';
import { QuotePause, useLiveQuotes } from '@/stores/market/useQuotes';
import { usePoll } from '@/stores/realtime/usePoll';
import type { MarketKey } from '@/utils/instrument';
import { Breadth } from './Breadth';
import { IndexCards } from './IndexCards';
import { Leaders } from './Leaders';

/** The tab "市场": indexes, breadth and the top of the boards for each market. */
export function MarketScreen() {
  const backgroundColor = useGlobalStore((state) => state.colors.secondBackground);
  const systemVariable = useAppStore((state) => state.systemConfig.systemVariable);
  const supported = supportedMarkets(systemVariable);
  // There is at least one market, even when the configuration supports none. Without this the
  // index below would become -1.
  const markets: MarketKey[] = supported.length > 0 ? supported : ['HS'];
  const [chosen, choose] = useState(0);
  // The number of markets can shrink when the configuration changes. With the second page chosen
  // and one market left, min(1, 0) gives 0. The choice itself is kept, so the second page is shown
  // again if its market returns.
  const index = Math.min(chosen, markets.length - 1);
  useUpToDateMarket(markets[index] ?? 'HS');
  return (
    <View style={[styles.page, { backgroundColor }]}>
      <CustomHeader
        isCustom
        leftComponent={
          <HeaderTabs titles={markets.map((key) => MARKETS[key].title)} activeIndex={index} onChange={choose} />
        }
        showSearch
        showNotice
        fromPage={{ name: 'Market' }}
      />
      <Pager
        pageCount={markets.length}
        index={index}
        onIndexChange={choose}
        renderPage={(page) => <MarketPage market={markets[page] ?? 'HS'} />}
      />
    </View>
  );
}

/** Keeps the selected market up to date: subscribes to its indexes and polls the rest. */
function useUpToDateMarket(market: MarketKey) {
  const systemVariable = useAppStore((state) => state.systemConfig.systemVariable);
  // The indexes are missing before the first load, and the empty list then gives no ids to
  // subscribe to. Once they are in the store, the hook renders again and passes their ids on.
  const indexes = useMarketStore((state) => state.indexes[market]) ?? [];
  useEffect(() => void restoreMarket(), []);
  useOnFocus(() => void useAppStore.getState().getSystemConfigHandle());
  useOnFocus(() => void loadMarket(market), market);
  // Loads quietly, unlike the load on focus above it, which passes no such option.
  useOnForeground(() => void loadMarket(market, { isQuiet: true }));
  useLiveQuotes(
    indexes.map(({ instrumentId }) => instrumentId),
    QuotePause.CARDS,
  );
  // The setting is in seconds and the poll takes milliseconds, so 5 becomes 5000. Each run
  // refreshes the selected market only.
  usePoll({ id: 'market', intervalMs: topNQuerySeconds(systemVariable) * 1000, run: () => refreshMarket(market) });
}

/**
 * Contains no loading of its own. The page of a market that isn't selected shows what the store
 * holds for it, since requests and subscriptions here follow the selected market.
 */
function MarketPage({ market }: { market: MarketKey }) {
  return (
    <ScrollView contentContainerStyle={styles.content}>
      <IndexCards market={market} />
      <Breadth market={market} />
      <Leaders market={market} />
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  content: { gap: 16, paddingHorizontal: 12, paddingTop: 6, paddingBottom: 20 },
});
