/*
 * Checks that other text and matches alternate: the empty first piece keeps a match at the start
 * on index 1.
 */
import { splitAtMatches } from './HighlightedText';

it.each([
  ['示例控股', '控股', ['示例', '控股', '']],
  ['ABC abc', 'abc', ['', 'ABC', ' ', 'abc', '']],
  ['axb a.b', 'a.b', ['axb ', 'a.b', '']], // a plain text, not a regular expression
  ['C++ (A)', '(a', ['C++ ', '(A', ')']],
  ['示例控股', '', ['示例控股']],
])('"%s" cut at "%s"', (text, search, pieces) => {
  expect(splitAtMatches(text, search)).toEqual(pieces);
});
