import { useIsFocused } from '@react-navigation/native';
import { useEffectEvent, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { quickRange } from '@/components/AnimatedCalendar/range';
import { CustomHeader } from '@/components/CustomHeader';
import { CustomTable } from '@/components/CustomTable';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import {
  type SearchFilterItem,
  TimeAndStatusSearchContent,
} from '@/components/ListFilterBar/TimeAndStatusSearchContent';
import { readPage } from '@/components/PagedList/readers';
import { usePagedList } from '@/components/PagedList/usePagedList';
import { pageTopStyle } from '@/components/styles';
import { OrderStatusForLog } from '@/config/orderTypes';
import { useOrderActions } from '@/features/swapOrders/useOrderActions';
import { useReloadsAfterCancel } from '@/features/swapOrders/useReloadsAfterCancel';
import { getOrderListNewApi, type OmsOrder } from '@/services/http/api/orders';
import { selectedPartyCode, toShownOrders, useAccountStore, withPushedOrders } from '@/stores/account';
import { useFundChannel } from '@/stores/account/hooks';
import { useGlobalStore } from '@/stores/global';
import { chinaNow } from '@/utils/chinaTime';
import { logColumns } from './logColumns';
import { type OrderFilter, toQuery, wouldList } from './orderFilter';

/** Lists with fewer rows need no text at their end. */
const ROWS_WITH_END = 5;

/** All swap orders of the selected trade account, today's and earlier ones. */
export function OrderLogScreen() {
  const colors = useGlobalStore((state) => state.colors);
  const [initialFilter] = useState<OrderFilter>(() => ({
    dateRange: quickRange('week', chinaNow().date),
    statusFilter: 'all',
  }));
  const [filter, setFilter] = useState(initialFilter);
  const { list, followCancel, hasAccount } = useOrderLog(filter);
  const actionButtons = useOrderActions(followCancel);
  const color = useQuietColor();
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
          noDataTitle={hasAccount ? '暂无交易记录~' : '请先登录交易账户'}
          ListFooterComponent={hasEnd ? <Text style={[styles.end, { color }]}>没有更多记录了~</Text> : undefined}
        />
      </View>
    </View>
  );
}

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

/** The filtered orders. Pushed changes update the rows in place. */
function useOrderLog(filter: OrderFilter) {
  const account = useAccountStore(selectedPartyCode);
  const list = usePagedList({
    call: getOrderListNewApi,
    read: readPage,
    query: account ? toQuery(filter, account) : null,
    pageSize: 20,
    idOf: (order: OmsOrder) => order.orderId,
    isGrowing: true, // new orders shift others to the next page while the user scrolls
    prepare: toShownOrders,
    isInFront: useIsFocused(),
  });
  const followCancel = useReloadsAfterCancel(list.reload);
  const take = useEffectEvent((orders: readonly OmsOrder[], isNew: (order: OmsOrder, newest?: OmsOrder) => boolean) => {
    const isWanted = (order: OmsOrder) =>
      order.partyCode === account && Boolean(order.instrumentId) && wouldList(filter, order);
    list.change((rows) => withPushedOrders(rows, orders, (order) => isWanted(order) && isNew(order, rows[0])));
  });
  /** Polls only today's orders. Updates listed ones, and inserts those placed later than the first row. */
  const pollToday = async () => {
    await useAccountStore.getState().syncEntrustedListHandle({ isPoll: true });
    const placedAfter = ({ createTime = '' }: OmsOrder, newest?: OmsOrder) => createTime > (newest?.createTime ?? '');
    take(useAccountStore.getState().entrustedList, placedAfter);
  };
  useFundChannel({
    onEvent: (event) => {
      if (event.topic === 'ORDER_UPDATE') take(event.data, () => true);
    },
    onGap: list.reload,
    onPoll: pollToday,
  });
  return { list: account ? list : { ...list, state: 'idle' as const }, followCancel, hasAccount: Boolean(account) };
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  sheet: { flex: 1, overflow: 'hidden', paddingTop: 4 },
  end: { paddingVertical: 14, fontSize: 12, textAlign: 'center' },
});
