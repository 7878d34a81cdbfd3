/*
 * Checks which options remain after lists, JSON texts and unusable input are parsed. A number as
 * the expectation only counts the result, which is how the five default options are recognised.
 */
import { tenorOptions } from './tenorOptions';

const halfYear = { label: '半年', value: 'SIX_MONTHS' };

beforeEach(() => void jest.spyOn(console, 'warn').mockReturnValue()); // warns of invalid JSON

it.each([
  ['a list', [halfYear, null], ['半年']],
  ['an empty list', [], 5],
  ['a text with trailing commas', '[{"label": "半年", "value": "SIX_MONTHS",}, ]', ['半年']],
  ['the text of an empty list', '[]', 5],
  ['a damaged text', '[{', 5],
  ['nothing', undefined, 5],
])('parses %s', (_, setting, expected) => {
  const labels = tenorOptions(setting).map(({ label }) => label);
  expect(typeof expected === 'number' ? labels.length : labels).toEqual(expected);
});
