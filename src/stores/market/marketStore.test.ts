/*
 * Drives the market store through a fake transport that records requests and leaves the answers to
 * the test. A test starts a load, a poll or a sort, waits for settled() so that the request is
 * there, answers it, and then reads the store. Because answers are given by hand, they can arrive
 * late, out of order or incomplete.
 */
import { startCapitalLogin } from '@/services/session';
import { fakeTransport, type SentRequest, settled } from '@/services/transport/fakeTransport';
import { loadMarket, refreshMarket, sortBoards, useMarketStore } from './marketStore';
import { quoteBoard } from './quoteBoard';

let requests: SentRequest[];
const newest = (path: string) => requests.filter((request) => request.path.endsWith(path)).at(-1);
const boardRequest = () => newest('/listMarketQuotesByPaged');
const row = (instrumentId: string, latestPrice: number) => ({ instrumentId, quote: { latestPrice } });
/**
 * All prices are 1, so the order that a test sees comes from the response and not from sorting by
 * price.
 */
const board = (...ids: string[]) => ({ content: [{ groups: { ALL_MARKET_QUOTE: ids.map((id) => row(id, 1)) } }] });
const shown = (market: 'HS' | 'HK') =>
  useMarketStore.getState().boards[market]?.all?.map(({ instrumentId }) => instrumentId);

beforeEach(async () => {
  jest.useFakeTimers();
  requests = fakeTransport();
  await startCapitalLogin({ token: 'a token of more than 20 characters', refreshToken: 'r', expiredAt: 4e9 });
});
afterEach(() => jest.useRealTimers());

it('shows the boards in the latest order, each market in its own', async () => {
  void refreshMarket('HS');
  await settled();
  // Kept now, because boardRequest() finds the newer request once the sort has sent its own.
  const overtaken = boardRequest();
  void sortBoards('HS', { type: 'price', order: 'asc' });
  await settled();
  const { options } = JSON.parse(String(boardRequest()?.body));
  expect(options).toEqual({ includeQuote: true, businessUnit: 'SH', priceSortRule: true });
  await boardRequest()?.answer(200, board('cheap.SH', 'dear.SH'));
  // The older request is answered last, and its rows must not replace those of the newer order.
  await overtaken?.answer(200, board('dear.SH', 'cheap.SH'));
  expect(shown('HS')).toEqual(['cheap.SH', 'dear.SH']);

  void refreshMarket('HK');
  await settled();
  // Sorting HS by price leaves HK on its own order, by change and descending.
  expect(JSON.parse(String(boardRequest()?.body)).options).toMatchObject({ businessUnit: 'HK', changeSortRule: false });
  await boardRequest()?.answer(200, {}); // the response was cut off
  expect(shown('HK')).toBeUndefined();
  void refreshMarket('HS');
  await settled();
  // An empty list is a valid answer and clears the rows, unlike a response without content.
  await boardRequest()?.answer(200, { content: [] });
  expect(shown('HS')).toEqual([]);
});

it('lets a load complete although polls come meanwhile, and keeps the last indexes while it asks for new ones', async () => {
  const indexes = { HS: [row('old.SH', 1)] };
  useMarketStore.setState({ indexes });
  const sent = (path: string) => requests.filter((request) => request.path.endsWith(path)).length;
  void loadMarket('HS');
  await settled();
  void refreshMarket('HS');
  void refreshMarket('HS');
  await settled();
  expect(requests).toHaveLength(3);
  await newest('/importDefaultIndex')?.answer(500, {});
  void refreshMarket('HS');
  await settled();
  // The failed index request is sent again by the next poll, but the board request is still
  // unanswered and is not repeated.
  expect([sent('/importDefaultIndex'), sent('/listMarketQuotesByPaged')]).toEqual([2, 1]);
  await boardRequest()?.answer(200, board('slow.SH'));
  expect(shown('HS')).toEqual(['slow.SH']);
  void refreshMarket('HS');
  await settled();
  expect(sent('/listMarketQuotesByPaged')).toBe(2);

  // Indexes take two steps: the first answer names the ids as keys, the second brings their rows.
  // The second request is returned unanswered.
  const listIndex = async () => {
    await newest('/importDefaultIndex')?.answer(200, { 'new.SH': {} });
    return newest('/listMarketQuoteListPaged');
  };
  await (await listIndex())?.answer(200, { content: [] });
  // toBe compares identity, so the old indexes must be left untouched, not rebuilt with equal
  // content.
  expect(useMarketStore.getState().indexes).toBe(indexes);
  void refreshMarket('HS');
  await settled();
  await newest('/importDefaultIndex')?.answer(200, {});
  expect(useMarketStore.getState().indexes).toBe(indexes);
  void refreshMarket('HS');
  await settled();
  await (await listIndex())?.answer(200, { content: [row('new.SH', 2)] });
  expect(useMarketStore.getState().indexes.HS).toMatchObject([{ instrumentId: 'new.SH' }]);
  void refreshMarket('HS');
  await settled();
  // One request from the load and three from polls after a failure, an empty list and an answer
  // without ids. Once rows have arrived, the last poll adds none.
  expect(sent('/importDefaultIndex')).toBe(4);
});

it('restores the order of the rows when loading another one fails', async () => {
  const arrow = () => useMarketStore.getState().boardOrders.HS;
  void sortBoards('HS', { type: 'price', order: 'asc' });
  await settled();
  await boardRequest()?.answer(200, board('cheap.SH'));
  const sorting = sortBoards('HS', { type: 'price', order: 'desc' });
  await settled();
  // The arrow changes before the answer comes, so a failure has to put it back.
  expect(arrow().order).toBe('desc');
  await boardRequest()?.answer(200, {}); // the response was cut off
  // The request itself succeeded with status 200; the null data is what marks the missing list.
  expect(await sorting).toMatchObject({ success: true, data: null });
  expect([arrow().order, shown('HS')]).toEqual(['asc', ['cheap.SH']]);
});

it('puts the indexes in the order of the server, six for each market, with their quotes', async () => {
  void loadMarket('HS');
  await settled();
  const ids = ['7.SH', '1.HK', '6.SH', '5.SZ', '4.SH', '3.SH', '2.SH', '1.SH', '1.US'];
  // Keys such as "7.SH" are not integers, so the object keeps them in insertion order.
  await newest('/importDefaultIndex')?.answer(200, Object.fromEntries(ids.map((id) => [id, {}])));
  // These rows come in another order and lack some ids. Following the ids gives 7, 5, 2 for HS,
  // and 6, 4 and 3 drop out for want of a row.
  await newest('/listMarketQuoteListPaged')?.answer(200, {
    content: [row('2.SH', 2), row('1.HK', 1), row('7.SH', 7), row('5.SZ', 5)],
  });
  const { HS, HK } = useMarketStore.getState().indexes;
  expect([HS, HK].map((list) => list?.map(({ instrumentId }) => instrumentId).join(' '))).toEqual([
    '7.SH 5.SZ 2.SH',
    '1.HK',
  ]);
  expect(quoteBoard.quoteOf('5.SZ')).toEqual({ latestPrice: 5 });
});
