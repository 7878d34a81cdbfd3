import { useState } from 'react';
import { useAnswer } from '@/components/hooks/useAnswer';
import { useSettled } from '@/components/hooks/useSettled';
import type { OrderCalcBody, OrderCalcResult } from '@/services/http/api/orders';
import { calculate, type HeldResult, isSameSubject, resultAbout } from './calculation';

const TYPING_MS = 300;
/** The maximum of a market order depends on the present price. */
const PRICES_MS = 10_000;

/**
 * What the account can buy or sell with the order in the form. Until the result for a changed order arrives, the former
 * one counts.
 */
export function useCalculation(order: OrderCalcBody | undefined): { result: OrderCalcResult; isLoading: boolean } {
  const typed: OrderCalcBody = JSON.parse(useSettled(JSON.stringify(order ?? {}), TYPING_MS));
  const asked = order && isSameSubject(order, typed) ? typed : order; // at once for another account or instrument
  const { latest, isLoading } = useAnswer(calculate, asked, {
    topics: ['ORDER_UPDATE', 'POSITION_UPDATE', 'ORDER_FUND_UPDATE'],
    pollMs: PRICES_MS,
  });
  const [held, setHeld] = useState<HeldResult>();
  if (asked && latest && latest !== held?.result) setHeld({ order: asked, result: latest });
  // The maximum belongs to an earlier price, and may be too high for this one.
  if (held?.result.buyableQuantity !== undefined && latest === null) setHeld(withoutMaximum(held));
  return { result: resultAbout(order, held), isLoading };
}

const withoutMaximum = ({ order, result: { buyableQuantity, ...result } }: HeldResult): HeldResult => ({
  order,
  result,
});
