/*
 * Shows `CustomTable` and `PagedList` in their main situations: many rows with actions, plain
 * cells, a failed load, no rows and loading. All examples draw on the same 400 generated orders,
 * whole or sliced. Two sets of columns are used: `columns` with renderers that stack two fields in
 * a cell, and `plainColumns` without renderers. The failed lists are variations of one `failed`
 * object, changed by spreading.
 */
import { StyleSheet, View } from 'react-native';
import { CustomTable, type TableActionButton, type TableColumn } from '@/components/CustomTable';
import { Icon } from '@/components/Icon';
import { InstrumentLabel, renderItem } from '@/components/InstrumentLabel';
import { PagedList } from '@/components/PagedList';
import type { PagedRows } from '@/components/PagedList/usePagedList';
import { globalColor } from '@/components/styles';
import { Toast } from '@/components/Toast';
import { Example, Examples } from '../Example';

/**
 * Quantities and prices are texts that are already formatted, since the cells print them as they
 * are.
 */
interface Order {
  orderId: string;
  name: string;
  instrumentId: string;
  side: '买入' | '卖出';
  quantity: string;
  price: string;
  status: string;
  time: string;
}

const names = ['示例控股', '浦江银行', '深港创新科技（集团）股份有限公司-W 人民币柜台', '创业成长'];
const instrumentIds = ['00700.HK', '600000.SH', '000001.SZ', '300750.SZC'];
/**
 * Each field varies with its own period, so that rows differ. Order 0 meets every special case: a
 * sale, the very long quantity, the market price and a partial fill. Order 1 is ordinary: a
 * purchase of 200.00 at 11.71, filled.
 */
const orders: Order[] = Array.from({ length: 400 }, (_, index) => ({
  orderId: String(index),
  name: names[index % 4] ?? '',
  instrumentId: instrumentIds[index % 4] ?? '',
  side: index % 3 ? '买入' : '卖出',
  quantity: index % 5 ? `${(index + 1) * 100}.00` : '12,345,678,900.00',
  price: index % 7 ? '11.71' : '市价',
  status: index % 6 ? '已成交' : '部分成交',
  time: '2025-03-05',
}));

/**
 * The four widths add up to 100%. Keep that sum when changing one.
 */
const columns: TableColumn<Order>[] = [
  {
    title: '名称代码',
    dataIndex: 'name',
    width: '30%',
    position: 'left',
    style: { paddingLeft: 12 },
    // A renderer gets the value at `dataIndex` first and the whole row second, which is how a cell
    // can show a second field.
    render: (name, { instrumentId }) => (
      <InstrumentLabel isShow item={{ header: { headerTitle: name }, bottom: { bottomTitle: instrumentId } }} />
    ),
  },
  {
    title: ['方向', '类型'],
    dataIndex: 'side',
    width: '21%',
    position: 'left',
    // The side is compared as text: 买入 takes the `up` color, anything else `down`. The line below
    // it is the same for all rows.
    render: (side) =>
      renderItem({
        headerTitle: side,
        headerColor: (side === '买入' ? globalColor.up : globalColor.down).color,
        bottomTitle: '限价单',
      }),
  },
  {
    title: ['数量', '价格'],
    dataIndex: 'quantity',
    width: '25%',
    position: 'left',
    render: (quantity, { price }) => renderItem({ headerTitle: quantity, bottomTitle: price }),
  },
  {
    title: ['状态', '时间'],
    dataIndex: 'status',
    width: '24%',
    position: 'left',
    render: (status, { time }) => renderItem({ headerTitle: status, bottomTitle: time }),
  },
];

/**
 * The buttons depend on the row's status. A filled order shows two of them, the first one dimmed;
 * a partly filled order shows all three.
 */
const actionButtons: TableActionButton<Order>[] = [
  {
    label: '撤单',
    icon: <Icon name="refresh" size={16} color="#989797" />,
    // Changes just the look. `onPress` doesn't check the status itself.
    actionStyle: ({ status }) => ({ opacity: status === '已成交' ? 0.45 : 1 }),
    // Resolves after one second, standing for a request that takes time.
    onPress: () => new Promise((resolve) => setTimeout(resolve, 1000)),
  },
  {
    label: '催单',
    visibleRule: ({ status }) => status !== '已成交',
    onPress: ({ name }) => Toast.show(name),
  },
  {
    label: '详情',
    icon: <Icon name="bars" size={16} color="#989797" />,
    onPress: ({ name }) => Toast.show(name),
  },
];

/**
 * A list that stays failed: `loadMore` and `retry` both resolve to false and change nothing. With
 * `rows: []` it stands for a failure at the first page, with its two rows for one at a later page,
 * and with `state: 'idle'` for a list that has reached its end.
 */
const failed: PagedRows<Order> = {
  rows: orders.slice(0, 2),
  state: 'failed',
  hasMore: false,
  idOf: ({ orderId }) => orderId,
  loadMore: async () => false,
  retry: async () => false,
};

/**
 * The titles don't describe the fields under them; the fields only supply text. The last column
 * has an icon as title and no width.
 */
const plainColumns: TableColumn<Order>[] = [
  { title: '划入账户', dataIndex: 'instrumentId', width: '40%' },
  { title: '币种', dataIndex: 'side', width: '20%' },
  { title: <Icon name="clock" size={16} />, dataIndex: 'time' },
];

/**
 * The first table says `hasMore`, but `onPageChange` only shows a toast, so its data never grows.
 * The wrapping view has `flex: 1` to fill the height given to the example.
 */
export function Section() {
  return (
    <Examples>
      <Example name="400 rows with actions, in the height that the page leaves" height={380}>
        <View style={styles.page}>
          <CustomTable
            headerRadius
            columns={columns}
            data={orders}
            uniqueKey="orderId"
            actionButtons={actionButtons}
            hasMore
            onPageChange={() => Toast.show('加载更多')}
          />
        </View>
      </Example>
      <Example name="Plain cells, on a page that scrolls as a whole">
        <CustomTable columns={plainColumns} data={orders.slice(0, 3)} rowHeight={40} noScrollEnabled />
      </Example>
      <Example name="A paged list that failed: at its first page, at a later one">
        <CustomTable columns={plainColumns} list={{ ...failed, rows: [] }} noScrollEnabled />
        <CustomTable columns={plainColumns} list={failed} rowHeight={40} noScrollEnabled />
      </Example>
      <Example name="PagedList: failed, at its end" height={320}>
        <PagedList list={{ ...failed, rows: [] }} emptyText="暂无记录" renderItem={null} />
        <PagedList
          list={{ ...failed, state: 'idle' }}
          emptyText="暂无记录"
          endText="没有更多记录了~"
          renderItem={({ item }) => <InstrumentLabel item={{ header: { headerTitle: item.name }, bottom: {} }} />}
        />
      </Example>
      <Example name="No rows; still loading">
        <CustomTable columns={plainColumns} noDataTitle="暂无划入记录~" noScrollEnabled />
        <CustomTable columns={plainColumns} loading noScrollEnabled />
      </Example>
    </Examples>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
