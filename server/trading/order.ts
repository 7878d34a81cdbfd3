/*
 * Defines the swap order, its statuses and the rules that depend on them, and turns an order into
 * the record sent to clients. The order keeps exact decimals and timestamps in ms; numbers and
 * date texts are made only for the record.
 */
import type { BigNumber } from 'bignumber.js';
import type { OrderType } from '@/config/orderTypes';
import type { OmsOrder, OrderSide } from '@/services/http/api/orders';
import type { Clock } from '../clock';
import type { Party } from '../directory';
import type { Listing } from '../simulation/instruments';

export const ORDER_STATUSES = [
  'PendingNew',
  'New',
  'AgentAccepted',
  'PartiallyFilled',
  'Filled',
  'PendingCancel',
  'Canceled',
  'Rejected',
] as const;
export type OrderStatus = (typeof ORDER_STATUSES)[number];

export interface Order {
  id: string;
  listing: Listing;
  side: OrderSide;
  type: OrderType;
  /** The limit price; for a market order the price when it was placed. */
  price: BigNumber;
  quantity: number;
  filled: number;
  /**
   * The money of the filled part without fees, which are kept apart and joined only in the
   * record's `deliveryFund`.
   */
  cumFund: BigNumber;
  fees: BigNumber;
  status: OrderStatus;
  rejectReason?: string;
  /** Some old orders have no instrument in their record. */
  nameless?: boolean;
  createdAt: number;
  updatedAt: number;
  /** The close of its trading day, when the unfilled part expires. */
  endsAt: number;
}

/**
 * Day "2030-01-02" and count 101 give "20300102000101". The padding keeps numbers of one day in
 * order when compared as texts.
 */
export const orderNumber = (day: string, count: number) =>
  `${day.replaceAll('-', '')}${String(count).padStart(6, '0')}`;

export const pendingQuantity = ({ quantity, filled }: Order) => quantity - filled;
/**
 * An order in PendingCancel is still open but no longer cancellable, so these two tests are not
 * interchangeable.
 */
export const isOpen = ({ status }: Order) => !['Filled', 'Canceled', 'Rejected'].includes(status);
export const isCancellable = ({ status }: Order) => ['New', 'AgentAccepted', 'PartiallyFilled'].includes(status);

/**
 * A closed order reports no pending quantity even if part of it was never filled. The average
 * avoids dividing by zero before the first fill. With 1000 traded and fees of 5, a buyer pays 1005
 * and a seller receives 995.
 */
export function orderRecord(order: Order, party: Party, clock: Clock): OmsOrder {
  const { listing, side, cumFund, fees, filled } = order;
  const { instrumentId, instrumentName, instrumentType, currency } = listing.record;
  return {
    orderId: order.id,
    clOrderId: `CL${order.id}`,
    partyCode: party.partyCode,
    partyName: party.partyName,
    orderAccountLabel: party.accountName,
    accountName: party.accountName,
    ...(!order.nameless && { instrumentId, instrumentName, instrumentType }),
    currency,
    side,
    orderType: order.type,
    timeInForce: 'Day',
    price: order.type === 'Market' ? 0 : order.price.toNumber(),
    quantity: order.quantity,
    cumQty: filled,
    pendingQty: isOpen(order) ? pendingQuantity(order) : 0,
    avgPrice: filled === 0 ? 0 : cumFund.div(filled).dp(4).toNumber(),
    cumFund: cumFund.toNumber(),
    tradeFees: fees.toNumber(),
    deliveryFund: (side === 'Buy' ? cumFund.plus(fees) : cumFund.minus(fees)).toNumber(),
    orderStatus: order.status,
    rejectReason: order.rejectReason,
    createTime: clock.dateTime(order.createdAt),
    updateTime: clock.dateTime(order.updatedAt),
    tradeDate: clock.day(order.createdAt),
  };
}
