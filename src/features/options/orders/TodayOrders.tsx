/*
 * Lists today's option orders in a wide table with action buttons for each row. `useOptionList`
 * supplies the rows, the static columns turn them into cells through the order rules, and
 * `useTableActions` adapts the listed order actions to the buttons that the table expects. Until
 * there is at least one row, `NothingListed` takes the table's place.
 */
import type { TableActionButton } from '@/components/CustomTable';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Icon } from '@/components/Icon';
import { InstrumentCell } from '@/components/InstrumentCell';
import { NothingListed } from '@/components/NothingListed';
import { StateMark } from '@/components/StateMark';
import { Toast } from '@/components/Toast';
import { TwoNumbers } from '@/components/TwoNumbers';
import { type WideColumn, WideTable } from '@/components/WideTable';
import type { BrokerOrder } from '@/services/http/api/options';
import { useOptionList } from '@/stores/account/hooks';
import { idText } from '@/utils/id';
import { wanText } from '../rules/enquiries';
import { keyOf, orderState, orderType } from '../rules/orders';
import { useListedOrderActions } from './useListedOrderActions';

const columns: WideColumn<BrokerOrder>[] = [
  {
    title: ['名称', '代码'],
    dataIndex: 'instrumentCode',
    width: 86,
    position: 'left',
    render: (instrumentId, { instrumentName, quote }) => (
      <InstrumentCell {...{ instrumentId, instrumentName, quote }} />
    ),
  },
  {
    title: ['期限', '规模'],
    dataIndex: 'termWithUnit',
    width: 70,
    position: 'flex-end',
    render: (term, { orderNotional }) => <TwoNumbers top={term || '--'} bottom={wanText(orderNotional)} />,
  },
  {
    title: '类型',
    dataIndex: 'brokerOrderType',
    width: 70,
    // Type and state are worked out from the whole order, so both columns ignore the value of
    // their own field.
    render: (_, order) => <StateMark {...orderType(order)} />,
  },
  {
    title: '状态',
    dataIndex: 'currentState',
    width: 86,
    render: (_, order) => <StateMark {...orderState(order)} />,
  },
];

/** Today's option orders, on a page that scrolls as a whole. */
export function TodayOrders({ isShown }: { isShown?: boolean }) {
  const { rows, hasFailed, reload } = useOptionList('orders', { today: true }, { isShown });
  // Called before the early return below, because hooks have to run in the same order on each
  // render, with or without rows.
  const actionButtons = useTableActions();
  // True both for rows that haven't loaded and for an empty list; `isReady` tells `NothingListed`
  // which of the two it is.
  if (!rows?.length) {
    return <NothingListed isReady={rows !== undefined} isLoading={!hasFailed} text="暂无当日下单~" onRetry={reload} />;
  }
  return (
    <WideTable columns={columns} rows={rows} idOf={(order) => idText(keyOf(order))} actionButtons={actionButtons} />
  );
}

/** Shows all actions for each order; those that it doesn't allow are dimmed. */
function useTableActions(): TableActionButton<BrokerOrder>[] {
  const color = useQuietColor();
  return useListedOrderActions('ID:').map(({ icon, label, isAllowed, run }) => ({
    label,
    icon: <Icon name={icon} size={16} color={color} />,
    // Gives `false` for an allowed order, which adds no style.
    actionStyle: (order) => !isAllowed(order) && { opacity: 0.4 },
    // A dimmed button still reacts, so that a press explains why nothing happens. The check is
    // made again here because dimming alone doesn't stop `run`.
    onPress: (order) => (isAllowed(order) ? run(order) : Toast.info('该订单当前不支持此操作')),
  }));
}
