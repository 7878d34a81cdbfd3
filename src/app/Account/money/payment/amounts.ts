import { BigNumber } from 'bignumber.js';
import type { Amount } from '@/services/http/api/records';
import { validateNumber } from '@/utils/formValidation';
import { type DecimalValue, isPositive, readDecimal } from '@/utils/number';

interface AmountRules {
  /** Told of an empty field. */
  missing: string;
  /** Undefined until it is known: then no amount is too large. */
  maximum?: DecimalValue;
  tooMuch?: string;
  /** Without it, 0 is no mistake. */
  zero?: string;
}

/** What is wrong with an amount in a form. */
export function amountMistake(amount: Amount, { missing, maximum, tooMuch, zero }: AmountRules): string | undefined {
  if (amount === '') return missing;
  const malformed = validateNumber(amount);
  if (malformed) return malformed;
  const number = readDecimal(amount);
  const bound = readDecimal(maximum);
  if (bound && number?.gt(BigNumber.max(bound, 0))) return tooMuch;
  return isPositive(amount) ? undefined : zero;
}

/** All that can be moved of a balance: whole cents, never more than there is. */
export const wholeCents = (balance: DecimalValue): number =>
  BigNumber.max(readDecimal(balance) ?? 0, 0)
    .dp(2, BigNumber.ROUND_DOWN)
    .toNumber();
