import { caretIn } from './useCaret';

it.each([
  // typed text, caret after the edit, shown text, expected caret
  ['1,2934', 4, '12,934', 4],
  ['1,234', 5, '1,234', 5],
  ['1,34', 2, '134', 1],
  ['1234', 1, '1,234', 1],
  ['1.2.5', 2, '12.5', 1], // rejected
  ['1。2', 2, '1.2', 2],
  ['12.９34', 4, '12.93', 4], // cut after two decimals
  ['12.000', 4, '12.00', 4],
  ['１38a00', 4, '13800', 3],
  ['07', 1, '7', 0],
])('after "%s" with the caret at %i, "%s" has it at %i', (typed, caret, shown, wanted) => {
  expect(caretIn(shown, { typed, caret })).toBe(wanted);
});
