import type { OrderType } from '@/config/orderTypes';
import type { TickSizes } from '@/services/http/api/market';
import type { OrderCalcResult, OrderSide } from '@/services/http/api/orders';
import { type Instrument, type Quote, splitInstrumentId } from '@/utils/instrument';
import { formatPriceWithPadding, priceDecimals, readPrice } from '@/utils/instrumentPrice';
import { type DecimalValue, isPositive, preciseTimesWithBigNumber, readDecimal } from '@/utils/number';

/** The values of one side as decimal texts; '' for an empty field. */
export interface SideValues {
  /** Undefined until there is a quote to start with. */
  price: string | undefined;
  quantity: string;
}

/**
 * The values of both sides. Tick size and amount are derived from them. A text that is still being typed stays in its
 * field.
 */
export interface OrderForm extends Record<OrderSide, SideValues> {
  instrumentId: string;
  side: OrderSide;
  /** Both sides share it. */
  orderType: OrderType;
  /** The price filled in from a cached quote. The first new quote replaces it. */
  oldPrice?: string;
  /** The minimum quantity that was filled in; 0 for none. */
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

/** The initial price of the form; '' without one. */
export function startPrice({ latestPrice, yesterdayClosePrice }: Quote = {}): string {
  const price = readPrice(latestPrice ?? yesterdayClosePrice);
  return price?.gt(0) ? price.toFixed() : '';
}

/**
 * Updates the form for the instrument and its quote. Another instrument clears the prices. The first known price, and
 * later the first new one, is filled in unless the customer has entered another. Quantities are kept, unless the
 * minimum quantity has changed. Returns the same object if nothing changes.
 */
export function fitForm(
  form: OrderForm,
  instrument: Instrument,
  { quote, isNew }: { quote?: Quote; isNew: boolean },
): OrderForm {
  const fitting = withMinimumQuantity(withInstrument(form, instrument.instrumentId), instrument);
  const price = startPrice(quote);
  return price ? withStartPrice(fitting, { price, isNew }) : fitting;
}

function withInstrument(form: OrderForm, instrumentId: string): OrderForm {
  if (form.instrumentId === instrumentId) return form;
  return {
    ...form,
    instrumentId,
    isQuantityChosen: false,
    oldPrice: undefined,
    Buy: { ...form.Buy, price: undefined },
    Sell: { ...form.Sell, price: undefined },
  };
}

function withMinimumQuantity(form: OrderForm, { minTradingUnit = 0 }: Instrument): OrderForm {
  if (minTradingUnit <= 0 || minTradingUnit === form.filledUnit || form.isQuantityChosen) return form;
  const quantity = String(minTradingUnit);
  return { ...form, filledUnit: minTradingUnit, Buy: { ...form.Buy, quantity }, Sell: { ...form.Sell, quantity } };
}

function withStartPrice(form: OrderForm, { price, isNew }: { price: string; isNew: boolean }): OrderForm {
  const { oldPrice, Buy, Sell } = form;
  const replacesOld = isNew && oldPrice !== undefined;
  if (!replacesOld && Buy.price !== undefined && Sell.price !== undefined) return form;
  const filled = (values: SideValues) => {
    const isUntouched = values.price === undefined || (replacesOld && values.price === oldPrice);
    return isUntouched ? { ...values, price } : values;
  };
  return { ...form, oldPrice: isNew ? undefined : price, Buy: filled(Buy), Sell: filled(Sell) };
}

const DEFAULT_TICK = 0.01;

/** The tick size at a price, from the market's table. The instrument's own tick size is the fallback. */
export function tickSizeAt(
  price: DecimalValue,
  { ranges, defaultTickSize }: TickSizes,
  instrument: Instrument,
): string {
  const value = readDecimal(price);
  const range =
    value &&
    ranges?.find(({ low, high }) => value.gte(readDecimal(low) ?? 0) && value.lt(readDecimal(high) ?? Infinity));
  const tick = [range?.tickSize, defaultTickSize, instrument.tickSize].find(isPositive);
  return readDecimal(tick ?? DEFAULT_TICK)?.toFixed() ?? '';
}

/** The number of decimals of prices in the form. Some instrument types always have three. */
export const formDecimals = (tick: string, type: string | undefined): number =>
  priceDecimals(undefined, type) === 3 ? 3 : (readDecimal(tick)?.dp() ?? 2);

/** Corrects a price to the daily limits, which only mainland instruments have. */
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

/** The difference to the latest price, for the hint above the field. There is none for Hong Kong. */
export function distanceText(price: string, latestPrice: number | undefined, instrumentId: string): string {
  const [value, latest] = [readDecimal(price), readDecimal(latestPrice)];
  if (!value?.gt(0) || !latest?.gt(0) || splitInstrumentId(instrumentId).market === 'HK') return '';
  const percent = value.minus(latest).div(latest).times(100).dp(2);
  if (percent.isZero()) return '';
  return `${percent.gt(0) ? '高' : '低'}于当前价${percent.abs().toFixed(2)}%`;
}

/** The minimum quantity of a side. A smaller position can still be sold. */
export function smallestQuantity(
  side: OrderSide,
  { minTradingUnit }: Instrument,
  calculation: OrderCalcResult,
): string {
  const unit = readDecimal(minTradingUnit || 1);
  const held = readDecimal(calculation.sellableQuantity);
  return (side === 'Sell' && held?.gt(0) && unit && held.lt(unit) ? held : unit)?.toFixed() ?? '1';
}

/** The quantity for a fraction of the maximum, in whole lots. Selling the whole position includes an odd lot. */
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
  /** For the estimated amount of a market order. */
  latestPrice?: number;
}

/** Quantity times price, exactly; null without a price. */
export function estimatedAmount({ orderType, price, quantity, latestPrice }: PricedOrder): string | null {
  const value = readDecimal(orderType === 'Market' ? latestPrice : price);
  return value?.gt(0) ? preciseTimesWithBigNumber(readDecimal(quantity) ?? 0, value) : null;
}

/** A price with trailing zeros, as it is shown and sent. */
export const paddedPrice = (price: string | undefined, decimals: number): string =>
  price ? formatPriceWithPadding(price, decimals) : '';
