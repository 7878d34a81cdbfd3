/*
 * Shows today's orders below a row of filter chips, in a table with sortable titles and actions
 * for each row. Orders and sort choice live in the account store, while the chosen filter is local
 * to the component. On each render the orders are filtered, then sorted, then handed to the table.
 * A sort title writes its choice back to the store, which brings the rows round again in the new
 * order.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Chip } from '@/components/Chip';
import { NothingListed } from '@/components/NothingListed';
import { SortTitle } from '@/components/SortTitle';
import { TwoNumbers } from '@/components/TwoNumbers';
import { type WideColumn, WideTable } from '@/components/WideTable';
import { IN_PROGRESS_STATUSES } from '@/config/orderTypes';
import type { OmsOrder } from '@/services/http/api/orders';
import { orderKey, useAccountStore } from '@/stores/account';
import type { UpToDate } from '@/stores/realtime/useReloads';
import { formatPriceByMarket } from '@/utils/instrumentPrice';
import { formatThousandSeparator } from '@/utils/number';
import { sortRows } from '@/utils/rowSorting';
import { Lines, OrderInstrument, SideText, StatusText } from './cells';
import { useOrderActions } from './useOrderActions';

/** An order that was cancelled after a partial fill matches two filters. */
const FILTERS: { key: string; title: string; statuses?: readonly string[] }[] = [
  { key: 'all', title: '全部' },
  { key: 'inProgress', title: '进行中', statuses: IN_PROGRESS_STATUSES },
  { key: 'filled', title: '已成交', statuses: ['Filled', 'PartiallyCanceled'] },
  { key: 'cancelled', title: '已撤单', statuses: ['Canceled', 'PartiallyCanceled'] },
  { key: 'rejected', title: '已拒绝', statuses: ['Rejected'] },
];

/**
 * A filter without statuses returns the very same array. Because filters overlap, their counts can
 * exceed the total: one 'Filled', one 'PartiallyCanceled' and one 'Canceled' order give 3 for all,
 * 2 filled and 2 cancelled.
 */
const select = (orders: readonly OmsOrder[], { statuses }: (typeof FILTERS)[number]) =>
  statuses ? orders.filter(({ orderStatus }) => statuses.includes(orderStatus)) : orders;

/** Today's orders of the selected trade account, on a page that scrolls as a whole. */
export function WorkingOrders({ load }: { load: UpToDate }) {
  const orders = useAccountStore((state) => state.entrustedList);
  const sort = useAccountStore((state) => state.entrustedSortState);
  const isReady = useAccountStore((state) => state.entrustedApiReady);
  // The state holds the entry of `FILTERS` itself, not its key, so chips can find the selected one
  // by identity.
  const [filter, setFilter] = useState(FILTERS[0]);
  const found = filter ? select(orders, filter) : orders;
  // The filter's key is also the key of the table, so another filter mounts a new table and no
  // state inside the old one carries over. The text for an empty list also appears when there are
  // orders but none matches the filter.
  return (
    <View>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        accessibilityRole="tablist"
        contentContainerStyle={styles.filters}
      >
        {FILTERS.map((one) => {
          // Counted over all orders, not over those found, so the numbers on the chips stay the
          // same whichever filter is chosen. A count of zero is not shown.
          const count = select(orders, one).length;
          const title = count > 0 ? `${one.title} (${count})` : one.title;
          return <Chip key={one.key} title={title} isSelected={one === filter} onPress={() => setFilter(one)} />;
        })}
      </ScrollView>
      {found.length > 0 ? (
        <OrderTable key={filter?.key} orders={sortRows(found, sort)} />
      ) : (
        <NothingListed
          isLoading={load.state !== 'failed'}
          isReady={isReady}
          text="暂无当前委托~"
          onRetry={load.reload}
        />
      )}
    </View>
  );
}

/**
 * Expects rows that are already filtered and sorted. Rows are identified by `orderKey`, the same
 * key under which `cancelOrder` tracks its running requests.
 */
function OrderTable({ orders }: { orders: readonly OmsOrder[] }) {
  const columns = useColumns();
  const actionButtons = useOrderActions();
  return (
    <WideTable
      columns={columns}
      rows={orders}
      idOf={orderKey}
      fixedFirstColumn={false}
      horizontalScrollEnabled={false}
      actionButtons={actionButtons}
      pageSize={15}
      autoLoadMore
    />
  );
}

/**
 * The titles are part of the columns and reflect the current sort choice, so the columns are built
 * anew on each render.
 */
function useColumns(): WideColumn<OmsOrder>[] {
  const sort = useAccountStore((state) => state.entrustedSortState);
  const update = useAccountStore((state) => state.accountStoreUpdateState);
  // A column that shows two values passes two fields, and each can be chosen for sorting. All
  // titles share one choice in the store, so picking a field in one column replaces the choice
  // made in another.
  const title = (...fields: { key: keyof OmsOrder; label: string }[]) => (
    <SortTitle fields={fields} choice={sort} onChange={(choice) => update('entrustedSortState', choice)} />
  );
  return [
    {
      title: '名称代码',
      dataIndex: 'instrumentId',
      width: 105,
      position: 'left',
      render: (_, order) => <OrderInstrument order={order} />,
    },
    {
      title: title({ key: 'price', label: '委托价格' }),
      dataIndex: 'price',
      width: 77,
      position: 'flex-end',
      // A market order has no price set by the customer, so the word for it stands in place of a
      // number. The currency goes below in either case.
      render: (price, { orderType, instrumentId, instrumentType, currency }) => (
        <TwoNumbers
          top={orderType === 'Market' ? '市价' : formatPriceByMarket(price, instrumentId, instrumentType)}
          bottom={currency}
        />
      ),
    },
    {
      title: title({ key: 'quantity', label: '数量' }, { key: 'cumQty', label: '已成' }),
      dataIndex: 'quantity',
      width: 91,
      position: 'flex-end',
      // The ordered quantity stands above the filled one, in the order of the two sort fields in
      // the title.
      render: (quantity, { cumQty }) => (
        <TwoNumbers top={formatThousandSeparator(quantity)} bottom={formatThousandSeparator(cumQty)} />
      ),
    },
    {
      title: title({ key: 'side', label: '方向' }, { key: 'orderStatus', label: '状态' }),
      dataIndex: 'side',
      width: 77,
      position: 'flex-end',
      render: (side, order) => (
        <Lines>
          <SideText side={side} />
          <StatusText order={order} />
        </Lines>
      ),
    },
  ];
}

const styles = StyleSheet.create({
  filters: { gap: 8, paddingVertical: 8 },
});
