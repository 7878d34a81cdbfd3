import { BigNumber } from 'bignumber.js';
import { type DecimalValue, readDecimal } from '@/utils/number';

export interface FinancingChange {
  direction: 'add' | 'reduce';
  /** As typed, in the currency of the margin. */
  amount: string;
}

/** The amount for the request, which is negative for a reduction. */
export const appliedAmount = ({ direction, amount }: FinancingChange): number =>
  direction === 'add' ? Number(amount) : 0 - Number(amount);

/** The value of a figure after the change; undefined while it can't be calculated. `rate` converts the typed amount. */
export function figureAfter(figure: DecimalValue, { direction, amount }: FinancingChange, rate?: number) {
  const before = readDecimal(figure);
  if (!before || !rate) return undefined;
  const change = (readDecimal(amount) ?? new BigNumber(0)).times(rate);
  return direction === 'add' ? before.plus(change) : before.minus(change);
}

interface Reducible {
  financing: DecimalValue;
  /** Unused buying power. While it is missing, only the server can check the amount. */
  balance: DecimalValue;
}

/** Only unused financing can be returned. All amounts are in the currency of the margin. */
export function exceedsReducible({ direction, amount }: FinancingChange, { financing, balance }: Reducible): boolean {
  const reduced = readDecimal(amount);
  const free = readDecimal(balance);
  if (direction === 'add' || !reduced?.gt(0) || !free) return false;
  return reduced.gt(BigNumber.min(free, readDecimal(financing) ?? free));
}
