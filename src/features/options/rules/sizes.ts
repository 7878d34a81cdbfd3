import { BigNumber } from 'bignumber.js';
import { readDecimal } from '@/utils/number';

// Sizes are typed in 万. The checks return a validation message, or undefined.

const PLAIN_NUMBER = /^-?\d+(\.\d+)?$/;
const WHOLE_NUMBER = /^[1-9]\d*$/;

interface Opening {
  /** In 万; 0 for none. */
  minimum: number;
  /** In 万: the size that the broker has quoted. */
  maximum?: number;
}

interface Closing {
  /** In 万; 0 for none. */
  minimum: number;
  /** In yuan: what can still be closed of the position. */
  closable: number;
}

export const readTyped = (text: string) => (PLAIN_NUMBER.test(text) ? readDecimal(text) : null);

const checkMinimum = (size: BigNumber, minimum: number) =>
  minimum > 0 && size.lt(minimum) ? `最小规模不能小于${minimum}万` : undefined;
const checkRemainder = (left: BigNumber, minimum: number) =>
  minimum > 0 && left.lt(minimum) ? `平仓后剩余名义本金不足${minimum}万，无法下单` : undefined;

export function checkOpeningSize(
  text: string,
  { minimum, maximum = Number.POSITIVE_INFINITY }: Opening,
): string | undefined {
  const size = readTyped(text);
  if (!size) return '请输入正确的数字格式';
  const tooSmall = checkMinimum(size, minimum);
  if (tooSmall) return tooSmall;
  if (size.gt(maximum)) return `下单规模不能大于${maximum}万元`;
  if (size.isZero()) return '下单规模不能为0';
  return WHOLE_NUMBER.test(text) ? undefined : '下单规模不支持输入小数';
}

/**
 * Closing the whole position is always allowed, however small or odd its size is. So while that size isn't up to date,
 * `closable` is undefined, and any size may be right.
 */
export function checkClosingSize(
  text: string,
  { minimum, closable }: Pick<Closing, 'minimum'> & Partial<Closing>,
): string | undefined {
  const size = readTyped(text);
  if (!size) return '请输入正确的数字格式';
  if (size.isZero()) return '平仓规模不能为0';
  if (closable === undefined) return undefined;
  const left = leftAfter(size, closable);
  if (left.isZero()) return undefined;
  const tooSmall = checkMinimum(size, minimum);
  if (tooSmall) return tooSmall;
  if (left.lt(0)) return '平仓规模不能大于可平仓规模';
  return checkRemainder(left, minimum) ?? (WHOLE_NUMBER.test(text) ? undefined : '平仓规模不支持输入小数');
}

const leftAfter = (size: BigNumber, closable: number) => new BigNumber(closable).div(10_000).minus(size);

/**
 * The message below a field after it is blurred: only about the minimum, which customers can't know. None for an
 * incomplete number.
 */
export function openingHint(text: string, minimum: number): string | undefined {
  const size = readTyped(text);
  return size && !size.isZero() ? checkMinimum(size, minimum) : undefined;
}

export function closingHint(text: string, { minimum, closable }: Closing): string | undefined {
  const size = readTyped(text);
  if (!size || size.isZero()) return undefined;
  const left = leftAfter(size, closable);
  return left.isZero() ? undefined : (checkMinimum(size, minimum) ?? checkRemainder(left, minimum));
}
