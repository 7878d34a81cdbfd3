import type { OrderType } from '@/config/orderTypes';
import type { TickSizes } from '@/services/http/api/market';
import type { OrderCalcBody, OrderCalcResult, OrderSide } from '@/services/http/api/orders';
import { type Instrument, type Quote, splitInstrumentId } from '@/utils/instrument';
import { formatPriceWithPadding, priceDecimals } from '@/utils/instrumentPrice';
import { type DecimalValue, isPositive, preciseTimesWithBigNumber, readDecimal } from '@/utils/number';

/** What the customer has entered for one side. Decimal texts, '' for an empty field. */
export interface SideValues {
  /** Undefined until the market has a price to start with. */
  price: string | undefined;
  quantity: string;
}

/**
 * The committed values of both sides. What follows from them, as step and amount, is derived; what is being typed stays in
 * its field.
 */
export interface OrderForm extends Record<OrderSide, SideValues> {
  instrumentId: string;
  side: OrderSide;
  /** Both sides share it. */
  orderType: OrderType;
  /** The price filled in from a quote that may be old. It gives way to the first new one. */
  oldPrice?: string;
  /** The smallest order with which the quantities were filled in, 0 before. */
  filledUnit: number;
  /** The customer has chosen a quantity for this instrument. */
  isQuantityChosen: boolean;
}

export const emptyOrderForm = (side: OrderSide, orderType: OrderType): OrderForm => ({
  instrumentId: '',
  side,
  orderType,
  filledUnit: 0,
  isQuantityChosen: false,
  Buy: { price: undefined, quantity: '' },
  Sell: { price: undefined, quantity: '' },
});

/** The price that a form starts with, '' when the market has none. */
export function startPrice({ latestPrice, yesterdayClosePrice }: Quote = {}): string {
  const price = readDecimal(latestPrice ?? yesterdayClosePrice);
  return price?.gt(0) ? price.toFixed() : '';
}

/**
 * The form for the instrument on screen: another one takes the old prices away, the first price known, and once more the
 * first new one, fills in what the customer has not chosen. Quantities stay, unless the smallest order is another. A form
 * that fits is handed back as it is.
 */
export function fitForm(
  form: OrderForm,
  { instrumentId, minTradingUnit = 0 }: Instrument,
  { quote, isNew }: { quote?: Quote; isNew: boolean },
): OrderForm {
  let fitting = form;
  if (form.instrumentId !== instrumentId) {
    fitting = {
      ...form,
      instrumentId,
      isQuantityChosen: false,
      oldPrice: undefined,
      Buy: { ...form.Buy, price: undefined },
      Sell: { ...form.Sell, price: undefined },
    };
  }
  if (minTradingUnit > 0 && minTradingUnit !== fitting.filledUnit && !fitting.isQuantityChosen) {
    const quantity = String(minTradingUnit);
    fitting = {
      ...fitting,
      filledUnit: minTradingUnit,
      Buy: { ...fitting.Buy, quantity },
      Sell: { ...fitting.Sell, quantity },
    };
  }
  const first = startPrice(quote);
  const { oldPrice, Buy, Sell } = fitting;
  const isFirstNew = isNew && oldPrice !== undefined;
  if (first && (isFirstNew || Buy.price === undefined || Sell.price === undefined)) {
    const isOpen = ({ price }: SideValues) => price === undefined || (isFirstNew && price === oldPrice);
    const filled = (values: SideValues) => (isOpen(values) ? { ...values, price: first } : values);
    fitting = { ...fitting, oldPrice: isNew ? undefined : first, Buy: filled(Buy), Sell: filled(Sell) };
  }
  return fitting;
}

const DEFAULT_TICK = 0.01;

/** The smallest step of a price. While the table of the market is not there, the instrument's own has to do. */
export function tickSizeAt(
  price: DecimalValue,
  { ranges, defaultTickSize }: TickSizes,
  instrument: Instrument,
): string {
  const value = readDecimal(price);
  const range = value && ranges?.find(({ low, high }) => value.gte(low ?? 0) && (high == null || value.lt(high)));
  const tick = [range?.tickSize, defaultTickSize, instrument.tickSize].find(isPositive);
  return readDecimal(tick ?? DEFAULT_TICK)?.toFixed() ?? '';
}

/** How many decimals the form writes a price with. Some kinds have three whatever the step is. */
export const formDecimals = (tick: string, type: string | undefined): number =>
  priceDecimals(undefined, type) === 3 ? 3 : (readDecimal(tick)?.dp() ?? 2);

/** The price as an order may carry it: shares of the mainland have limits for each day. */
export function keepWithinLimits(
  price: string,
  quote: Quote | undefined,
  { instrumentId, instrumentType }: Instrument,
): { price: string; correction?: string } {
  const value = readDecimal(price);
  if (!value || value.isZero() || !['SH', 'SZ'].includes(splitInstrumentId(instrumentId).market)) return { price };
  const limitOf = (limit: number | undefined) => {
    const number = readDecimal(limit)?.dp(priceDecimals(instrumentId, instrumentType ?? quote?.type));
    return number?.gt(0) ? number.toFixed() : undefined;
  };
  const [highest, lowest] = [limitOf(quote?.highLimited), limitOf(quote?.lowLimited)];
  if (highest && value.gt(highest)) {
    return { price: highest, correction: `${price}大于涨停价${highest}，已矫正为涨停价` };
  }
  if (lowest && value.lt(lowest)) return { price: lowest, correction: `${price}小于跌停价${lowest}，已矫正为跌停价` };
  return { price };
}

/** How far a price lies from the latest one, for the bubble above the field. Hong Kong's shows none. */
export function distanceText(price: string, latestPrice: number | undefined, instrumentId: string): string {
  const [value, latest] = [readDecimal(price), readDecimal(latestPrice)];
  if (!value?.gt(0) || !latest?.gt(0) || splitInstrumentId(instrumentId).market === 'HK') return '';
  const percent = value.minus(latest).div(latest).times(100).dp(2);
  if (percent.isZero()) return '';
  return `${percent.gt(0) ? '高' : '低'}于当前价${percent.abs().toFixed(2)}%`;
}

/** The smallest order of a side. What is left of a broken lot may be sold. */
export function smallestQuantity(
  side: OrderSide,
  { minTradingUnit }: Instrument,
  calculation: OrderCalcResult,
): string {
  const unit = readDecimal(minTradingUnit || 1);
  const held = readDecimal(calculation.sellableQuantity);
  return (side === 'Sell' && held?.gt(0) && unit && held.lt(unit) ? held : unit)?.toFixed() ?? '1';
}

/** The quantity for a share of what can be bought or sold; a whole holding is sold with its broken lot. */
export function shareOfMaximum(
  side: OrderSide,
  divisor: number,
  { lotSize, minTradingUnit }: Instrument,
  { buyableQuantity, sellableQuantity }: OrderCalcResult,
): string {
  const maximum = readDecimal(side === 'Buy' ? buyableQuantity : sellableQuantity);
  if (!maximum?.gt(0)) return '0';
  if (side === 'Sell' && divisor === 1) return maximum.toFixed();
  const lot = lotSize || 100;
  const quantity = maximum.div(divisor).div(lot).dp(0, 1).times(lot); // 1: rounded down
  const unit = minTradingUnit || 1;
  if (quantity.isZero() || maximum.lt(unit)) return '0';
  return (quantity.lt(unit) ? readDecimal(unit) : quantity)?.toFixed() ?? '0';
}

interface PricedOrder {
  orderType: OrderType;
  price: string;
  quantity: string;
  /** What a market order will cost is estimated with it. */
  latestPrice?: number;
}

/** Quantity times price, exactly; null without a price. */
export function estimatedAmount({ orderType, price, quantity, latestPrice }: PricedOrder): string | null {
  const value = readDecimal(orderType === 'Market' ? latestPrice : price);
  return value?.gt(0) ? preciseTimesWithBigNumber(readDecimal(quantity) ?? 0, value) : null;
}

interface CalculatedOrder extends Omit<PricedOrder, 'latestPrice'> {
  instrument: Instrument;
  account: { partyCode: string; partyId?: string; accountName?: string };
  side: OrderSide;
  quote?: Quote;
  tick: string;
}

/** What the server is asked about the order in the form. */
export function calculationBody({ instrument, account, quote, tick, ...order }: CalculatedOrder): OrderCalcBody {
  const { instrumentId } = instrument;
  const numberOrNull = (value: DecimalValue) => readDecimal(value)?.toNumber() ?? null;
  return {
    instrumentId,
    price: order.price || 0,
    partyCode: account.partyCode,
    side: order.side,
    quantity: order.quantity || 0,
    accountName: account.accountName,
    partyId: account.partyId,
    orderType: order.orderType,
    ...(order.orderType === 'Market' && {
      upperLimitPrice: numberOrNull(quote?.highLimited),
      lastPrice: numberOrNull(quote?.latestPrice),
      yesterdayClosePrice: numberOrNull(quote?.yesterdayClosePrice),
      tickSize: numberOrNull(tick),
    }),
    businessUnit: splitInstrumentId(instrumentId).market || null,
  };
}

/** A price of the form as it is shown and sent. */
export const paddedPrice = (price: string | undefined, decimals: number): string =>
  price ? formatPriceWithPadding(price, decimals) : '';
