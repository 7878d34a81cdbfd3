import { useEffect, useState } from 'react';
import { useAnswer } from '@/components/hooks/useAnswer';
import { useSettled } from '@/components/hooks/useSettled';
import type { OrderCalcBody, OrderCalcResult } from '@/services/http/api/orders';
import { changes } from '@/services/http/changes';
import { useLatest } from '@/utils/useLatest';
import { afterFailure, calculate, type HeldResult, isSameSubject, resultAbout } from './calculation';

const TYPING_MS = 300;
/** The maximum of a market order depends on the present price. */
const PRICES_MS = 10_000;

interface Calculation {
  /** Until the result for a changed order arrives, the former one counts. */
  result: OrderCalcResult;
  isLoading: boolean;
  /** What this result says about the present order, in case the server doesn't calculate it again for the press. */
  known: () => OrderCalcResult | undefined;
}

/** What the account can buy or sell with the order in the form. */
export function useCalculation(order: OrderCalcBody | undefined): Calculation {
  const typed: OrderCalcBody = JSON.parse(useSettled(JSON.stringify(order ?? {}), TYPING_MS));
  const asked = order && isSameSubject(order, typed) ? typed : order; // at once for another account or instrument
  const { latest, isLoading } = useAnswer(calculate, asked, {
    topics: ['ORDER_UPDATE', 'POSITION_UPDATE', 'ORDER_FUND_UPDATE'],
    pollMs: PRICES_MS,
  });
  const [held, setHeld] = useState<HeldResult>();
  useEffect(() => changes.on(() => setHeld((current) => current && { ...current, isOutdated: true })), []);
  if (asked && latest && latest !== held?.result) setHeld({ order: asked, result: latest });
  const left = asked && held && latest === null ? afterFailure(asked, held) : held;
  if (left?.isMaximumOld !== held?.isMaximumOld) setHeld(left);

  const isKnown = order && held && !held.isOutdated;
  const known = useLatest(isKnown ? resultAbout(order, afterFailure(order, held)) : undefined);
  return { result: resultAbout(order, held), isLoading, known };
}
