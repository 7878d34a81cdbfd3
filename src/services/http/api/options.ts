import type { Currency } from '@/config/currencies';
import {
  BACK_OFFICE,
  BROKER_ORDERS,
  COMMON_DATA,
  MANAGER,
  OPTION_CONFIG,
  ORDER_SERVICE,
  TRADING_SERVICE,
} from '@/services/transport/paths';
import type { Id } from '@/utils/id';
import type { Quote } from '@/utils/instrument';
import { get, getFixed, orEmpty, post, postChange, postFixed } from './endpoint';
import type { Amount, BackOfficePage, OptionAnswer } from './records';

/*
 * Sizes are in 10,000 yuan in enquiries, quotes and orders, and in yuan in positions. Premiums and quoted prices are
 * percents, `initialPremiumRate` is a fraction.
 */

// Enquiries: the user asks, brokers quote

export interface OptionStrategy {
  id: Id;
  strategyName: string;
}

export interface EnquiryOrderBody {
  /** Each the instrument's name, a blank and its id. */
  instrumentList: string[];
  strategyList: { id: Id; name: string }[];
  termWithTypeList: string[];
  enquiryNotional: string;
  /** The asking trade account. */
  enquiryParty: { id: Id; userName: string };
  optionType: 'VANILLA';
  otherRules?: string[];
  termType: 2;
  switcher: false;
}

export type EnquiryStatus = 'CREATED' | 'REPLIED' | 'ORDERED' | 'CANCELLED';

/** One line of an enquiry. "REPLIED" without a price means that the broker passed. */
export interface EnquiryLine {
  subOrderId: Id;
  /** The enquiry's id. */
  orderId: Id;
  quoteId?: Id;
  strategyName?: string;
  termWithType?: string;
  productType?: string;
  nodeTag?: string;
  enquiryOrderStatus: EnquiryStatus;
  quotedPrice?: number | null;
  quotedNotional?: number | null;
  orderDTOS?: { orderNotional: Amount }[];
  createdAt?: string;
  orderCreatedAt?: string;
  instrumentTradingCurrency?: Currency;
  quote?: Quote;
  additionalInfo?: {
    ENQUIRY_NOTIONAL?: Amount;
    STRATEGY?: { detail?: { dataSource?: { optionalData?: { expectationType?: string } }[] } };
  };
}

export interface EnquiryOrder {
  instrumentCode?: string;
  instrumentName?: string;
  subOrderList?: EnquiryLine[];
}

export type EnquiryQuery = {
  pageSize: number;
  page: number;
  datetimeSort: 'desc';
  today: boolean;
  /** The instrument id, URI-encoded and then in base64. */
  instrumentCodeList?: string;
};

export interface BrokerQuote {
  quoteId: Id;
  version: number;
  subEnquiryId: Id;
  /** The broker. */
  quotePartyName: string;
  quotedTradingDeskId: Id;
  instrumentName: string;
  instrumentCode?: string;
  strategyName: string;
  strategyId: Id;
  strategyDTO?: { builtIn?: boolean };
  termWithType: string;
  effectiveDate: string;
  expiryDate: string;
  quotedPrice?: number;
  quotedNotional?: number;
  enquiryNotional?: number;
  totalNotional?: number;
  margin?: number;
  coupon?: number;
  /** The rate of products that pay a participation before knocking in. */
  riseBeforeKnockingIn?: number;
  capPrice?: number;
  productType: string;
}

export const getOptionStrategyListApi = get<{ productType: 'VANILLA' }, OptionAnswer<OptionStrategy[]>>(
  `${OPTION_CONFIG}/strategies/strategy-details`,
);
export const createEnquiryOrderApi = postChange<EnquiryOrderBody, OptionAnswer>(
  `${TRADING_SERVICE}/enquiry-order/createEnquiryOrder`,
  'either',
);
export const queryEnquiryOrderApi = get<EnquiryQuery, OptionAnswer<{ list?: EnquiryOrder[] }>>(
  `${TRADING_SERVICE}/enquiry-order/queryEnquiryOrder`,
  'trade',
);
export const getOptionQuoteApi = get<{ quoteId: Id }, OptionAnswer<{ currentQuote?: BrokerQuote }>>(
  `${TRADING_SERVICE}/brokers/quotes/:quoteId`,
  'trade',
  ({ quoteId }) => ({ at: { quoteId } }),
);

// Orders

export type OptionOrderStrategy =
  | 'MARKET_ORDER'
  | 'LIMITED_ORDER'
  | 'TWAP'
  | 'VWAP'
  | 'CLOSING_PRICE'
  | 'OPENING_CALL_AUCTION'
  | 'CLOSING_CALL_AUCTION';

export type BrokerOrderEvent =
  'VIEW' | 'INFO_MODIFICATION' | 'CANCEL' | 'MODIFICATION_AUDIT' | 'AUDIT_PASS' | 'AUDIT_REJECT';

export interface BrokerOrder {
  /** The server's key; the number that users see is `orderId`. */
  id: Id;
  orderId: Id;
  tradeId?: Id;
  quoteId?: Id;
  brokerOrderType: string;
  currentState: string;
  instrumentCode?: string;
  instrumentName?: string;
  instrumentTradingCurrency?: Currency;
  strategyName?: string;
  termWithUnit?: string;
  productType?: string;
  effectiveDate?: string;
  expiryDate?: string;
  premium?: number;
  orderNotional?: Amount;
  executeNotional?: Amount;
  orderStrategy?: OptionOrderStrategy;
  ceilingPrice?: Amount;
  twapStartTime?: string;
  twapEndTime?: string;
  twapAbsoluteMin?: Amount;
  initialSpot?: number;
  /** The fill price of an opening order; other orders have `clientExecutePrice`. */
  clientInitialSpot?: number;
  clientExecutePrice?: number;
  premiumFee?: number;
  clientSettlementAmount?: number;
  createAt?: string;
  latestComments?: string;
  quote?: Quote;
  /** The customer's side; party B is the broker. */
  partyA?: Id;
  partyAName?: string;
  partyATradingDeskId?: Id;
  partyBName?: string;
  /** Exactly what the user may do with the order now. */
  nextOperations?: { eventType: BrokerOrderEvent }[];
}

interface Operator {
  /** The party id of the trade account whose token goes along. */
  operator: Id;
  operatorName?: string;
  operatorTradingDeskId?: Id;
}

interface OrderLimits {
  orderStrategy: OptionOrderStrategy;
  /** Limit orders only. */
  ceilingPrice?: Amount;
  /** TWAP orders only. */
  twapAbsoluteMin?: Amount;
}

/** An order on a broker's quote. Its size is `partyAList[0].orderNotional`; `maxNotional` is the quote's. */
export interface OpenOptionBody extends Operator, OrderLimits {
  quoteId: Id;
  version: number;
  subEnquiryId: Id;
  instrumentCode: string;
  instrumentName: string;
  strategyId: Id;
  strategyName: string;
  effectiveDate: string;
  expiryDate: string;
  termWithUnit: string;
  premium: number;
  productType: string;
  margin: number | null;
  coupon: number | null;
  nodeTag: string;
  builtIn: boolean;
  partyB: Id;
  partyBName: string;
  partyBTradingDeskId: Id;
  maxNotional: Amount;
  partyAList: { partyId: Id; partyName: string; orderNotional: string; partyTradingDeskId: Id }[];
  /** Copies of the fields above as texts. */
  instrumentFormat: string;
  maxNotionalFormat: string;
  premiumFormat: string;
  marginFormat: string;
  couponFormat: string;
  termWithUnitShow: string;
}

/** Closes a position. Here `maxNotional` is the size to close and `tradeNotional` what could be closed, in yuan. */
export interface CloseOptionBody extends Operator, OrderLimits {
  brokerOrderType: 'UNWIND';
  tradeId: Id;
  tradeNotional: Amount;
  maxNotional: string;
  instrumentCode: string;
  instrumentName: string;
  strategyName: string;
  productType: string;
  isAbsolute: false;
  partyAList: { partyId: Id; partyName: string; partyTradingDeskId?: Id }[];
}

export interface ModifyOptionOrderBody extends Operator, OrderLimits {
  id: Id;
  partyAName?: string;
  partyBName?: string;
  instrumentName: string;
  strategyName?: string;
  premium?: number;
  effectiveDate?: string;
  expiryDate?: string;
  termWithUnit?: string;
  orderNotional: string;
  twapInfo: null;
  lockPeriod: 0;
}

export interface OrderModification {
  modifyAttribute?: string;
  initialValue?: Amount | null;
  modifiedValue?: Amount | null;
  /** Names of the field; `fieldName` takes precedence. */
  fieldName?: string;
  label?: string;
}
/** A list, a list under `records`, or one modification per name of its field. */
export type OrderModifications =
  OrderModification[] | { records: OrderModification[] } | Record<string, OrderModification | null>;

type Decision = Operator & { id: Id; comments?: string };
type Approval = Decision & { role: 'PARTY_A' };
type Refusal = Decision & { issue: 'reject' };

export type BrokerOrderQuery = {
  today: boolean;
  pageSize: number;
  page: number;
  datetimeSort: 'desc';
  status?: string;
  instrumentCode?: string[];
};

/** The free buying power, in yuan. */
export const getCapitalInfoApi = postFixed<{ availablePurchasePower?: number | null }>(
  `${MANAGER}/option-capital/query`,
  'trade',
);
/** Opens or closes a position. Needs the trade account's second factor. */
export const submitOrderApi = postChange<OpenOptionBody | CloseOptionBody, OptionAnswer>(
  `${MANAGER}/option-order`,
  'trade',
);
export const getOptionPlaceOrderListApi = get<BrokerOrderQuery, OptionAnswer<{ list?: BrokerOrder[]; total?: number }>>(
  `${BROKER_ORDERS}/list`,
  'trade',
);
export const modifySubmitOrderApi = postChange<ModifyOptionOrderBody, OptionAnswer>(
  `${BROKER_ORDERS}/modifyInfo`,
  'trade',
);
export const optionCancelOrderApi = postChange<Decision, OptionAnswer>(`${BROKER_ORDERS}/cancel`, 'trade');
/** What the broker wants to change in an order. */
export const getOrderModifyInfosApi = get<Id, OptionAnswer<OrderModifications>>(
  `${BROKER_ORDERS}/getModifyInfos/:id`,
  'trade',
  (id) => ({ at: { id } }),
);
export const auditPassModifyInfoApi = postChange<Approval, OptionAnswer>(
  `${BROKER_ORDERS}/auditPassModifyInfo`,
  'trade',
);
export const auditRejectModifyInfoApi = postChange<Refusal, OptionAnswer>(
  `${BROKER_ORDERS}/auditRejectModifyInfo`,
  'trade',
);
export const auditPassOrderApi = postChange<Approval, OptionAnswer>(`${BROKER_ORDERS}/auditPass`, 'trade');
export const auditRejectOrderApi = postChange<Refusal, OptionAnswer>(`${BROKER_ORDERS}/auditReject`, 'trade');
/** The smallest size per product. */
export const getScaleLimitConfigListApi = getFixed<OptionAnswer<{ productType: string; minScale: number }[]>>(
  `${ORDER_SERVICE}/protect/v2/scale-limit-config/list`,
);

// Positions

export interface OptionTrade {
  id: Id;
  tradeId: Id;
  /** The contract number that users see. */
  tradeConfirmationId?: Id;
  counterpartyId?: Id;
  orderId?: Id;
  /** One calendar's id. */
  calendarIds?: Id;
  contractStatus: 'LIVE' | 'CLOSE';
  productType?: string;
  strategyName?: string;
  term?: string;
  instrumentId?: string;
  notional?: number;
  initialNotional?: number;
  tradeNotional?: number;
  initialPremium?: number;
  initialPremiumRate?: number | null;
  currentPrice?: number;
  exercisePrice?: number;
  breakEvenPoint?: number;
  /** Percents, unlike the rates above. */
  exercisePriceDelta?: number;
  breakEvenPointDelta?: number;
  estimatedNetProfit?: number | null;
  settledNetProfit?: number | null;
  positionValuation?: number | null;
  initialDate?: string;
  dueDate?: string;
  products?: {
    instrumentId?: string;
    instrumentName?: string;
    dueDate?: string;
    initialPremiumRate?: number;
    securityExchange?: string;
    exchange?: string;
    underlyingSecurities?: { initialPrice?: number }[];
  }[];
}

export interface OptionTradeQuery {
  page: number;
  pageSize: number;
  contractStatus?: 'LIVE' | 'CLOSE';
  /** "YYYY-MM-DD"; both days belong to the range. */
  dueDateFrom?: string;
  dueDateTo?: string;
  instrumentIds?: string[];
  tradeIds?: Id[];
}

export interface UnwindEvent {
  unwindDate: string;
  underlyingAssetPrice?: number;
  unwindNotional?: number;
  unwindSettlementAmount?: number;
}

export interface TradingCalendar {
  id: Id;
  calendarName: string;
  /** "YYYY-MM-DD" */
  businessDays?: { businessDay: string }[];
  holidays?: { holiday: string }[];
}

export const findTradePagedApi = post<OptionTradeQuery, { data?: { page?: OptionTrade[] }; error?: string }>(
  `${COMMON_DATA}/trade/findTradePaged`,
  'trade',
);
/** How far a position was closed already. */
export const unwindTradeEventApi = orEmpty(
  post<{ tradeIds: Id[]; counterpartyIds: Id[] }, { data?: UnwindEvent[] | null; error?: string }>(
    `${COMMON_DATA}/trade/unwindTrade-event`,
    'trade',
  ),
  {},
);
/** What can still be closed, in yuan; none = nothing. */
export const unwindTradeNotionalApi = post<
  { tradeIds: Id[]; orderIdList: Id[]; counterpartyIds?: Id[] },
  { data?: number; error?: string }
>(`${COMMON_DATA}/trade/unwindTrade-notional`, 'trade');
export const getCalendarListApi = postFixed<TradingCalendar[]>(
  `${BACK_OFFICE}/reference-data-service/calendar/list-all-calendars-details`,
  'trade',
);
export const getCapitalStatusApi = postFixed<{ data?: unknown[] }>(
  `${COMMON_DATA}/capital/status/external/list`,
  'capital',
  { body: { partyIds: [] } },
);
/** The one path outside "/api". */
export const getUnwindContractIdApi = post<Record<string, unknown>, BackOfficePage<unknown>>(
  '/zun/trade-service/findTradesPaged',
  'trade',
);
