/*
 * Checks how `WebSocketManager` connects, subscribes, reconnects and closes, with faked sockets,
 * app state and time. A subscription leads to a socket only after timers and promises have run, so
 * tests call `pass` before they touch `last()`, then play the server through `open`, `receive` and
 * `fail`. A login is set up beforehand, since no socket is opened without one. The scheduler and
 * the reporter are shared by the tests, so their tasks and recorded calls are cleared after each
 * one.
 */
import type { AppStateStatus } from 'react-native';
import { fakeAppState } from '@/platform/fakeAppState';
import { endSession, refresh, startCapitalLogin } from '@/services/session';
import { replaceServer } from '@/services/transport/chosenServer';
import { fakeTransport } from '@/services/transport/fakeTransport';
import { type FakeSocket, fakeSockets } from './fakeSockets';
import { setSocketReporter } from './socketReports';
import { globalTaskScheduler } from './taskScheduler';
import { WebSocketManager } from './webSocketManager';

let sockets: FakeSocket[];
let manager: WebSocketManager;
let stop: () => void;
let reportAppState: (next: AppStateStatus) => void;
const reporter = { addBreadcrumb: jest.fn(), captureException: jest.fn(), captureAbandonMaxRetries: jest.fn() };

beforeEach(async () => {
  jest.useFakeTimers();
  for (const level of ['error', 'warn'] as const) jest.spyOn(console, level).mockImplementation();
  reportAppState = fakeAppState();
  setSocketReporter(reporter);
  sockets = fakeSockets();
  manager = new WebSocketManager();
  await startCapitalLogin({ token: 'a token of more than 20 characters', expiredAt: 4e9, refreshToken: 'r' });
  globalTaskScheduler.start();
  stop = manager.initialize();
});
afterEach(() => {
  stop();
  globalTaskScheduler.stop();
  globalTaskScheduler.clearAllTasks();
  jest.clearAllTimers();
  jest.useRealTimers();
  jest.restoreAllMocks();
  jest.clearAllMocks();
});

const pass = (milliseconds = 0) => jest.advanceTimersByTimeAsync(milliseconds);
const last = () => sockets.at(-1) as FakeSocket;
const quotes = (...instrumentIds: string[]) => ({ instrumentIds });
const quoteFrame = (...ids: string[]) => ids.map((instrumentId) => ({ instrumentId, quote: { latestPrice: 1 } }));

async function openQuotes(...instrumentIds: string[]) {
  const onQuotes = jest.fn();
  const unsubscribe = manager.subscribe('quotes', quotes(...instrumentIds), onQuotes);
  await pass();
  last().open();
  await pass();
  return { onQuotes, unsubscribe };
}

it('sends one merged subscription for all subscribers, and parses each frame once', async () => {
  const first = await openQuotes('A', 'B');
  const second = jest.fn();
  // Registered between two working subscribers: its exception must not keep the frame from
  // `second`.
  manager.subscribe('quotes', quotes('B', 'C'), () => {
    throw new Error('a screen with a fault');
  });
  manager.subscribe('quotes', quotes('C'), second);
  await pass();
  expect(last().subscriptions).toEqual([
    { action: 'SUBSCRIBE', instrumentIds: ['A', 'B'], subscribeDOM: true },
    { action: 'SUBSCRIBE', instrumentIds: ['A', 'B', 'C'], subscribeDOM: true },
  ]);

  // Of these three frames just the last reaches the subscribers, and without its two malformed
  // entries, hence a single call with the quote of A.
  for (const frame of ['PONG', 'no JSON', [...quoteFrame('A'), { instrumentId: 'B', quote: 3 }, null]])
    last().receive(frame);
  expect(second.mock.calls).toEqual([[quoteFrame('A')]]);
  // Both receive the same array object, so a subscriber that changed it would change it for the
  // others.
  expect(first.onQuotes.mock.calls[0][0]).toBe(second.mock.calls[0][0]);

  first.unsubscribe();
  // A second removal must not take away another registration: two subscribers remain, whose B, C
  // and C merge to B and C.
  first.unsubscribe();
  await pass();
  expect(last().subscriptions.at(-1)).toMatchObject({ instrumentIds: ['B', 'C'] });
  expect(manager.getConnectionStatus('quotes')).toEqual({ isConnected: true, readyState: 1, subscriptionCount: 2 });
});

it('keeps the connection for the next screen, and closes it without subscribers', async () => {
  const { unsubscribe } = await openQuotes('A');
  unsubscribe();
  // No time passes between the two calls, so the channel lacks subscribers just for a moment and
  // its socket stays open.
  const next = manager.subscribe('quotes', quotes('B'), jest.fn());
  await pass();
  expect(last()).toMatchObject({ readyState: 1 });
  expect(last().subscriptions.at(-1)).toMatchObject({ instrumentIds: ['B'] });
  next();
  await pass(60_000);
  expect(last().readyState).toBe(3);
  expect(sockets).toHaveLength(1);
});

it.each([
  ['refused', () => {}],
  ['accepted and dropped', () => last().open()],
  [
    'dropped after a frame',
    () => {
      last().open();
      last().receive('PONG');
    },
  ],
])('reconnects with growing delays after connections were %s, until one holds', async (_, meet) => {
  manager.subscribe('quotes', quotes('A'), jest.fn());
  await pass();
  const reconnectsAfter = async (seconds: number) => {
    const count = sockets.length;
    last().fail();
    await pass(seconds * 1000 - 1);
    expect(sockets).toHaveLength(count);
    await pass(1);
    expect(sockets).toHaveLength(count + 1);
  };
  // Delays double from 1 s and stop at 30 s, where 32 would follow. The row with a frame has the
  // same delays, so neither opening nor a frame is enough to reset them.
  for (const seconds of [1, 2, 4, 8, 16, 30, 30]) {
    meet();
    await reconnectsAfter(seconds);
  }
  last().open();
  // A connection that stays open for 5 s counts as held, and the delay starts at 1 s again.
  await pass(5000);
  await reconnectsAfter(1);
});

// Both rows fit 500 ms plus 1000 ms times the random number: 500 + 0 = 500 and 500 + 900 = 1400.
it.each([
  [0, 500],
  [0.9, 1400],
])('reconnects at another moment than other phones: with the random number %s after %s ms', async (random, delay) => {
  await openQuotes('A');
  jest.spyOn(Math, 'random').mockReturnValue(random);
  last().fail();
  await pass(delay - 1);
  expect(sockets).toHaveLength(1);
  await pass(1);
  expect(sockets).toHaveLength(2);
});

it('reports the fifth notification connection in a row that could not be attempted, lost ones not counted', async () => {
  manager.subscribe('notification', { username: 'U' }, jest.fn());
  await pass();
  // The delays of 1, 2 and 4 s fit into the 4 s, so each loss is followed by a new socket. Were
  // these three counted, the report would come at the second failed attempt.
  for (let lost = 0; lost < 3; lost += 1) {
    last().fail();
    await pass(4000);
  }
  let attempts = 0;
  globalThis.WebSocket = class {
    constructor() {
      attempts += 1;
      throw new SyntaxError('The address is damaged');
    }
  } as never;
  last().fail();
  // Steps on until the fifth attempt, whatever the delays are. With 0 to 4 attempts nothing may
  // have been reported, as 5 is the first multiple of 5.
  while (attempts < 5) {
    expect(reporter.captureException).not.toHaveBeenCalled();
    await pass(1000);
  }
  expect(reporter.captureException).toHaveBeenCalledTimes(1);
});

it('gives up after 20 reconnects without a frame, until a reconnect is forced', async () => {
  manager.subscribe('quotes', quotes('A'), jest.fn());
  // The 25 connections that receive a frame exceed the limit of 20, which shows that a frame
  // resets the count. The next 20 fail without one: 25 + 20 = 45 sockets. A step of 10 s finds a
  // new socket before its attempt times out.
  for (let frames = 25, step = 0; step < 200; step += 1) {
    await pass(10_000);
    if (last().readyState !== 0) continue;
    if (frames > 0) {
      last().open();
      last().receive('PONG');
      frames -= 1;
    }
    last().fail();
  }
  expect(sockets).toHaveLength(45);
  expect(reporter.captureAbandonMaxRetries.mock.calls).toEqual([['quotes']]);
  manager.forceReconnect('quotes');
  await pass();
  expect(sockets).toHaveLength(46);
});

it('calls onGap after each connect and token refresh', async () => {
  const onGap = jest.fn();
  manager.subscribe('fund', { username: 'U' }, jest.fn(), onGap);
  await pass();
  last().open();
  await pass();
  expect(last().subscriptions).toHaveLength(1);
  expect(onGap).toHaveBeenCalledTimes(1);
  // A changed subscription on a live connection sends a second frame but leaves no gap, so `onGap`
  // stays at one call.
  manager.subscribe('fund', { username: 'U', orderAccounts: ['A'] }, jest.fn());
  await pass();
  expect([last().subscriptions.length, onGap.mock.calls.length]).toEqual([2, 1]);

  last().fail();
  await pass(1000);
  last().open();
  await pass();
  expect(onGap).toHaveBeenCalledTimes(2);

  const requests = fakeTransport(); // a subscription under an expired token was ignored
  void refresh('capital');
  await pass();
  await requests.at(-1)?.answer(200, { token: 'renewed', refreshToken: 'r', expiredAt: 4e9 });
  await pass();
  // Counted on the socket opened after the loss: one subscription on opening, one more for the
  // renewed token.
  expect([last().subscriptions.length, onGap.mock.calls.flat()]).toEqual([2, ['connected', 'reconnected', 'renewed']]);
});

it('reconnects when PINGs are no longer answered', async () => {
  await openQuotes('A');
  // Kept in a variable because `last()` will return its replacement. It answers for 10 s and is
  // then silent for 20, long enough to be given up.
  const silent = last();
  for (let second = 0; second < 30; second += 1) {
    if (second < 10) silent.receive('PONG');
    await pass(1000);
  }
  expect(silent.sent.filter((text) => text === 'PING').length).toBeGreaterThan(3);
  expect(silent.readyState).toBe(3);
  last().open();
  await pass();
  expect(last().subscriptions).toHaveLength(1);
});

it('opens no connection when it is paused or unsubscribed before the socket exists', async () => {
  const unsubscribe = manager.subscribe('quotes', quotes('A'), jest.fn());
  // The synchronous call leaves promises pending, where `pass()` would go on to create the socket.
  jest.advanceTimersByTime(0); // the channel now waits for the stored address and token
  reportAppState('background');
  await pass(60_000);
  expect(sockets).toHaveLength(0);
  unsubscribe();
  manager.subscribe('fund', { username: 'U' }, jest.fn());
  await pass();
  expect(sockets).toHaveLength(0);
  reportAppState('active');
  await pass();
  expect(sockets.map(({ url }) => url.replace(/.*\//, ''))).toEqual(['fund']);
});

it('closes a socket that opens after its release, as happens on Android', async () => {
  manager.subscribe('quotes', quotes('A'), jest.fn());
  await pass();
  reportAppState('background');
  // The pause came while the socket was still connecting; left open, it would hold a connection in
  // the background.
  last().open();
  expect(last().readyState).toBe(3);
});

it('reconnects when it starts in the foreground after a pause, as after Android has recreated the window', async () => {
  reportAppState('background');
  // With the listeners gone, the return to `active` goes unheard, and the channels stay paused
  // until `initialize` looks at the current state.
  stop();
  reportAppState('active');
  manager.subscribe('quotes', quotes('A'), jest.fn());
  stop = manager.initialize();
  await pass();
  expect(sockets).toHaveLength(1);
});

it('times out a connection attempt without a response, and retries', async () => {
  manager.subscribe('quotes', quotes('A'), jest.fn());
  await pass(20_000);
  expect(last().readyState).toBe(3);
  await pass(1000);
  // An attempt that opens after 15 s is in time, and its timer must then be cancelled: 15 + 10 s
  // exceed the 20 s, so a leftover timer would lead to a third socket.
  await pass(15_000);
  last().open();
  await pass(10_000);
  expect(sockets).toHaveLength(2);
});

it('disconnects at the end of the login', async () => {
  await openQuotes('A');
  await endSession([]);
  expect(last().readyState).toBe(3);
});

it('stays open for notifications while the user is in a picker', async () => {
  await openQuotes('A');
  manager.subscribe('notification', { username: 'U' }, jest.fn());
  await pass();
  last().open();
  const [ofQuotes, ofNotifications] = sockets;
  // Set before the change to `background`, because `pauseAllConnections` reads it at that moment
  // to spare notifications.
  manager.setIsManualGoBackground(true);
  reportAppState('background');
  expect([ofQuotes?.readyState, ofNotifications?.readyState]).toEqual([3, 1]);
  manager.setIsManualGoBackground(false);
  reportAppState('active');
  await pass();
  expect(sockets).toHaveLength(3);
});

it('reconnects once after several quick changes of the server', async () => {
  await openQuotes('A');
  const move = (baseUrl: string) => replaceServer({ baseUrl, docUrl: baseUrl, source: 'manual' });
  await move('https://first');
  await pass(100);
  await move('https://other');
  // It is now 249 ms after the first change, whose timer of 150 ms was cancelled by the second.
  // The wait counts from the latest change.
  await pass(149);
  expect(sockets).toHaveLength(1);
  await pass(1);
  expect(sockets.map(({ readyState }) => readyState)).toEqual([3, 0]);
  expect(last().url).toBe('wss://other/api/ws-trs-manager/v2/quotes');
});

it('opens nothing without a login', async () => {
  await endSession([]);
  manager.subscribe('quotes', quotes('A'), jest.fn());
  await pass(60_000);
  expect(sockets).toHaveLength(0);
  expect(manager.getConnectionStatus('quotes')).toMatchObject({ isConnected: false, readyState: 3 });
});
