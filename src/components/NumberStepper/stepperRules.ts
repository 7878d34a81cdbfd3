import { BigNumber } from 'bignumber.js';
import { readDecimal, roundPriceByTickSize } from '@/utils/number';

/** What values the field takes. All numbers are decimal texts; a field without a value holds ''. */
export interface StepperRules {
  min?: string;
  max?: string;
  /** One value that may stand below `min`, such as the whole of a broken lot. */
  minBypassValue?: string;
  /** What a button adds or takes away; with `needRoundPrice` also the tick size. */
  step?: string;
  /** The grid of the value, which is the step of the buttons too. */
  minStep?: string;
  maxDecimalPlaces?: number;
  /** Buttons move a price up to the next tick. */
  needRoundPrice?: boolean;
  /** Buttons first bring a value onto the grid; leaving the field does not. */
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

/** What may stand in the field of a typed text: digits, one point, and no more decimals than allowed. */
export function cleanNumber(typed: string, { maxDecimalPlaces = DEFAULT_DECIMALS }: StepperRules): string {
  const [whole = '', ...rest] = typed.replace(/[^\d.]/g, '').split('.');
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

/** What the owner hears while the text is being typed; null when there is nothing to report yet. */
export function typedValue(text: string, rules: StepperRules): string | null {
  if (text === '') return canBeEmpty(rules) ? '' : '0';
  const number = readDecimal(text);
  return number && clamp(number, rules).toFixed();
}

/** The value with which the field is left. */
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
