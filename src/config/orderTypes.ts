import { codes, table } from './table';

export const OrderTypeTextMap = table({ Limit: '限价单', Market: '市价单' });
export type OrderType = 'Limit' | 'Market';

/** The order type that the setting `SWAP_ORDER_TYPE` fixes; with any other setting the customer chooses. */
export const FIXED_ORDER_TYPE_MAP = table<'LIMIT' | 'MARKET', OrderType>({ LIMIT: 'Limit', MARKET: 'Market' });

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
