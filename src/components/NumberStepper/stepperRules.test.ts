/*
 * Runs the rules of a number field over tables of cases: what stays in the text, what is reported,
 * and what the buttons give. Each row of the second table sends one text through both `typedValue`
 * and `committedValue`, to show where they differ.
 */
import { cleanNumber, committedValue, type StepperRules, steppedValue, typedValue } from './stepperRules';

it.each<[string, StepperRules, string]>([
  ['1a2,3', {}, '123'],
  ['1.2.3', {}, '1.23'],
  ['１。２3', {}, '1.23'],
  ['1.239', {}, '1.23'],
  ['.5', { maxDecimalPlaces: 0 }, '0'],
])('of "%s" (%j) the field keeps "%s"', (typed, rules, kept) => expect(cleanNumber(typed, rules)).toBe(kept));

/**
 * Here the buttons do the rounding: blurring leaves 250, and the next press gives 300 or 200. An
 * empty field counts from `min`, so minus reaches 0 and is clamped to 100.
 */
const lots: StepperRules = { min: '100', minStep: '100', needRoundToStep: true };

it.each<[string, StepperRules, string | null, string]>([
  ['007', {}, '7', '7'],
  ['.', { min: '5' }, null, '5'],
  ['50', { min: '100' }, '100', '100'],
  ['30', { min: '100', minBypassValue: '30' }, '30', '30'],
  ['31', { min: '100', minBypassValue: '30' }, '100', '100'],
  ['150', { min: '200', max: '100' }, '100', '100'],
  ['', { min: '150', minStep: '100' }, '0', '200'],
  ['', {}, '', ''],
  ['', { minStep: '100' }, '0', '0'],
  ['250', { minStep: '100' }, '250', '300'],
  ['249', { minStep: '100' }, '249', '200'],
  ['250', lots, '250', '250'],
])('"%s" (%j) reports %j while typed and is left as "%s"', (text, rules, typed, committed) => {
  expect(typedValue(text, rules)).toBe(typed);
  expect(committedValue(text, rules)).toBe(committed);
});

/**
 * Plus on 10.01 gives 10.06, rounded up to the tick 10.1; minus gives 9.96, rounded up to 10.
 */
const ticks: StepperRules = { min: '0', step: '0.05', needRoundPrice: true };

it.each<[string, StepperRules, string, string]>([
  ['', lots, '200', '100'],
  ['250', lots, '300', '200'],
  ['10.01', ticks, '10.1', '10'],
  ['0.3', { step: '0.1' }, '0.4', '0.2'], // in binary floating point, 0.3 - 0.1 is 0.19999999999999998
])('plus on "%s" (%j) gives %s, minus gives %s', (text, rules, plus, minus) => {
  expect([steppedValue(text, 1, rules), steppedValue(text, -1, rules)]).toEqual([plus, minus]);
});
