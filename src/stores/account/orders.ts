import type { OmsOrder } from '@/services/http/api/orders';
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
  orderId || clOrderId || '';

export const isSameOrder = (one: OmsOrder, other: OmsOrder): boolean =>
  one.orderId && other.orderId
    ? one.orderId === other.orderId
    : Boolean(one.clOrderId) && one.clOrderId === other.clOrderId;

/**
 * Merges pushed orders into a list: known ones are replaced in their place, new ones are put in front. What lacks the
 * `orderId` of an order is older than what has it.
 */
export function withPushedOrders(held: readonly OmsOrder[], pushed: readonly OmsOrder[]): OmsOrder[] {
  const numbered = [...held, ...pushed].filter(({ orderId }) => orderId);
  const numberOf = (order: OmsOrder) => order.orderId || numbered.find((one) => isSameOrder(one, order))?.orderId;
  const newer = pushed.filter((order) => order.orderId || !numberOf(order));
  return mergeByKey(held, withoutSeparators(newer).map(withShownStatus), (order) => numberOf(order) ?? orderKey(order));
}
