import { caretIn, groupDigits, plainNumber } from './numberText';

it.each([
  ['', ''],
  ['0', '0'],
  ['123', '123'],
  ['1234567', '1,234,567'],
  ['-1234', '-1,234'],
  ['-123', '-123'],
  ['1234.', '1,234.'],
  ['1234.5678', '1,234.5678'],
  ['.5', '.5'],
  ['1234.5.6', '1,234.5'],
])('shows "%s" as "%s"', (text, shown) => expect(groupDigits(text)).toBe(shown));

it.each([
  ['1,234,567.55', '1234567.55'],
  ['-12a 3', '123'],
  ['12.5.', null],
  ['1.2.5', null], // removing either point would give a different amount
])('reads "%s" as %j', (typed, plain) => expect(plainNumber(typed)).toBe(plain));

it.each([
  // typed text, caret after the edit, shown text, expected caret
  ['1,2934', 4, '12,934', 4],
  ['1,234', 5, '1,234', 5],
  ['1,34', 2, '134', 1],
  ['1234', 1, '1,234', 1],
  ['1.2.5', 2, '12.5', 1],
])('after "%s" with the caret at %i, "%s" has it at %i', (typed, caret, shown, wanted) => {
  expect(caretIn(shown, { typed, caret })).toBe(wanted);
});
