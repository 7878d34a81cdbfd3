import { BigNumber } from 'bignumber.js';
import { type DecimalValue, readDecimal } from '@/utils/number';

export interface FinancingChange {
  direction: 'add' | 'reduce';
  /** As typed, in the currency of the margin. */
  amount: string;
}

/** As the server wants it: what lowers the financing is negative. */
export const appliedAmount = ({ direction, amount }: FinancingChange): number =>
  direction === 'add' ? Number(amount) : 0 - Number(amount);

/** What a figure of the account will be once the change is approved, as far as that is known; `rate` converts the typed amount. */
export function figureAfter(figure: DecimalValue, { direction, amount }: FinancingChange, rate?: number) {
  const before = readDecimal(figure);
  if (!before || !rate) return undefined;
  const change = (readDecimal(amount) ?? new BigNumber(0)).times(rate);
  return direction === 'add' ? before.plus(change) : before.minus(change);
}

interface Reducible {
  financing: DecimalValue;
  /** Buying power still free. Only the server knows the bound while this is missing. */
  balance: DecimalValue;
}

/** Financing that is in use can't be given back. All amounts are in the currency of the margin. */
export function exceedsReducible({ direction, amount }: FinancingChange, { financing, balance }: Reducible): boolean {
  const reduced = readDecimal(amount);
  const free = readDecimal(balance);
  if (direction === 'add' || !reduced?.gt(0) || !free) return false;
  return reduced.gt(BigNumber.min(free, readDecimal(financing) ?? free));
}
