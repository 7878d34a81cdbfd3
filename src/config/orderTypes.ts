import { codes, table } from './table';

export const OrderTypeTextMap = table({ Limit: '限价单', Market: '市价单' });
export type OrderType = 'Limit' | 'Market';

/** The order type that the setting `SWAP_ORDER_TYPE` fixes; with any other setting the customer chooses. */
export const FIXED_ORDER_TYPE_MAP = table<'LIMIT' | 'MARKET', OrderType>({ LIMIT: 'Limit', MARKET: 'Market' });

export const SideTextMap = table({ Buy: '买入', Sell: '卖出' });

/** States of a swap order as the server reports them. */
export const OrderStatusCode = codes(
  'New',
  'PartiallyFilled',
  'Filled',
  'Canceled',
  'PendingCancel',
  'Rejected',
  'PendingNew',
  'AgentAccepted',
);
/** With the state that the account store gives to a cancelled order of which a part was filled. */
export type OrderStatusCode = keyof typeof OrderStatusCode | 'PartiallyCanceled';

/** States of a swap order as options of the order log's filter, in their order. "all" is no state. */
export const OrderStatusForLog = table({
  all: '全部记录',
  New: '已报',
  PartiallyFilled: '部成',
  Filled: '已成',
  PartiallyCanceled: '部撤',
  Canceled: '已撤',
  PendingCancel: '待撤',
  Rejected: '已拒绝',
  PendingNew: '待报',
  AgentAccepted: '正报',
});

/** The short labels of all states that an order can have, in lists. */
export const OrderStatusTextMap = table({
  ...OrderStatusForLog,
  Stopped: '暂停',
  PendingPause: '待暂停',
  PendingResume: '待恢复',
  Amend: '修改待确认',
});

const CANCELLABLE_STATUSES: readonly string[] = ['AgentAccepted', 'New', 'PartiallyFilled'];
export const isCancellable = ({ orderStatus }: { orderStatus: string }) => CANCELLABLE_STATUSES.includes(orderStatus);

/** The statuses of orders that can still be filled, or are being sent to the exchange or cancelled there. */
export const IN_PROGRESS_STATUSES: readonly string[] = [
  'PartiallyFilled',
  'New',
  'PendingCancel',
  'PendingNew',
  'AgentAccepted',
];

/** Whether an option position on a Hong Kong underlying may be closed. */
export const HKCanClosePosition: boolean = false;
