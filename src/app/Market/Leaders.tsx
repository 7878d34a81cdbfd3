/*
 * Shows the top of each board of a market in tabs, with a header to sort them and a way to the
 * full list. Rows and orders live in the market store, while the selected tab is local state, so
 * changing the tab merely reads another entry. Sorting goes through `sortBoards`, and its effect
 * comes back through the store. Until the shown rows match the chosen order, they stay on screen
 * but look outdated.
 */
import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useIsLasting } from '@/components/hooks/useIsLasting';
import { useOpenInstrument } from '@/components/hooks/useOpenInstrument';
import { InstrumentHeader } from '@/components/InstrumentTable/InstrumentHeader';
import { InstrumentRow } from '@/components/InstrumentTable/InstrumentRow';
import { Loading } from '@/components/Loading';
import { LoadingOverRows, outdatedRows } from '@/components/Loading/OverRows';
import { tellLoadFailure } from '@/components/requests/tellFailure';
import { TabCard } from '@/components/TabCard';
import { goToAllStocksScreen } from '@/navigation/goTo';
import { useGlobalStore } from '@/stores/global';
import { type BoardKey, MARKETS } from '@/stores/market/boards';
import { sortBoards, useMarketStore } from '@/stores/market/marketStore';
import type { MarketKey } from '@/utils/instrument';
import { type InstrumentOrder, nextOrder } from '@/utils/instrumentSorting';
import { Section } from './Section';

/** The first ten instruments of each board, sorted by the server. */
export function Leaders({ market }: { market: MarketKey }) {
  const navigation = useNavigation();
  const open = useOpenInstrument({ name: 'Market' });
  const { boards } = MARKETS[market];
  const [boardType, setBoardType] = useState<BoardKey>('all');
  const order = useMarketStore((state) => state.boardOrders[market]);
  // Undefined before this board is loaded, and an empty array when it is loaded without
  // instruments. `NoRows` depends on this difference.
  const rows = useMarketStore((state) => state.boards[market]?.[boardType]);
  const shownOrder = useMarketStore((state) => state.shownOrders[market]);
  // The two orders are compared as objects and not by content, so the store has to keep the very
  // same object in both places once the rows are sorted. With no shown order yet there are no rows
  // to mark as outdated.
  const isSorting = useIsLasting(shownOrder !== undefined && shownOrder !== order);
  // When `nextOrder` yields nothing, the present order is requested again. A result without data
  // leads to a message, whereas no result at all is passed over in silence.
  const sort = async (type: InstrumentOrder['type']) => {
    const result = await sortBoards(market, nextOrder(order, type, false) ?? order);
    if (result && !result.data) tellLoadFailure(result, '排序失败，请稍后重试');
  };
  // Goes along to the full list as its heading. It is undefined if no board has the selected key,
  // and that screen then uses its own default.
  const title = boards.find(({ key }) => key === boardType)?.title;
  return (
    <Section title="涨幅榜">
      <TabCard
        look="chips"
        animationEnabled={false}
        tabs={boards}
        activeKey={boardType}
        onChange={setBoardType}
        onShowAll={() => goToAllStocksScreen(navigation, { title, boardType, marketType: market })}
      >
        <InstrumentHeader order={order} onSort={(type) => void sort(type)} />
        <View style={isSorting && outdatedRows}>
          {rows?.map((row) => (
            <InstrumentRow key={row.instrumentId} instrument={row} onPress={open} />
          ))}
        </View>
        {isSorting && <LoadingOverRows />}
        {!rows?.length && <NoRows market={market} isLoaded={rows !== undefined} />}
      </TabCard>
    </Section>
  );
}

/** No button to retry: the next poll does that. */
function NoRows({ market, isLoaded }: { market: MarketKey; isLoaded: boolean }) {
  const colors = useGlobalStore((state) => state.colors);
  const hasFailed = useMarketStore((state) => state.boardFailures[market]);
  // There are three cases: not loaded and no failure shows the spinner, not loaded after a failure
  // shows the failure, and loaded shows that there is no data. A failure after a successful but
  // empty load therefore still reads as no data.
  if (!isLoaded && !hasFailed) return <Loading style={styles.noRows} />;
  return <Text style={[styles.noRows, { color: colors.textTertiary }]}>{isLoaded ? '暂无数据' : '加载失败'}</Text>;
}

const styles = StyleSheet.create({
  noRows: { paddingVertical: 30, fontSize: 14, textAlign: 'center' },
});
