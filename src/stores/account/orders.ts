import type { OmsOrder } from '@/services/http/api/orders';
import { mergeByKey } from '@/utils/mergeByKey';
import { isPositive } from '@/utils/number';

/** The server says "Canceled" even when part of the order was filled, and the customer must see that part. */
export const withShownStatus = (order: OmsOrder): OmsOrder =>
  order.orderStatus === 'Canceled' && isPositive(order.cumQty) ? { ...order, orderStatus: 'PartiallyCanceled' } : order;

/** A list of orders as the server sends it, ready to be shown. */
export const toShownOrders = (orders: readonly OmsOrder[]): OmsOrder[] =>
  orders.filter(({ instrumentId }) => instrumentId).map(withShownStatus);

/**
 * Lays pushed orders over a list: a known one is replaced in its place, a new one goes in front. A list with a filter
 * says which new ones it takes.
 */
export function withPushedOrders(
  held: readonly OmsOrder[],
  pushed: readonly OmsOrder[],
  isWanted: (order: OmsOrder) => boolean = () => true,
): OmsOrder[] {
  const known = new Set(held.map(({ orderId }) => orderId));
  const shown = pushed.map(withShownStatus).filter((order) => known.has(order.orderId) || isWanted(order));
  return mergeByKey(held, shown, 'orderId');
}
