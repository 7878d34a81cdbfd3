/*
 * Defines the four columns of the order log table, whose widths add up to 100%. Each cell is drawn
 * by its column's render function, which gets the value under dataIndex first and the whole order
 * second. Cells that need several values, such as price or status, read them from the order.
 */
import type { TableColumn } from '@/components/CustomTable';
import { TwoNumbers } from '@/components/TwoNumbers';
import { OrderTypeTextMap } from '@/config/orderTypes';
import { Lines, OrderInstrument, QuietText, SideText, StatusText } from '@/features/swapOrders/cells';
import { orderedPrice } from '@/features/swapOrders/orderedPrice';
import type { OmsOrder } from '@/services/http/api/orders';
import { formatAmount } from '@/utils/number';

export const logColumns: TableColumn<OmsOrder>[] = [
  {
    title: '名称代码',
    dataIndex: 'instrumentId',
    width: '29%',
    position: 'left',
    style: { paddingLeft: 12 },
    render: (_, order) => <OrderInstrument order={order} />,
  },
  {
    title: ['方向', '类型'],
    dataIndex: 'side',
    width: '20%',
    position: 'flex-end',
    // An order without a type is looked up as '', because undefined can't be an index here. A type
    // that has no text in the map shows '--'.
    render: (side, { orderType = '' }) => (
      <Lines>
        <SideText side={side} />
        <QuietText>{OrderTypeTextMap[orderType] ?? '--'}</QuietText>
      </Lines>
    ),
  },
  {
    title: ['数量', '价格'],
    dataIndex: 'quantity',
    width: '24%',
    position: 'flex-end',
    render: (quantity, order) => <TwoNumbers top={formatAmount(quantity)} bottom={orderedPrice(order)} />,
  },
  {
    title: ['状态', '时间'],
    dataIndex: 'orderStatus',
    width: '27%',
    position: 'flex-end',
    style: { paddingRight: 12 },
    // With || an empty trade date shows '--' just like a missing one.
    render: (_, order) => (
      <Lines>
        <StatusText order={order} />
        <QuietText>{order.tradeDate || '--'}</QuietText>
      </Lines>
    ),
  },
];
