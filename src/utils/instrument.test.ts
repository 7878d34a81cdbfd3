/*
 * Covers how instrument ids are split and assigned to markets, and how live quotes are read and
 * merged. The merge tests go through `mergeQuotes` alone, which also converts numbers sent as
 * texts.
 */
import {
  businessUnitOf,
  getSecurityExchange,
  marketKeyOf,
  mergeQuotes,
  type Quote,
  readQuoteUpdates,
  splitInstrumentId,
} from './instrument';

// The last point separates the market, so "BRK.B.US" keeps the point in its code.
it.each([
  ['600000.SH', '600000', 'SH', 'HS', 'SH'],
  ['00700.HK', '00700', 'HK', 'HK', 'HK'],
  ['BRK.B.US', 'BRK.B', 'US', undefined, undefined],
  ['600000', '600000', '', undefined, undefined],
])('the id %s', (instrumentId, code, market, key, unit) => {
  expect(splitInstrumentId(instrumentId)).toEqual({ code, market });
  expect(marketKeyOf(instrumentId)).toBe(key);
  expect(businessUnitOf({ instrumentId })).toBe(unit);
});

// Each row drops the source that won before: the detail's own code, then the market of the id,
// then the exchange's name, then the known code. "US" is no known market here, so it is passed
// over.
it.each([
  [{ instrumentId: '1.HK', securityExchange: 'SZC', exchange: 'SSE' }, 'SZC'],
  [{ instrumentId: '1.HK', exchange: 'SSE' }, 'HK'],
  [{ instrumentId: '1.US', exchange: 'SZSE' }, 'SZ'],
  [{ instrumentId: '1.US', exchange: 'NASDAQ' }, 'known'],
])('the exchange of %j is %s', (detail, exchange) => {
  expect(getSecurityExchange(detail, 'known')).toBe(exchange);
});

it('reads quotes in both forms and drops invalid ones', () => {
  const flat = { instrumentId: 'b', latestPrice: 2 };
  // The flat element is its own quote. The last one is dropped because its quote is a number.
  const frame = [
    { instrumentId: 'a', quote: { latestPrice: 1 } },
    flat,
    { quote: {} },
    null,
    'x',
    { instrumentId: 'c', quote: 3 },
  ];
  expect(readQuoteUpdates(frame)).toEqual([
    { instrumentId: 'a', quote: { latestPrice: 1 } },
    { instrumentId: 'b', quote: flat },
  ]);
  // A frame that isn't a list gives undefined, unlike a list without valid quotes, which gives an
  // empty one.
  expect(readQuoteUpdates({ instrumentId: 'a' })).toBeUndefined();
});

it('reads the numbers that a quote has as texts', () => {
  const quote = { type: 'STOCK', quoteTimestamp: '10:00:05', highPrice: 12 };
  // "-" is no number and becomes undefined, which `toEqual` treats like a missing field.
  const sent = { ...quote, latestPrice: '11.50', lowPrice: '-' } as unknown as Quote;
  expect(mergeQuotes(undefined, sent)).toEqual({ ...quote, latestPrice: 11.5 });
});

it('replaces the order book as a whole, and keeps it when a quote has none', () => {
  const older: Quote = { latestPrice: 10, b1Price: 9.9, b1Stocks: 100, b2Price: 9.8, s1Price: 10.1, s1Stocks: 300 };
  expect(mergeQuotes(older, { latestPrice: 11 })).toEqual({ ...older, latestPrice: 11 });
  // One bid is enough to replace the whole book: the second bid and the old ask go, while the
  // price stays.
  const upAtLimit = { b1Price: 11, b1Stocks: 500, s1Price: null } as unknown as Quote;
  expect(mergeQuotes(older, upAtLimit)).toEqual({ latestPrice: 10, b1Price: 11, b1Stocks: 500 });
  // Nulls alone count as no book, so the older one stays.
  const withoutBook = { latestPrice: 11, b1Price: null, s1Price: null } as unknown as Quote;
  expect(mergeQuotes(older, withoutBook)).toEqual({ ...older, latestPrice: 11 });
});

it('keeps no older order book of a halted instrument, but its own', () => {
  const older: Quote = { latestPrice: 10, b1Price: 9.9, s1Price: 10.1 };
  // The status comes as text and must become 3 before it is compared with `HALTED`; otherwise the
  // old bids and asks would stay.
  const halted = { tradingStatus: '3', b1Price: null, s1Price: null } as unknown as Quote;
  expect(mergeQuotes(older, halted)).toEqual({ latestPrice: 10, tradingStatus: 3 });
  expect(mergeQuotes(older, { tradingStatus: 3, b1Price: 9 })).toEqual({
    latestPrice: 10,
    tradingStatus: 3,
    b1Price: 9,
  });
});

// An empty list counts as missing.
it('keeps the lines when a quote has an empty list of them', () => {
  expect(mergeQuotes({ lines: [1, 2] }, { lines: [] })).toEqual({ lines: [1, 2] });
});
