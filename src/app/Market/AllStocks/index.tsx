/*
 * Shows every instrument of one board in a list that grows page by page, sorted by the server.
 * `useBoard` derives the query from the route's parameters and the order state, and the header
 * changes that state. `useLiveWhileVisible` works beside it: it gives the list a handler for rows
 * coming into view, and keeps their ids in its own state, so the screen itself never sees them.
 * Quotes are subscribed only for ids that have passed through the 250 ms pause.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View, type ViewToken } from 'react-native';
import { CustomHeader } from '@/components/CustomHeader';
import { useOpenInstrument } from '@/components/hooks/useOpenInstrument';
import { useSettled } from '@/components/hooks/useSettled';
import { InstrumentHeader } from '@/components/InstrumentTable/InstrumentHeader';
import { InstrumentRow } from '@/components/InstrumentTable/InstrumentRow';
import { rowLayout } from '@/components/InstrumentTable/rowLayout';
import { PagedList } from '@/components/PagedList';
import { usePagedList } from '@/components/PagedList/usePagedList';
import { useRoute } from '@/navigation/useRoute';
import { getMarketListMarketQuotesByPagedApi } from '@/services/http/api/market';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import { MARKETS, sortRule } from '@/stores/market/boards';
import { readGroup, withQuotes } from '@/stores/market/instrumentRows';
import { useLiveQuotes } from '@/stores/market/useQuotes';
import type { Instrument } from '@/utils/instrument';
import { type InstrumentOrder, nextOrder } from '@/utils/instrumentSorting';

/**
 * Used for the requests and for the closing text, which appears from 20 rows on: a board with 7
 * instruments ends without a remark.
 */
const PAGE_SIZE = 20;
/** Rows that only pass by are not worth a subscription. */
const SCROLL_PAUSE_MS = 250;

/** Every instrument of one board, in the server's order. */
export function AllStocksScreen() {
  const route = useRoute<'AllStocksScreen'>();
  const colors = useGlobalStore((state) => state.colors);
  const open = useOpenInstrument(route);
  // The list starts with the highest percentage first. When `nextOrder` yields nothing for a
  // tapped column, the header's handler below keeps the present order, so this state is never
  // empty.
  const [order, setOrder] = useState<InstrumentOrder>({ type: 'percent', order: 'desc' });
  const list = useBoard(route.params, order);
  const followVisible = useLiveWhileVisible();
  // The effect has to return undefined or a cleanup function, so `void` drops the promise of the
  // request.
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
        key={`${order.type} ${order.order}`} // another order is read from the top
        list={list}
        getItemLayout={rowLayout}
        emptyText="暂无数据"
        endText={list.rows.length >= PAGE_SIZE ? '没有更多内容了' : undefined}
        onViewableItemsChanged={followVisible}
        renderItem={({ item }) => <InstrumentRow instrument={item} onPress={open} />}
      />
    </View>
  );
}

/**
 * Wrapped outside the hook, so that the function stays the same from one render to the next.
 */
const listBoard = withQuotes(getMarketListMarketQuotesByPagedApi);

function useBoard(
  { marketType = 'HK', boardType = 'all' }: ReturnType<typeof useRoute<'AllStocksScreen'>>['params'],
  order: InstrumentOrder,
) {
  const { businessUnit, boards } = MARKETS[marketType];
  // Falls back to the group of the whole market when the market has no board with this key. The
  // same constant is compared again in `read`, so the two must be changed together.
  const group = boards.find(({ key }) => key === boardType)?.group ?? 'ALL_MARKET_QUOTE';
  return usePagedList({
    call: listBoard,
    // One response gives both values: the rows of the chosen group and, for the whole market only,
    // the count. For any other group the total stays undefined, since the server's number would be
    // too high for it.
    read: ({ content, totalCount }) => ({
      rows: readGroup(content, group),
      total: group === 'ALL_MARKET_QUOTE' ? totalCount : undefined, // it counts the whole market
    }),
    query: { options: { includeQuote: true as const, businessUnit, ...sortRule(order) } },
    pageSize: PAGE_SIZE,
    idOf: ({ instrumentId }) => instrumentId,
    isGrowing: true, // the order changes while one scrolls
    keepsRows: true,
  });
}

/** Keeps the quotes of the rows in sight live; a board may have thousands. */
function useLiveWhileVisible() {
  // Holds the ids in sight as last reported by the list. Each change renders the screen again, but
  // the handler returned below stays the same function.
  const [instrumentIds, setInstrumentIds] = useState<string[]>([]);
  useLiveQuotes(useSettled(instrumentIds, SCROLL_PAUSE_MS));
  // A list takes no other handler later on.
  const [handler] = useState(() => ({ viewableItems }: { viewableItems: ViewToken<Instrument>[] }) => {
    setInstrumentIds(viewableItems.map(({ item }) => item.instrumentId));
  });
  // The state's initializer is a function that returns the handler. Passed directly, the handler
  // would be called by React as the initializer. It can be kept for good because the only thing it
  // uses from outside is the state setter, which React never replaces.
  return handler;
}

const styles = StyleSheet.create({ page: { flex: 1 } });
