/*
 * Shows all instruments of one board as a list that is loaded page by page in the order chosen in
 * the header. The route's parameters pick the market and the board, and `useBoard` turns them and
 * the order into the list's query. Data flows down from that list to the rows, while the ids of
 * the visible rows flow back up into state and decide which quotes are live. A tap on a header
 * column changes the order state, and this changes both the query and the key of the list.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CustomHeader } from '@/components/CustomHeader';
import { useOpenInstrument } from '@/components/hooks/useOpenInstrument';
import { useSettled } from '@/components/hooks/useSettled';
import { InstrumentHeader } from '@/components/InstrumentTable/InstrumentHeader';
import { InstrumentRow } from '@/components/InstrumentTable/InstrumentRow';
import { rowLayout } from '@/components/InstrumentTable/rowLayout';
import { PagedList } from '@/components/PagedList';
import { readCount } from '@/components/PagedList/readers';
import { usePagedList } from '@/components/PagedList/usePagedList';
import { useRoute } from '@/navigation/useRoute';
import { getMarketListMarketQuotesByPagedApi } from '@/services/http/api/market';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import { MARKETS, sortRule } from '@/stores/market/boards';
import { readGroup, withQuotes } from '@/stores/market/instrumentRows';
import { useLiveQuotes } from '@/stores/market/useQuotes';
import { type InstrumentOrder, nextOrder } from '@/utils/instrumentSorting';

/**
 * Besides the query, this decides the closing text: a list of 19 rows ends without one, a list of
 * 20 or more shows it.
 */
const PAGE_SIZE = 20;
/** Debounces the subscription, so that rows which are only scrolled past aren't subscribed. */
const SCROLL_PAUSE_MS = 250;

/** All instruments of a board, sorted by the server. */
export function AllStocksScreen() {
  const route = useRoute<'AllStocksScreen'>();
  const colors = useGlobalStore((state) => state.colors);
  const open = useOpenInstrument(route);
  const [order, setOrder] = useState<InstrumentOrder>({ type: 'percent', order: 'desc' });
  const list = useBoard(route.params, order);
  // Empty until the list first reports its visible rows, so at the start no row is subscribed.
  // Each report replaces the whole array.
  const [visibleIds, setVisibleIds] = useState<string[]>([]);
  useLiveQuotes(useSettled(visibleIds, SCROLL_PAUSE_MS)); // not of all rows, since a board may have thousands
  // `void` turns the promise into undefined. React would otherwise take the returned value for a
  // cleanup function.
  useEffect(() => void useAppStore.getState().getSystemConfigHandle(), []);
  return (
    <View style={[styles.page, { backgroundColor: colors.background }]}>
      <CustomHeader isBack leftComponent={route.params.title ?? '全部'} />
      <InstrumentHeader
        order={order}
        onSort={(type) => setOrder(nextOrder(order, type, false) ?? order)}
        onRefresh={list.refresh}
      />
      <PagedList
        key={`${order.type} ${order.order}`} // the key resets the scroll position when the order changes
        list={list}
        getItemLayout={rowLayout}
        emptyText="暂无数据"
        moreText="下拉加载更多"
        endText={list.rows.length >= PAGE_SIZE ? '没有更多内容了' : undefined}
        onVisibleInstrumentIdsChange={setVisibleIds}
        renderItem={({ item }) => <InstrumentRow instrument={item} onPress={open} />}
      />
    </View>
  );
}

/**
 * Built once for the module, so every render hands the same function to `usePagedList`.
 */
const listBoard = withQuotes(getMarketListMarketQuotesByPagedApi);

function useBoard(
  { marketType = 'HK', boardType = 'all' }: ReturnType<typeof useRoute<'AllStocksScreen'>>['params'],
  order: InstrumentOrder,
) {
  const { businessUnit, boards } = MARKETS[marketType];
  // A board key that the market doesn't list falls back to the group of the whole market. This
  // also matters below, where the total is read for exactly that group: an unknown key gives a
  // list with a total, while a known board with another group gives one without.
  const group = boards.find(({ key }) => key === boardType)?.group ?? 'ALL_MARKET_QUOTE';
  return usePagedList({
    call: listBoard,
    read: ({ content, totalCount }) => ({
      rows: readGroup(content, group),
      total: group === 'ALL_MARKET_QUOTE' ? readCount(totalCount) : undefined, // counts the whole market, not one board
    }),
    query: { options: { includeQuote: true as const, businessUnit, ...sortRule(order) } },
    pageSize: PAGE_SIZE,
    // Rows are identified by instrument and not by position, because an instrument can move to
    // another position between two requests.
    idOf: ({ instrumentId }) => instrumentId,
    isOfInstruments: true,
    isGrowing: true, // the order may change between two pages
    keepsRows: true,
    isNeverEmpty: true,
    minLoadingDuration: 1000,
  });
}

const styles = StyleSheet.create({ page: { flex: 1 } });
