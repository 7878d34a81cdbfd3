import { useState } from 'react';
import { FIXED_ORDER_TYPE_MAP, type OrderType } from '@/config/orderTypes';
import type { OrderSide } from '@/services/http/api/orders';
import { useAppStore } from '@/stores/app';
import { useIsQuoteNew, useQuote } from '@/stores/market/useQuotes';
import type { Instrument } from '@/utils/instrument';
import {
  emptyOrderForm,
  fitForm,
  formDecimals,
  keepWithinLimits,
  paddedPrice,
  type SideValues,
  startPrice,
  tickSizeAt,
} from './orderForm';
import { useTickSizes } from './useTickSizes';

interface OrderFormOptions {
  firstSide: OrderSide;
  /** While an order from this form is running, new quotes fill in nothing. */
  isOrdering: boolean;
}

/** The state of the order form, with the values derived from it. */
export function useOrderForm(instrument: Instrument, { firstSide, isOrdering }: OrderFormOptions) {
  const setting = useAppStore((state) => state.systemConfig.systemVariable.SWAP_ORDER_TYPE);
  const fixedType = FIXED_ORDER_TYPE_MAP[setting];
  const quote = useQuote(instrument.instrumentId, (latest) => latest);
  const isNew = useIsQuoteNew(instrument.instrumentId);
  const table = useTickSizes(instrument);
  /** Changes when a value is set from outside its field. The fields then remount and drop what is being typed. */
  const [revision, setRevision] = useState(0);
  const [held, setForm] = useState(() => emptyOrderForm(firstSide, 'Limit'));
  const form = isOrdering ? held : fitForm(held, instrument, { quote, isNew });
  if (form !== held) setForm(form);

  const { side } = form;
  const orderType = fixedType ?? form.orderType;
  const entered = form[side].price ?? '';
  const tick = tickSizeAt(entered || startPrice(quote), table, instrument);
  const decimals = formDecimals(tick, instrument.instrumentType ?? quote?.type);
  const price = paddedPrice(keepWithinLimits(entered, quote, instrument).price, decimals);

  const change = (values: Partial<SideValues>) =>
    setForm((current) => ({
      ...current,
      isQuantityChosen: current.isQuantityChosen || values.quantity !== undefined,
      [current.side]: { ...current[current.side], ...values },
    }));

  const fill = (values: Partial<SideValues>) => {
    change(values);
    setRevision((current) => current + 1);
  };

  return {
    quote,
    revision,
    side,
    orderType,
    isTypeFixed: fixedType !== undefined,
    price,
    quantity: form[side].quantity,
    tick,
    decimals,
    setSide: (next: OrderSide) => setForm((current) => ({ ...current, side: next })),
    setPrice: (next: string) => change({ price: next }),
    setQuantity: (next: string) => change({ quantity: next }),
    /** Sets values that were chosen by a tap, for example in the order book. */
    fill,
    /** Sets price and quantity back to those of a new form. */
    startAnew: () => {
      setForm((current) => emptyOrderForm(current.side, current.orderType));
      setRevision((current) => current + 1);
    },
    /** A market order also fills in the latest price, in case the customer returns to a limit order. */
    setOrderType: (next: OrderType) => {
      setForm((current) => ({ ...current, orderType: next }));
      if (next === 'Market' || entered === '') fill({ price: startPrice(quote) });
    },
  };
}

export type OrderFormState = ReturnType<typeof useOrderForm>;
