import type { Currency } from '@/config/currencies';
import type { OrderType } from '@/config/orderTypes';
import { MANAGER_V1, OMS_GATEWAY } from '@/services/transport/paths';
import type { Id } from '@/utils/id';
import type { Quote } from '@/utils/instrument';
import { orEmpty, post, postChange, postFixed } from './endpoint';
import { type Amount, type BackOfficePage, EMPTY_PAGE, type ResultRecord } from './records';

export type OrderSide = 'Buy' | 'Sell';

/** A swap order. */
export interface OmsOrder {
  orderId: Id;
  clOrderId?: Id;
  /** The trade account that owns the order. */
  partyCode: Id;
  partyName?: string;
  orderAccountLabel?: string;
  accountName: string;
  instrumentId?: string;
  instrumentName?: string;
  instrumentType?: string;
  currency?: Currency;
  side: OrderSide;
  orderType?: OrderType;
  timeInForce?: string;
  price?: Amount;
  quantity?: Amount;
  /** Filled so far. */
  cumQty?: Amount;
  pendingQty?: Amount;
  avgPrice?: Amount;
  cumFund?: Amount;
  tradeFees?: Amount;
  deliveryFund?: Amount;
  orderStatus: string;
  rejectReason?: string;
  /** "YYYY-MM-DD HH:mm:ss" */
  createTime?: string;
  updateTime?: string;
  tradeDate?: string;
}

/** A position in a swap account; `instrumentId` and `partyCode` together are its key. */
export interface OmsPosition {
  instrumentId?: string;
  partyCode: Id;
  instrumentName?: string;
  instrumentType?: string;
  securityExchange?: string;
  quantity?: Amount;
  availableQuantity?: Amount;
  /** The cost price. */
  dilutedCosts?: Amount;
  marketValue?: Amount;
  unRealizedPL?: Amount;
  /** A fraction. */
  profitLossRatio?: Amount;
  quote?: Quote;
}

export type PositionUnit = 'SH' | 'HK' | 'US' | 'defaultBusinessUnit';

export interface OmsPositionGroup {
  businessUnit?: PositionUnit;
  multiMarketOmsPosition?: OmsPosition[];
  sumMarketValue?: Amount;
  sumUnRealizedPL?: Amount;
}

/** The order as entered in the form. A price of 0 means that the field is empty. */
export interface OrderCalcBody {
  instrumentId: string;
  partyCode: Id;
  partyId?: Id;
  accountName?: string;
  /** The market of the instrument. */
  businessUnit: string | null;
  side: OrderSide;
  orderType: OrderType;
  price: Amount;
  quantity: number;
  /** Market orders only, as are the next three. */
  upperLimitPrice?: Amount | null;
  lastPrice?: Amount | null;
  yesterdayClosePrice?: Amount | null;
  tickSize?: Amount | null;
}

export interface OrderCalcResult {
  buyableQuantity?: Amount;
  sellableQuantity?: Amount;
  availableAmount?: Amount;
  predictiveFees?: Amount;
  tradingCurrency?: Currency;
}

export interface PlaceOrderBody {
  instrumentId: string;
  partyCode: Id;
  partyId: Id;
  accountName: string;
  side: OrderSide;
  orderType: OrderType;
  price?: Amount;
  quantity: number;
  predictiveFees?: Amount;
}

export const getHoldingListApi = orEmpty(
  post<{ options: { includeQuote: true }; partyCodes: Id[] }, OmsPositionGroup[]>(
    `${OMS_GATEWAY}/position/listMultiMarket`,
  ),
  [],
);
/** Today's orders in every state, newest first. */
export const getOrderListApi = post<{ partyCodes: Id[]; fetchCurrentOrder: true }, OmsOrder[]>(
  `${OMS_GATEWAY}/order/list`,
);
export interface OrderLogQuery {
  partyCodes: Id[];
  page: number;
  pageSize: number;
  /** Both days belong to the range. */
  orderDateStart?: string;
  orderDateEnd?: string;
  orderStatus?: string[];
}
/** Orders of the past. */
export const getOrderListNewApi = orEmpty(
  post<OrderLogQuery, BackOfficePage<OmsOrder>>(`${OMS_GATEWAY}/order/listPaged`),
  EMPTY_PAGE,
);
export const getOrderCalcApi = post<OrderCalcBody, OrderCalcResult>(`${OMS_GATEWAY}/order/calc`);

/** An answer with neither field means that it was done, whatever else it is. Read it with `outcomeOfOrder`. */
export interface OrderAnswer extends Pick<ResultRecord, 'errorCode'> {
  /** The reason of a refusal. */
  error?: string | boolean | null;
}

/** Needs the second factor of the account that the order is for: name the same `partyCode` as in the body. */
export const placeOrderApi = postChange<PlaceOrderBody, OrderAnswer>(
  `${OMS_GATEWAY}/order/placeOrder`,
  'capitalWithFactor',
);
/** Either id is enough. */
export const cancelOrderApi = postChange<
  {
    partyCode: Id;
    accountName: string;
    orderId?: Id;
    clOrderId?: Id;
  },
  OrderAnswer
>(`${OMS_GATEWAY}/order/cancelOrder`);
/** "true" hides the fees so far on the order screen. */
export const getHideCumFeesApi = postFixed<{ configValue?: string }>(`${MANAGER_V1}/globalConfig/get/hideCumFees`);
