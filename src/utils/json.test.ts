/*
 * Feeds stored texts to `safeParseJSON` and counts its warnings, since damaged text must be
 * reported but a missing value must not.
 */
import { safeParseJSON } from './json';

const fallback = { from: 'fallback' };

afterEach(() => jest.restoreAllMocks());

// An empty text warns because `JSON.parse` throws on it, while null returns before parsing and 0
// parses well.
it.each([
  ['{"a":1}', { a: 1 }, 0],
  ['[]', [], 0],
  [null, fallback, 0],
  [undefined, fallback, 0],
  ['null', fallback, 0],
  ['false', fallback, 0],
  ['0', fallback, 0],
  ['{"a":', fallback, 1],
  ['', fallback, 1],
])('the stored text %j gives %j with %i warnings', (text, expected, warnings) => {
  const warn = jest.spyOn(console, 'warn').mockImplementation(() => {});
  expect(safeParseJSON<unknown>(text, fallback)).toEqual(expected);
  expect(warn).toHaveBeenCalledTimes(warnings);
});

it('keeps the damaged text out of the log', () => {
  const warn = jest.spyOn(console, 'warn').mockImplementation(() => {});
  safeParseJSON('secret-token', null);
  expect(warn.mock.calls.join()).not.toContain('secret');
});
