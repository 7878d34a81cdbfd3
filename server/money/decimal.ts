import { BigNumber } from 'bignumber.js';
import { readDecimal } from '@/utils/number';
import { refuse } from '../refusal';

export const ZERO = new BigNumber(0);
export const positivePart = (value: BigNumber) => BigNumber.max(value, ZERO);
export const sum = (values: Iterable<BigNumber>) => [...values].reduce((total, value) => total.plus(value), ZERO);

/** Parses an amount or quantity, sent as number or text. Refuses the request unless it is greater than 0. */
export function positive(value: unknown, name = '金额'): BigNumber {
  const number = readDecimal(value);
  return number?.gt(0) ? number : refuse(400, `${name}必须大于0`);
}
