/*
 * Tests how the quote board merges live and loaded quotes, and when it tells an instrument's
 * listeners. Live frames come in through a fake socket and `webSocketManager`, loaded rows
 * directly through `putLoaded`; the listeners then append what a cell would show to `seen`. Fake
 * timers drive the pauses and highlights, so updates can be checked to the millisecond. `news`
 * empties `seen`, so an expectation covers just what was rendered since the last reading.
 */
import { type FakeSocket, fakeSockets } from '@/services/realtime/fakeSockets';
import { webSocketManager } from '@/services/realtime/webSocketManager';
import { startCapitalLogin } from '@/services/session';
import type { Quote } from '@/utils/instrument';
import { LONG_AGO, QuoteBoard, quoteClock } from './quoteBoard';

let sockets: FakeSocket[];
let board: QuoteBoard;
/** What the cells of A, B and C have rendered: price and move, in order. */
let seen: string[];

// Fake timers come first, so that timers started by the login or the connection are under the
// test's control too. The board is new for each test, but `webSocketManager` is shared and has to
// be cleaned up afterwards.
beforeEach(async () => {
  jest.useFakeTimers();
  jest.spyOn(console, 'error').mockImplementation();
  sockets = fakeSockets();
  await startCapitalLogin({ token: 'a token of more than 20 characters', refreshToken: 'r', expiredAt: 4e9 });
  board = new QuoteBoard();
  seen = [];
  for (const id of ['A', 'B', 'C']) board.subscribe(id, () => seen.push(show(id)));
});
afterEach(async () => {
  webSocketManager.cleanup();
  await pass();
  jest.useRealTimers();
  jest.restoreAllMocks();
});

/**
 * Even 0 milliseconds have an effect: timers that are due run, and pending promise callbacks get
 * their turn.
 */
const pass = (milliseconds = 0) => jest.advanceTimersByTimeAsync(milliseconds);
const price = (id: string) => board.quoteOf(id)?.latestPrice;
/**
 * A missing price or move is left out, so "A 10" without a direction means that nothing is
 * highlighted.
 */
const show = (id: string) => [id, price(id), board.moveOf(id)].filter(Boolean).join(' ');
const row = (instrumentId: string, quote: Quote) => ({ instrumentId, quote });
const news = () => seen.splice(0).join(', ');

function receive(prices: Record<string, number>) {
  sockets.at(-1)?.receive(Object.entries(prices).map(([id, latestPrice]) => row(id, { latestPrice })));
}

/**
 * Ready state 0 is "connecting": a socket that is already open is used as it is.
 */
async function watch(pauseMs = 400) {
  const leave = board.watch(['A', 'B', 'C'], pauseMs);
  await pass();
  if (sockets.at(-1)?.readyState === 0) sockets.at(-1)?.open();
  await pass();
  return leave;
}

it('updates once per pause, with all frames that have arrived meanwhile', async () => {
  await watch();
  receive({ A: 10, B: 5, C: 1 });
  expect(news()).toBe('A 10, B 5, C 1');
  const shownAt = board.timeOf('A');
  await pass(100);
  // The first frame was written at 0 ms, so this one waits for the rest of the pause: 0 + 400 -
  // 100 = 300 ms. The later frames join that timer. B is compared with the shown 5, not with the 6
  // that was never rendered, hence "down".
  receive({ A: 11 });
  await pass(100);
  receive({ B: 6, A: 12 });
  await pass(100);
  receive({ B: 4, C: 1 });
  expect([news(), board.timeOf('A')]).toEqual(['', shownAt]);
  await pass(100);
  expect(news()).toBe('A 12 up, B 4 down');
  expect(board.timeOf('A')).toBeGreaterThan(shownAt);
  // Now 600 ms have passed since the last write, more than the pause of 400, so the next frame is
  // written at once.
  await pass(600);
  receive({ A: 13 });
  expect(news()).toBe('A 13 up');
  await pass(999);
  expect(news()).toBe('B 4'); // A is marked for a second from its last move
  await pass(1);
  expect(news()).toBe('A 13');
});

it('dates a loaded row by its request, and fills gaps of the later quote with the earlier', async () => {
  const sentAt = quoteClock();
  await watch();
  await pass(10);
  board.putLoaded([row('A', { latestPrice: 9, openingPrice: 8, tradingStatus: 1 })], quoteClock());
  receive({ A: 10 });
  // This request was sent before the live quote arrived, so its 9.5 loses to 10 and only the
  // missing `highPrice` is taken. B has no quote yet and takes the row whole.
  board.putLoaded([row('A', { latestPrice: 9.5, highPrice: 11 }), row('B', { latestPrice: 5 })], sentAt);
  expect(board.quoteOf('A')).toEqual({ latestPrice: 10, openingPrice: 8, highPrice: 11, tradingStatus: 1 });
  expect(price('B')).toBe(5);
  news();
  // Null doesn't replace a known price, but 0 does replace the opening price.
  board.putLoaded([row('A', { tradingStatus: 3, latestPrice: null as never, openingPrice: 0 })], quoteClock());
  expect(board.quoteOf('A')).toMatchObject({ latestPrice: 10, openingPrice: 0, tradingStatus: 3 });
  expect(news()).toBe('A 10');
});

it("doesn't fill gaps of a quote with values of another day", async () => {
  // A stored quote has no `instant`, so it counts as another day than any dated quote and is
  // replaced, not merged.
  board.putLoaded([row('A', { latestPrice: 9, openingPrice: 8 })], LONG_AGO);
  board.putLoaded([row('A', { yesterdayClosePrice: 9 })], quoteClock());
  expect(board.quoteOf('A')).toEqual({ yesterdayClosePrice: 9 });
  board.putLoaded([row('A', { latestPrice: 10 })], quoteClock());
  jest.setSystemTime(Date.now() + 24 * 3600 * 1000);
  board.putLoaded([row('A', { yesterdayClosePrice: 10 })], quoteClock());
  expect(board.quoteOf('A')).toEqual({ yesterdayClosePrice: 10 });
});

it("doesn't fill gaps with yesterday's values that were loaded on the morning of the new day", () => {
  const yesterday = { latestPrice: 10.5, priceChangePercentage: 0.05, yesterdayClosePrice: 10 };
  const sentAt = quoteClock();
  board.putLoaded([row('A', yesterday)], sentAt);
  board.putLoaded([row('A', { yesterdayClosePrice: 10.5 })], quoteClock());
  expect(board.quoteOf('A')).toEqual({ yesterdayClosePrice: 10.5 });
  // The close of 10 differs from the known 10.5, so this older quote may not even fill the gap of
  // `highPrice`.
  board.putLoaded([row('A', { ...yesterday, highPrice: 11 })], sentAt - 1); // a late response
  expect(board.quoteOf('A')).toEqual({ yesterdayClosePrice: 10.5 });
  board.putLoaded([row('A', { latestPrice: 10.6 })], quoteClock());
  expect(board.quoteOf('A')).toEqual({ latestPrice: 10.6, yesterdayClosePrice: 10.5 });
});

it('fills gaps of a quote whose previous close is only rounded differently', () => {
  board.putLoaded([row('A', { lines: [1, 2], yesterdayClosePrice: 3382.614 })], quoteClock());
  // The tolerance is a 100,000th of the close, here about 0.034: a difference of 0.004 passes, the
  // 0.09 further down doesn't.
  board.putLoaded([row('A', { latestPrice: 3390, yesterdayClosePrice: 3382.61 })], quoteClock());
  expect(board.quoteOf('A')).toEqual({ lines: [1, 2], latestPrice: 3390, yesterdayClosePrice: 3382.61 });
  board.putLoaded([row('A', { yesterdayClosePrice: 3382.7 })], quoteClock());
  expect(board.quoteOf('A')).toEqual({ yesterdayClosePrice: 3382.7 });
});

it('counts a US trading day past midnight in China, until it has ended there', () => {
  const put = (time: string, quote: Quote) => {
    jest.setSystemTime(Date.parse(time));
    board.putLoaded([row('A.US', quote), row('A.HK', quote)], quoteClock());
  };
  put('2025-03-05T23:59:00+08:00', { openingPrice: 8 });
  put('2025-03-06T00:01:00+08:00', { latestPrice: 9 });
  expect([board.quoteOf('A.US'), board.quoteOf('A.HK')]).toEqual([
    { openingPrice: 8, latestPrice: 9 },
    { latestPrice: 9 },
  ]);
  put('2025-03-06T21:00:00+08:00', { yesterdayClosePrice: 9 });
  expect(board.quoteOf('A.US')).toEqual({ yesterdayClosePrice: 9 });
});

it('shows the first quotes after a return at once and without a flash, and none while no screen listens', async () => {
  const leave = await watch();
  receive({ A: 10, C: 1 });
  await pass(100);
  receive({ A: 11 });
  leave();
  news();
  // Leaving has cancelled the timer, but A stays due with its 11 and is written when the next
  // watcher starts.
  await pass(5000);
  expect(news()).toBe('');

  await watch();
  expect(news()).toBe('A 11');
  // C is reported although its price is the same: after a restart, the first live quote confirms
  // it.
  receive({ A: 12, C: 1 });
  await pass(100);
  receive({ B: 5 });
  await pass(300);
  receive({ A: 13, B: 6 });
  await pass(400);
  expect(news()).toBe('A 12, C 1, B 5, A 13 up, B 6 up');

  sockets.at(-1)?.fail();
  news();
  board.putLoaded([row('A', { latestPrice: 15 })], quoteClock()); // returning from a long time in the background
  expect(news()).toBe('A 15');
  await pass(1000);
  sockets.at(-1)?.open();
  await pass();
  news();
  receive({ A: 20 });
  expect(news()).toBe('A 20');
});
