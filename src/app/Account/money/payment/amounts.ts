import { BigNumber } from 'bignumber.js';
import type { Amount } from '@/services/http/api/records';
import { validateNumber } from '@/utils/formValidation';
import { type DecimalValue, isPositive, readDecimal } from '@/utils/number';

interface AmountRules {
  /** The message for an empty field. */
  missing: string;
  /** Undefined until it is loaded: then no amount is too large. An empty one counts as 0. */
  maximum?: DecimalValue;
  tooMuch?: string;
  /** The message for 0; without it, 0 is valid. */
  zero?: string;
}

/** The validation message for an amount. */
export function amountMistake(amount: Amount, { missing, maximum, tooMuch, zero }: AmountRules): string | undefined {
  if (amount === '') return missing;
  const malformed = validateNumber(amount);
  if (malformed) return malformed;
  const bound = BigNumber.max(readDecimal(maximum) ?? 0, 0);
  if (maximum !== undefined && readDecimal(amount)?.gt(bound)) return tooMuch;
  return isPositive(amount) ? undefined : zero;
}

/** The largest amount that can be transferred: the balance, rounded down to cents. */
export const wholeCents = (balance: DecimalValue): number =>
  BigNumber.max(readDecimal(balance) ?? 0, 0)
    .dp(2, BigNumber.ROUND_DOWN)
    .toNumber();
