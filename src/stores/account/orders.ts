import type { OmsOrder } from '@/services/http/api/orders';
import { recordTime } from '@/utils/chinaTime';
import { idText, isSameId, withIdsOf } from '@/utils/id';
import { mergeByKey } from '@/utils/mergeByKey';
import { isPositive, withoutSeparators } from '@/utils/number';

/** The server says "Canceled" even when part of the order was filled, and the customer must see that part. */
export const withShownStatus = (order: OmsOrder): OmsOrder =>
  order.orderStatus === 'Canceled' && isPositive(order.cumQty) ? { ...order, orderStatus: 'PartiallyCanceled' } : order;

/** Prepares the server's list of orders for display. */
export const toShownOrders = (orders: readonly OmsOrder[]): OmsOrder[] =>
  withoutSeparators(orders.filter(({ instrumentId }) => instrumentId)).map(withShownStatus);

/** The exchange gives an order its `orderId`, so a new one may only have the broker's `clOrderId`. */
export const orderKey = ({ orderId, clOrderId }: Pick<OmsOrder, 'orderId' | 'clOrderId'>): string =>
  idText(orderId || clOrderId || '');

export const isSameOrder = (one: OmsOrder, other: OmsOrder): boolean =>
  one.orderId && other.orderId ? isSameId(one.orderId, other.orderId) : isSameId(one.clOrderId, other.clOrderId);

/** Tells the orders of several days apart, since their numbers may start anew each day. */
export const loggedOrderKey = (order: OmsOrder): string =>
  orderKey(order) && [orderKey(order), order.instrumentId, recordTime(order.createTime, order.createTime)].join(' ');

/** The same for an order that is known from the log and one of today's. */
export const isSameLoggedOrder = (one: OmsOrder, other: OmsOrder): boolean =>
  isSameOrder(one, other) && mayBeEqual(one.instrumentId, other.instrumentId) && mayBeEqual(dayOf(one), dayOf(other));

const dayOf = ({ createTime }: OmsOrder) => recordTime(createTime, '').slice(0, 10);
const mayBeEqual = (one?: string, other?: string) => !one || !other || one === other;

/**
 * Merges pushed orders into a list: known ones are replaced in their place, new ones are put in front. What lacks the
 * `orderId` of an order is older than what has it.
 */
export function withPushedOrders(held: readonly OmsOrder[], pushed: readonly OmsOrder[]): OmsOrder[] {
  const numbered = [...held, ...pushed].filter(({ orderId }) => orderId);
  const numberOf = (order: OmsOrder) => order.orderId || numbered.find((one) => isSameOrder(one, order))?.orderId;
  const newer = pushed.filter((order) => order.orderId || !numberOf(order));
  const keyOf = (order: OmsOrder) => idText(numberOf(order)) || orderKey(order);
  const rows = new Map(held.map((row) => [keyOf(row), row]));
  const updates = withoutSeparators(newer).map((order) =>
    withIdsOf(rows.get(keyOf(order)), withShownStatus(order), ['orderId', 'clOrderId', 'partyCode']),
  );
  return mergeByKey(held, updates, keyOf);
}
