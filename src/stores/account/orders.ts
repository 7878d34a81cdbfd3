import type { OmsOrder } from '@/services/http/api/orders';
import { mergeByKey } from '@/utils/mergeByKey';
import { isPositive } from '@/utils/number';

/** The server says "Canceled" even when part of the order was filled, and the customer must see that part. */
export const withShownStatus = (order: OmsOrder): OmsOrder =>
  order.orderStatus === 'Canceled' && isPositive(order.cumQty) ? { ...order, orderStatus: 'PartiallyCanceled' } : order;

/** Prepares the server's list of orders for display. */
export const toShownOrders = (orders: readonly OmsOrder[]): OmsOrder[] =>
  orders.filter(({ instrumentId }) => instrumentId).map(withShownStatus);

/**
 * Merges pushed orders into a list: known ones are replaced in their place, new ones are put in front. A filtered list
 * passes `isWanted` to select the new ones.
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
