/*
 * Shows the watchlist as swipeable pages, one for everything and one for each supported market.
 * The rows live in the watchlist store; this screen holds only the chosen page and the sort order,
 * which all pages share. Focus resets the order and reloads both configuration and list, and the
 * configuration in turn decides which market tabs exist. Header tabs and pager change the same
 * index, so either can move the other.
 */
import { useNavigation } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { FlatList, StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/Button';
import { CustomHeader } from '@/components/CustomHeader';
import { HeaderTabs } from '@/components/HeaderTabs';
import { useOnFocus } from '@/components/hooks/useOnFocus';
import { useOnForeground } from '@/components/hooks/useOnForeground';
import { useOpenInstrument } from '@/components/hooks/useOpenInstrument';
import { Icon } from '@/components/Icon';
import { InstrumentHeader } from '@/components/InstrumentTable/InstrumentHeader';
import { InstrumentRow } from '@/components/InstrumentTable/InstrumentRow';
import { rowLayout } from '@/components/InstrumentTable/rowLayout';
import { LoadFailed } from '@/components/LoadFailed';
import { Loading } from '@/components/Loading';
import { Pager } from '@/components/Pager';
import { goToStockSearchScreen } from '@/navigation/goTo';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import { MARKETS, supportedMarkets } from '@/stores/market/boards';
import { useLiveQuotes, useSorted } from '@/stores/market/useQuotes';
import { loadWatchlist, restoreWatchlist, useWatchlistStore } from '@/stores/market/watchlist';
import { businessUnitOf, type Instrument, type MarketKey } from '@/utils/instrument';
import { type InstrumentOrder, nextOrder } from '@/utils/instrumentSorting';

/** The tab "自选": the user's watchlist with live prices. */
export function ListInstrument() {
  const backgroundColor = useGlobalStore((state) => state.colors.secondBackground);
  const systemVariable = useAppStore((state) => state.systemConfig.systemVariable);
  // `rows` is undefined until a list is there. The fallback stays outside the selector, since a
  // new array from inside it would look like a change of the store each time.
  const rows = useWatchlistStore((state) => state.rows) ?? [];
  // Undefined stands for the user's own order.
  const [order, setOrder] = useState<InstrumentOrder>();
  const [chosen, choose] = useState(0);
  useLoadedWatchlist(() => setOrder(undefined));
  // Follows the quotes of the whole list, not of the visible page, so switching pages needs no new
  // set of instruments.
  useLiveQuotes(rows.map(({ instrumentId }) => instrumentId));

  // The undefined at index 0 is the page "全部"; the markets follow. Titles and pages are both
  // derived from this array, which keeps their positions equal.
  const filters = [undefined, ...supportedMarkets(systemVariable)];
  // The configuration can change while a tab is chosen. With 4 filters and page 3 chosen, a change
  // to 3 filters gives min(3, 2) = 2, the last page, instead of an index without a page.
  const index = Math.min(chosen, filters.length - 1);
  const titles = filters.map((market) => (market ? MARKETS[market].title : '全部'));
  return (
    <View style={[styles.page, { backgroundColor }]}>
      <CustomHeader
        isCustom
        leftComponent={<HeaderTabs titles={titles} activeIndex={index} onChange={choose} />}
        showSearch
        showNotice
        fromPage={{ name: 'Optional' }}
      />
      <InstrumentHeader order={order} onSort={(type) => setOrder(nextOrder(order, type, true))} />
      <Pager
        pageCount={filters.length}
        index={index}
        onIndexChange={choose}
        renderPage={(page) => <Watchlist rows={rows.filter((row) => isOf(filters[page], row))} order={order} />}
      />
    </View>
  );
}

/** Reloads the list whenever the tab gets the focus, and resets it to the user's own order. */
function useLoadedWatchlist(onReturn: () => void) {
  const username = useAppStore((state) => state.userInfo.username);
  // Runs at the start and whenever another user logs in. Without a username there is nothing to
  // restore.
  useEffect(() => {
    if (username) void restoreWatchlist(username);
  }, [username]);
  // Nothing here is awaited: the order is reset at once, while the configuration and the list
  // arrive in their own time.
  useOnFocus(() => {
    onReturn();
    void useAppStore.getState().getSystemConfigHandle();
    void loadWatchlist();
  });
  // A return from the background reloads quietly and leaves the chosen sort order alone, unlike a
  // return to the tab.
  useOnForeground(() => void loadWatchlist({ isQuiet: true }));
}

/**
 * No market lets each instrument pass. Otherwise the business units are compared, not the market
 * keys.
 */
const isOf = (market: MarketKey | undefined, instrument: Instrument) =>
  !market || businessUnitOf(instrument) === MARKETS[market].businessUnit;

function Watchlist({ rows, order }: { rows: readonly Instrument[]; order: InstrumentOrder | undefined }) {
  // Each page sorts its own filtered rows, but by the common order, so a swipe to another market
  // keeps the sorting.
  const sorted = useSorted(rows, order);
  const open = useOpenInstrument({ name: 'Optional' });
  return (
    <FlatList
      key={order && `${order.type} ${order.order}`} // the key resets the scroll position when the order changes
      data={sorted}
      getItemLayout={rowLayout}
      keyExtractor={({ instrumentId }) => instrumentId}
      renderItem={({ item }) => <InstrumentRow instrument={item} onPress={open} />}
      ListEmptyComponent={<NoRows />}
      ListFooterComponent={<AddButton />}
      initialNumToRender={15}
      windowSize={5} // each row follows its quote
    />
  );
}

function NoRows() {
  const colors = useGlobalStore((state) => state.colors);
  // Both selectors return booleans, so changes within the list don't render this again. Loaded is
  // tested before failed: an empty list whose reload fails still says '暂无数据', and the retry
  // appears only if no list was ever there.
  const isLoaded = useWatchlistStore((state) => state.rows !== undefined);
  const hasFailed = useWatchlistStore((state) => state.hasFailed);
  if (isLoaded) return <Text style={[styles.noRows, { color: colors.textTertiary }]}>暂无数据</Text>;
  if (hasFailed) return <LoadFailed onRetry={() => loadWatchlist()} />;
  return <Loading style={styles.waiting} />;
}

/**
 * As the list's footer it also appears below an empty, failed or loading list, so adding an
 * instrument is possible in each of these states.
 */
function AddButton() {
  const navigation = useNavigation();
  const color = useGlobalStore((state) => state.colors.textSecondary);
  return (
    <Button
      title="添加自选"
      type="secondary"
      size="small"
      icon={<Icon name="plus" size={14} color={color} />}
      style={styles.add}
      onPress={() => goToStockSearchScreen(navigation)}
    />
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  noRows: { paddingVertical: 40, fontSize: 14, textAlign: 'center' },
  waiting: { paddingVertical: 40 },
  add: { alignSelf: 'center', marginVertical: 20, borderRadius: 16 },
});
