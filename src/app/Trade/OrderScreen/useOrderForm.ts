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

/** The order in the form: what the customer has entered, and what follows from it at this moment. */
export function useOrderForm(instrument: Instrument, firstSide: OrderSide) {
  const setting = useAppStore((state) => state.systemConfig.systemVariable.SWAP_ORDER_TYPE);
  const fixedType = FIXED_ORDER_TYPE_MAP[setting];
  const quote = useQuote(instrument.instrumentId, (latest) => latest);
  const isNew = useIsQuoteNew(instrument.instrumentId);
  const table = useTickSizes(instrument);
  /** Another one whenever values come from elsewhere than their fields, which then drop what is being typed. */
  const [revision, setRevision] = useState(0);
  const [held, setForm] = useState(() => emptyOrderForm(firstSide, 'Limit'));
  const form = fitForm(held, instrument, { quote, isNew });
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
    /** Takes values that were chosen by a tap, as from the order book. */
    fill,
    /** An order at the market price starts from it, should the customer go back to a limit. */
    setOrderType: (next: OrderType) => {
      setForm((current) => ({ ...current, orderType: next }));
      if (next === 'Market' || entered === '') fill({ price: startPrice(quote) });
    },
  };
}

export type OrderFormState = ReturnType<typeof useOrderForm>;
