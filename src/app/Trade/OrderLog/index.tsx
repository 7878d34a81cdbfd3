/*
 * Shows the order history of the selected trade account as a filtered, paged table. The filter bar
 * writes to `filter`, and `useOrderLog` combines it with the account into the query for
 * `useRecords`. Partly cancelled orders are picked here from the loaded rows, so an empty table
 * doesn't always mean that no order matches.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { chinaToday, rollingRange } from '@/components/AnimatedCalendar/range';
import { CustomHeader } from '@/components/CustomHeader';
import { CustomTable } from '@/components/CustomTable';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import {
  type SearchFilterItem,
  TimeAndStatusSearchContent,
} from '@/components/ListFilterBar/TimeAndStatusSearchContent';
import { readPage } from '@/components/PagedList/readers';
import { useRecords } from '@/components/PagedList/useRecords';
import { pageTopStyle } from '@/components/styles';
import { OrderStatusForLog } from '@/config/orderTypes';
import { useOrderActions } from '@/features/swapOrders/useOrderActions';
import { getOrderListNewApi, type OmsOrder } from '@/services/http/api/orders';
import { loggedOrderKey, selectedPartyCode, toShownOrders, useAccountStore } from '@/stores/account';
import { useGlobalStore } from '@/stores/global';
import { logColumns } from './logColumns';
import { isForPartlyCancelled, type OrderFilter, toQuery } from './orderFilter';

const PAGE_SIZE = 20;
/** Lists with fewer rows need no text at their end. */
const ROWS_WITH_END = 5;

/** All swap orders of the selected trade account, today's and earlier ones. */
export function OrderLogScreen() {
  const colors = useGlobalStore((state) => state.colors);
  // Worked out once, so the filter bar keeps the same initial values when `filter` changes or the
  // day ends.
  const [initialFilter] = useState<OrderFilter>(() => ({
    dateRange: rollingRange('week', chinaToday()),
    statusFilter: 'all',
  }));
  const [filter, setFilter] = useState(initialFilter);
  const { list, hasAccount } = useOrderLog(filter);
  const actionButtons = useOrderActions();
  const color = useQuietColor();
  // While there are more pages, matches may still follow, so the text speaks just of the loaded
  // records.
  const emptyText = list.hasMore ? '已加载的记录中暂无符合条件的订单' : '暂无交易记录~';
  // The list has to be idle and complete. Then 5 rows get the end text and 4 don't.
  const hasEnd = list.state === 'idle' && !list.hasMore && list.rows.length >= ROWS_WITH_END;
  return (
    <View style={[styles.page, { backgroundColor: colors.secondBackground }]}>
      <CustomHeader
        isBack
        leftComponent="交易记录"
        bottomComponent={<TimeAndStatusSearchContent items={filterItems(initialFilter)} handleOrderList={setFilter} />}
      />
      <View style={[styles.sheet, pageTopStyle(), { backgroundColor: colors.background }]}>
        <CustomTable
          list={list}
          columns={logColumns}
          actionButtons={actionButtons}
          headerTextStyle={{ fontSize: 13, lineHeight: 18, color }}
          noDataTitle={hasAccount ? emptyText : '请先登录交易账户'}
          ListFooterComponent={hasEnd ? <Text style={[styles.end, { color }]}>没有更多记录了~</Text> : undefined}
        />
      </View>
    </View>
  );
}

/**
 * The names are those of the `OrderFilter` fields, because the filter bar hands its values
 * straight to `setFilter`. The two widths add up to 100%, so both fit in one row.
 */
const filterItems = ({ dateRange, statusFilter }: OrderFilter) =>
  [
    {
      type: 'date-range',
      name: 'dateRange',
      label: '选择日期范围',
      initialValue: dateRange,
      width: '72%',
      quickSelectors: ['today', 'week', 'month'],
      isClearShow: true,
    },
    {
      type: 'status-filter',
      name: 'statusFilter',
      label: '订单状态',
      initialValue: statusFilter,
      options: OrderStatusForLog,
      width: '28%',
    },
  ] as const satisfies SearchFilterItem[];

/**
 * The status is tested on the result of `toShownOrders`, which is also what the table gets for the
 * other filters.
 */
const partlyCancelled = (orders: readonly OmsOrder[]) =>
  toShownOrders(orders).filter(({ orderStatus }) => orderStatus === 'PartiallyCanceled');

function useOrderLog(filter: OrderFilter) {
  const account = useAccountStore(selectedPartyCode);
  // Picking drops rows after they were loaded, so a page of 20 could leave few or none. Pages of
  // 1000 are requested in this case.
  const isPicked = isForPartlyCancelled(filter);
  const list = useRecords({
    call: ({ partyCode, asked, ...page }, options) =>
      getOrderListNewApi({ ...toQuery(asked, partyCode), ...page }, options),
    read: readPage<OmsOrder>,
    query: account ? { partyCode: account, asked: filter } : null,
    pageSize: isPicked ? 1000 : PAGE_SIZE,
    fullFrom: PAGE_SIZE,
    idOf: loggedOrderKey,
    isGrowing: true, // new orders shift others to the next page while the user scrolls
    prepare: isPicked ? partlyCancelled : toShownOrders,
    topics: ['ORDER_UPDATE'],
  });
  // Without an account the query is null. The state is then given as idle, whatever `useRecords`
  // reports, and `hasAccount` makes the screen ask for a login instead of saying that there are no
  // orders.
  return { list: account ? list : { ...list, state: 'idle' as const }, hasAccount: Boolean(account) };
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  sheet: { flex: 1, overflow: 'hidden', paddingTop: 4 },
  end: { paddingVertical: 14, fontSize: 12, textAlign: 'center' },
});
