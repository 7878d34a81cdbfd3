import type { OrderType } from '@/config/orderTypes';
import { getOrderCalcApi, type OrderCalcBody, type OrderCalcResult, type OrderSide } from '@/services/http/api/orders';
import type { ApiCall } from '@/services/http/types';
import { quoteBoard } from '@/stores/market/quoteBoard';
import { type Id, isSameId } from '@/utils/id';
import { splitInstrumentId } from '@/utils/instrument';
import { type DecimalValue, readDecimal, withoutSeparators } from '@/utils/number';

interface CalculatedOrder {
  instrumentId: string;
  account: { partyCode: Id; partyId?: Id; accountName?: string };
  side: OrderSide;
  orderType: OrderType;
  price: string;
  quantity: string;
  /** The tick size. */
  tick: string;
}

const numberOrNull = (value: DecimalValue) => readDecimal(value)?.toNumber() ?? null;

/** The request for the calculation of maximum and fees. */
export const calculationBody = ({ instrumentId, account, tick, ...order }: CalculatedOrder): OrderCalcBody => ({
  instrumentId,
  price: order.price || 0,
  partyCode: account.partyCode,
  side: order.side,
  quantity: numberOrNull(order.quantity) ?? 0,
  accountName: account.accountName,
  partyId: account.partyId,
  orderType: order.orderType,
  ...(order.orderType === 'Market' && { tickSize: numberOrNull(tick) }),
  businessUnit: splitInstrumentId(instrumentId).market || null,
});

/** Calculates what the account can buy or sell with an order; a market order at the latest prices. */
export const calculate: ApiCall<OrderCalcBody, OrderCalcResult> = async (order, options) => {
  const { highLimited, latestPrice, yesterdayClosePrice } = quoteBoard.quoteOf(order.instrumentId) ?? {};
  const prices = {
    upperLimitPrice: numberOrNull(highLimited),
    lastPrice: numberOrNull(latestPrice),
    yesterdayClosePrice: numberOrNull(yesterdayClosePrice),
  };
  const answer = await getOrderCalcApi({ ...order, ...(order.orderType === 'Market' && prices) }, options);
  const hasResult = Object.keys(answer.data ?? {}).length > 0;
  return { ...answer, data: hasResult ? withoutSeparators(answer.data) : null };
};

/** A result, and the order that it belongs to. */
export interface HeldResult {
  order: OrderCalcBody;
  result: OrderCalcResult;
  /** The customer has sent something since, such as an order, which changes what the account can buy and sell. */
  isOutdated?: boolean;
  /** The maximum may be too high for the present order, and couldn't be calculated again. */
  isMaximumOld?: boolean;
}

export const isSameSubject = (one: OrderCalcBody, other: OrderCalcBody) =>
  isSameId(one.partyCode, other.partyCode) && one.instrumentId === other.instrumentId;

const isSamePrice = (one: OrderCalcBody, other: OrderCalcBody) =>
  isSameSubject(one, other) && one.orderType === other.orderType && one.price === other.price;

const isSameOrder = (one: OrderCalcBody, other: OrderCalcBody) =>
  isSamePrice(one, other) && one.side === other.side && one.quantity === other.quantity;

/** The latest result for this account and instrument, otherwise an empty one. Fees belong to a single order. */
export function resultAbout(wanted: OrderCalcBody | undefined, held: HeldResult | null | undefined): OrderCalcResult {
  if (!wanted || !held || !isSameSubject(wanted, held.order)) return {};
  const { predictiveFees, buyableQuantity, ...result } = held.result;
  return {
    ...result,
    ...(!held.isMaximumOld && { buyableQuantity }),
    ...(isSameOrder(wanted, held.order) && { predictiveFees }),
  };
}

/** What is left of a result when the calculation for the wanted order has failed. */
export const afterFailure = (wanted: OrderCalcBody, held: HeldResult): HeldResult => ({
  ...held,
  isMaximumOld: held.isOutdated || !isSamePrice(wanted, held.order),
});
