import { BigNumber } from 'bignumber.js';
import { digitsAndPointsIn, readDecimal, roundPriceByTickSize } from '@/utils/number';

/** The valid values of the field. All numbers are decimal texts; '' is an empty field. */
export interface StepperRules {
  min?: string;
  max?: string;
  /** A single value that is allowed below `min`, such as the complete holding when that is less than a lot. */
  minBypassValue?: string;
  /** The increment of the buttons; with `needRoundPrice` also the tick size. */
  step?: string;
  /** Values must be multiples of it; it is also the increment of the buttons. */
  minStep?: string;
  maxDecimalPlaces?: number;
  /** The buttons round a price up to the next tick. */
  needRoundPrice?: boolean;
  /** The buttons first round a value to a multiple of `minStep`; then blurring the field doesn't. */
  needRoundToStep?: boolean;
  /** The field may be left empty. */
  allowEmptyValue?: boolean;
}

const DEFAULT_DECIMALS = 2;
const ZERO = new BigNumber(0);

const numberOf = (text: string | undefined) => readDecimal(text) ?? ZERO;
const positive = (text: string | undefined) => {
  const number = readDecimal(text);
  return number?.gt(0) ? number : undefined;
};

/**
 * Removes invalid characters while the user types: leaves digits, one decimal point, and the allowed number of
 * decimals.
 */
export function cleanNumber(typed: string, { maxDecimalPlaces = DEFAULT_DECIMALS }: StepperRules): string {
  const [whole = '', ...rest] = digitsAndPointsIn(typed).split('.');
  if (rest.length === 0) return whole;
  return maxDecimalPlaces === 0 ? whole || '0' : `${whole}.${rest.join('').slice(0, maxDecimalPlaces)}`;
}

function clamp(value: BigNumber, rules: StepperRules): BigNumber {
  const { min, max, minBypassValue, maxDecimalPlaces = DEFAULT_DECIMALS } = rules;
  const lowest = readDecimal(min);
  const highest = readDecimal(max);
  let kept = value;
  if (lowest && kept.lt(lowest) && !readDecimal(minBypassValue)?.eq(kept)) kept = lowest;
  if (highest && kept.gt(highest)) kept = highest;
  return kept.dp(maxDecimalPlaces, BigNumber.ROUND_HALF_UP);
}

const canBeEmpty = ({ allowEmptyValue, min, minStep }: StepperRules) => allowEmptyValue || (!min && !minStep);

/** The value to report while the user types; null when the text isn't a number yet. */
export function typedValue(text: string, rules: StepperRules): string | null {
  if (text === '') return canBeEmpty(rules) ? '' : '0';
  const number = readDecimal(text);
  return number && clamp(number, rules).toFixed();
}

/** The value after the field is blurred. */
export function committedValue(text: string, rules: StepperRules): string {
  const { min, minStep, needRoundToStep } = rules;
  if (text === '' && canBeEmpty(rules)) return '';
  if (text === '' && !min) return '0';
  const value = clamp(numberOf(text || min), rules);
  const grid = needRoundToStep ? undefined : positive(minStep);
  if (!grid) return value.toFixed();
  const nearest = value.div(grid).dp(0, BigNumber.ROUND_HALF_UP).times(grid);
  const isTooLow = text === '' && nearest.lt(min ?? 0);
  return clamp(isTooLow ? nearest.plus(grid) : nearest, rules).toFixed();
}

/** The value after a press of plus or minus. */
export function steppedValue(text: string, direction: 1 | -1, rules: StepperRules): string {
  const { min, step = '1', minStep, maxDecimalPlaces = DEFAULT_DECIMALS, needRoundPrice, needRoundToStep } = rules;
  const value = numberOf(text);
  const base = value.isZero() ? numberOf(min) : value;
  const grid = positive(minStep) ?? numberOf(step);
  const isOffGrid = needRoundToStep && !grid.isZero() && !base.modulo(grid).isZero();
  const next = isOffGrid
    ? base
        .div(grid)
        .dp(0, direction > 0 ? BigNumber.ROUND_CEIL : BigNumber.ROUND_FLOOR)
        .times(grid)
    : base.plus(grid.times(direction));
  const rounded = needRoundPrice ? numberOf(roundPriceByTickSize(next, step, maxDecimalPlaces)) : next;
  return clamp(rounded, rules).toFixed();
}

export const isAtMin = (text: string, { min }: StepperRules) =>
  text !== '' && Boolean(min) && numberOf(text).lte(numberOf(min));
export const isAtMax = (text: string, { max }: StepperRules) =>
  text !== '' && Boolean(max) && numberOf(text).gte(numberOf(max));
