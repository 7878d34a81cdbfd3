/*
 * Checks both orders of code and market, lower-case markets, a missing market and an empty id.
 */
import { parseInstrumentId } from './parseInstrumentId';

it.each([
  ['600000.SH', '600000', 'SH'],
  ['SH.600000', '600000', 'SH'],
  ['sz.000001', '000001', 'sz'],
  ['IF2506', 'IF2506', undefined],
  ['', '--', undefined],
])('the order of "%s" is for %s on the market %s', (id, code, market) => {
  expect(parseInstrumentId(id)).toEqual({ code, market });
});
