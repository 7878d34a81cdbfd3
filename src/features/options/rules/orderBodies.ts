import type { TradeAccountRecord } from '@/services/http/api/accounts';
import type {
  BrokerOrder,
  BrokerQuote,
  CloseOptionBody,
  EnquiryLine,
  ModifyOptionOrderBody,
  OpenOptionBody,
  OptionTrade,
} from '@/services/http/api/options';
import type { OptionOrderForm } from './orderForm';
import { underlyingOf } from './positions';
import { quotedFigure } from './premium';

/** The trade account that places the order: the one for which the form was opened. */
type OrderingAccount = Pick<TradeAccountRecord, 'partyId' | 'partyName'>;

/** A validated form. */
export type CheckedForm = OptionOrderForm & { way: NonNullable<OptionOrderForm['way']> };

interface Opening {
  quote: BrokerQuote;
  line: Pick<EnquiryLine, 'nodeTag'>;
  form: CheckedForm;
  account: OrderingAccount;
}

/** An order on a broker's quote. Here `maxNotional` is the quoted size; the ordered size is in `partyAList`. */
export function openingBody({ quote, line, form, account }: Opening): OpenOptionBody {
  const { partyId, partyName } = account;
  const premium = quotedFigure(quote) ?? 0;
  const quotedSize = quote.quotedNotional ?? 0;
  const desk = quote.quotedTradingDeskId ?? '';
  const { margin = null, coupon = null } = quote;
  return {
    partyB: desk,
    partyBName: quote.quotePartyName ?? '',
    partyBTradingDeskId: desk,
    instrumentName: quote.instrumentName ?? '',
    instrumentFormat: [quote.instrumentName, quote.instrumentCode].join(' '), // either may be missing
    instrumentCode: quote.instrumentCode ?? '',
    strategyName: quote.strategyName ?? '',
    strategyId: quote.strategyId ?? '',
    effectiveDate: quote.effectiveDate ?? '',
    expiryDate: quote.expiryDate ?? '',
    subEnquiryId: quote.subEnquiryId ?? '',
    maxNotional: quotedSize,
    maxNotionalFormat: `${quotedSize}万元`,
    termWithUnit: quote.termWithType ?? '',
    termWithUnitShow: quote.termWithType ?? '',
    premium,
    premiumFormat: `${premium}%`,
    quoteId: quote.quoteId,
    version: quote.version ?? 0,
    orderStrategy: form.way,
    partyAList: [{ partyId, partyName, orderNotional: form.size, partyTradingDeskId: partyId }],
    marginFormat: `${margin}%`, // the back office expects "null%" for "none"
    couponFormat: `${coupon}%`,
    operator: partyId,
    operatorName: partyName,
    operatorTradingDeskId: partyId,
    builtIn: true,
    productType: quote.productType || 'VANILLA',
    margin,
    coupon,
    twapAbsoluteMin: form.way === 'TWAP' ? form.minutes : '',
    nodeTag: line.nodeTag || 'default-node-tag',
    ...(form.way === 'LIMITED_ORDER' && { ceilingPrice: form.limitPrice }),
  };
}

interface Closing {
  position: OptionTrade;
  /** The closable size at the time of submission, in yuan. */
  closable: number;
  form: CheckedForm;
  account: OrderingAccount;
}

/** An order that closes a position. Here `maxNotional` is the size to close, in 万, and `tradeNotional` is in yuan. */
export function closingBody({ position, closable, form, account }: Closing): CloseOptionBody {
  const { partyId, partyName } = account;
  const { instrumentId, instrumentName } = underlyingOf(position);
  return {
    tradeId: position.tradeId,
    operator: partyId,
    instrumentCode: instrumentId,
    instrumentName: instrumentName ?? '',
    strategyName: position.strategyName ?? '',
    partyAList: [{ partyId, partyName, partyTradingDeskId: partyId }],
    brokerOrderType: 'UNWIND',
    tradeNotional: closable,
    maxNotional: form.size,
    orderStrategy: form.way,
    isAbsolute: false,
    productType: position.productType ?? '',
    ...(form.way === 'LIMITED_ORDER' && { ceilingPrice: Number(form.limitPrice) }),
    ...(form.way === 'TWAP' && { twapAbsoluteMin: form.minutes }),
  };
}

/** The common fields of all decisions about an order. The operator is the order's own party. */
export const decisionBody = (order: BrokerOrder, comments: string) => ({
  id: order.id,
  operator: order.partyA ?? '',
  operatorName: order.partyAName ?? '',
  operatorTradingDeskId: order.partyATradingDeskId ?? '',
  comments,
});

interface Change {
  order: BrokerOrder;
  form: CheckedForm;
  account: OrderingAccount;
}

/** The change of an order of either kind. */
export const changeBody = ({ order, form, account: { partyId, partyName } }: Change): ModifyOptionOrderBody => ({
  partyAName: partyName,
  partyBName: order.partyBName ?? '',
  instrumentName: order.instrumentName ?? '',
  strategyName: order.strategyName ?? '',
  premium: order.premium ?? 0,
  effectiveDate: order.effectiveDate ?? '',
  termWithUnit: order.termWithUnit ?? '',
  expiryDate: order.expiryDate ?? '',
  orderNotional: form.size,
  orderStrategy: form.way,
  twapInfo: null,
  id: order.id,
  operator: partyId,
  operatorName: partyName,
  operatorTradingDeskId: partyId,
  lockPeriod: 0,
  ...(form.way === 'LIMITED_ORDER' && { ceilingPrice: form.limitPrice }),
  ...(form.way === 'TWAP' && { twapAbsoluteMin: form.minutes }),
});
