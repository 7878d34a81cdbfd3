/*
 * Runs the subscription hook and the notification store on fake timers against fake sockets and a
 * fake transport. The tests play the server by hand: they open the newest socket, let it receive
 * frames, answer the newest request, and then read the stores, the news listener or the reporter.
 * Between these steps `pass` lets timers and promises settle, so that the next step finds the
 * request or socket that the last one has caused. The stores and the socket manager are shared by
 * the tests, so the hooks around them clean up connections and logins.
 */
import { act, renderHook } from '@testing-library/react-native';
import { type FakeSocket, fakeSockets } from '@/services/realtime/fakeSockets';
import { setSocketReporter } from '@/services/realtime/socketReports';
import { webSocketManager } from '@/services/realtime/webSocketManager';
import { startCapitalLogin } from '@/services/session';
import { fakeTransport, type SentRequest } from '@/services/transport/fakeTransport';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import { news } from './news';
import { followNotifications, useNotificationStore } from './notifications';
import { useWebSocketSubscription } from './useWebSocketSubscription';

let sockets: FakeSocket[];
let requests: SentRequest[];

beforeEach(async () => {
  jest.useFakeTimers();
  jest.spyOn(console, 'error').mockImplementation();
  sockets = fakeSockets();
  requests = fakeTransport();
  await startCapitalLogin({ token: 'a token of more than 20 characters', refreshToken: 'r', expiredAt: 4e9 });
});
// The flush has to come before the return to real timers, because `pass` advances the fake clock.
// Inner `afterEach` hooks run earlier, so the notifications are stopped before the manager is
// cleaned up.
afterEach(async () => {
  webSocketManager.cleanup();
  await pass();
  jest.useRealTimers();
  jest.restoreAllMocks();
});

/**
 * Even with 0 it runs the timers that are due and lets promises settle.
 */
const pass = (milliseconds = 0) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
/**
 * Looked up at each call, so after a reconnection it is the newer socket. The cast hides
 * `undefined`: a socket must exist before this is used.
 */
const last = () => sockets.at(-1) as FakeSocket;

it('subscribes with the latest parameters of a screen, and calls its latest handler', async () => {
  const received: string[] = [];
  const screen = renderHook(
    ({ id, name }: { id?: string; name: string }) =>
      useWebSocketSubscription({
        type: 'quotes',
        params: id ? { instrumentIds: [id] } : undefined,
        onMessage: (quotes) => received.push(`${name} ${quotes[0]?.instrumentId}`),
      }),
    { initialProps: { name: 'without an instrument' } as { id?: string; name: string } },
  );
  await pass();
  expect(sockets).toHaveLength(0);

  // The second round changes only the name: the handler is new, and the parameters are a new array
  // with equal content.
  for (const [id, name] of [
    ['A', 'first'],
    ['A', 'second'],
    ['B', 'third'],
  ] as const) {
    screen.rerender({ id, name });
    await pass();
    // State 0 means connecting. The first round opens the socket, and the later ones find it open.
    if (last().readyState === 0) last().open();
    await pass();
    last().receive([{ instrumentId: id, quote: {} }]);
  }
  expect(received).toEqual(['first A', 'second A', 'third B']);
  // Three renders lead to two subscriptions, since the equal ['A'] isn't sent again.
  expect(last().subscriptions.map(({ instrumentIds }) => instrumentIds)).toEqual([['A'], ['B']]);

  screen.unmount();
  await pass();
  // State 3 means closed. The single entry also shows that the change from A to B kept the
  // connection.
  expect(sockets.map(({ readyState }) => readyState)).toEqual([3]);
});

describe('notifications', () => {
  // The name is set before the login status, so it is already there when the login is noticed.
  // Without an argument it is missing.
  const logIn = async (username?: string) => {
    useAppStore.getState().setUserInfo({ username });
    useGlobalStore.getState().setLoginStatus(true);
    await pass();
  };
  const unread = () => useGlobalStore.getState().unreadCount.byType.APP_SYSTEM;
  const answer = async (status: number, body?: unknown) => {
    await requests.at(-1)?.answer(status, body);
    await pass();
  };
  const states = (...counts: [category: string, unreadCount: number][]) =>
    counts.map(([category, unreadCount]) => ({ category, unreadCount }));
  let stop: () => void;

  beforeEach(() => {
    // Logged out before following starts, so that `logIn` is a change that can be noticed.
    useGlobalStore.getState().setLoginStatus(false);
    stop = followNotifications();
  });
  afterEach(() => stop());

  it('counts system messages, whatever row they are in, and keeps the count when the server fails', async () => {
    await logIn('U');
    last().open();
    await pass();
    // The wanted row is the second one: a count taken from the first row would be 7.
    await answer(200, states(['INFO', 7], ['APP_SYSTEM', 2]));
    expect(unread()).toBe(2);
    last().receive('news');
    await pass();
    await answer(500);
    last().receive('news');
    await pass();
    // A success whose body isn't a list is treated like the failure before it: count and list stay
    // as they were.
    await answer(200, '<html>');
    expect(unread()).toBe(2);
    expect(useNotificationStore.getState().notificationTypeList).toHaveLength(2);
    last().receive('news');
    await pass();
    // An empty body, in contrast, is a valid answer that means no messages, so the count drops to
    // 0.
    await answer(200, '');
    expect(unread()).toBe(0);
  });

  it('are news for the other pages only if there is a new one, or they could not be loaded', async () => {
    const told = jest.fn();
    const stopListening = news.on(told);
    // Without an id, `lastNotification` is undefined, as for a category that has only a count.
    const state = (id?: unknown, more = {}) => ({ category: 'APP_SYSTEM', lastNotification: id && { id }, ...more });
    await logIn('U');
    last().open();
    await pass();
    // The first answer is the baseline that the first row below is compared with.
    await answer(200, [state('1')]);
    // The order matters, because each answer is compared with what the rows before it have left.
    // Message 2 is news once, and not again after the failure in between.
    const frames: [name: string, status: number, body: unknown, isNews: boolean][] = [
      ['a sign of life', 200, [state('1')], false],
      ['the same id as a number, and a new category without messages', 200, [state(1), { category: 'INFO' }], false],
      ['a new message', 200, [state('2', { unreadCount: 1 })], true],
      ['it was read elsewhere', 200, [state('2', { unreadCount: 0 })], false],
      ['a failure', 500, {}, true],
      ['the same after a failure', 200, [state('2')], false],
      ['a message of another category', 200, [state('2'), { ...state('3'), category: 'INFO' }], true],
      ['only the number of messages', 200, [state(undefined, { unreadCount: 1 })], true],
      ['none', 200, '', false],
    ];
    // Rebuilt with the observed last column, so that a mismatch shows the name of its row.
    const heard: typeof frames = [];
    for (const [name, status, body] of frames) {
      told.mockClear();
      last().receive('frame');
      await pass();
      // A frame alone says nothing about its content, so listeners hear of it only after the
      // answer.
      expect(told).not.toHaveBeenCalled();
      await answer(status, body);
      heard.push([name, status, body, told.mock.calls.length > 0]);
    }
    expect(heard).toEqual(frames);

    told.mockClear();
    last().receive('frame');
    await pass();
    const asked = requests.length;
    // Both frames arrive while a request is open. They send nothing now and together cause one
    // more request after the answer, hence `asked + 1` below.
    for (let frame = 0; frame < 2; frame += 1) last().receive('frame'); // faster than the answers
    await pass();
    expect(requests).toHaveLength(asked);
    await answer(200, [state('4', { unreadCount: 4 })]);
    expect([unread(), told.mock.calls.length, requests.length]).toEqual([4, 1, asked + 1]);
    // The logout follows in the same tick, so this frame may lead to neither a request nor news.
    last().receive('frame');
    useGlobalStore.getState().setLoginStatus(false);
    await pass();
    expect([told.mock.calls.length, requests.length]).toEqual([1, asked + 1]);
    stopListening();
  });

  it('subscribe and load again after a lost connection', async () => {
    await logIn('U');
    last().open();
    await pass();
    last().fail();
    await pass(1000);
    // Counted after the wait and before the opening, so the one request more belongs to the new
    // connection.
    const asked = requests.length;
    last().open();
    await pass();
    expect(last().subscriptions).toEqual([{ action: 'SUBSCRIBE', username: 'U' }]);
    expect(requests).toHaveLength(asked + 1);
  });

  it('are not loaded anew for ever when their service refuses valid tokens', async () => {
    const stopChannels = webSocketManager.initialize();
    await logIn('U');
    last().open();
    await pass();
    // The length is read anew in each round, so requests caused by an answer are answered too. The
    // limit of 50 ends the test if they go on without end.
    for (let answered = 0; answered < requests.length && answered < 50; answered += 1) {
      const { path, answer: respond } = requests[answered] as SentRequest;
      const tokens = { token: `a renewed token, number ${answered}`, refreshToken: 'r', expiredAt: 4e9 };
      // Renewing the token succeeds and everything else is refused, so a further renewal after
      // each 401 would form an endless circle.
      await (path.endsWith('/refreshToken') ? respond(200, tokens) : respond(401));
      await pass();
    }
    stopChannels();
    expect(requests.filter(({ path }) => path.endsWith('/refreshToken'))).toHaveLength(1);
  });

  it('end with the login and start again with the next one', async () => {
    await logIn('U');
    last().open();
    await pass();
    await answer(200, states(['APP_SYSTEM', 2]));
    useGlobalStore.getState().setLoginStatus(false);
    await pass();
    // The logout both closes the socket and clears the count of 2.
    expect([last().readyState, unread()]).toEqual([3, 0]);
    await logIn('V');
    last().open();
    await pass();
    expect(last().subscriptions).toEqual([{ action: 'SUBSCRIBE', username: 'V' }]);
  });

  it('report that a connection could not be set up five times in a row', async () => {
    const captureException = jest.fn();
    setSocketReporter({ addBreadcrumb: () => {}, captureAbandonMaxRetries: () => {}, captureException });
    globalThis.WebSocket = jest.fn(() => {
      throw new Error('no such address');
    }) as never;
    await logIn('U');
    // The repeated attempts take time: the report is due in the fifteenth second, not before.
    await pass(14_000);
    expect(captureException).not.toHaveBeenCalled();
    await pass(1000);
    expect(captureException).toHaveBeenCalledTimes(1);
  });

  it('wait for the user name, and report when it is missing', async () => {
    const captureException = jest.fn();
    setSocketReporter({ addBreadcrumb: () => {}, captureAbandonMaxRetries: () => {}, captureException });
    await logIn();
    // One millisecond before the three seconds are over, the name still comes in time, and no
    // report follows.
    await pass(2999);
    useAppStore.getState().setUserInfo({ username: 'U' });
    await pass(60_000);
    expect(captureException).not.toHaveBeenCalled();
    expect(sockets).not.toHaveLength(0);
    // Losing the name later starts the same wait of three seconds again.
    useAppStore.getState().setUserInfo({});
    await pass(3000);
    expect(captureException).toHaveBeenCalledTimes(1);
  });

  it('are counted without a user name, too, and never for the next customer', async () => {
    const counts: unknown[] = [];
    // Notes the count only when it differs from the last one noted, so the list shows each change
    // once.
    const stopCounting = useGlobalStore.subscribe(() => counts.at(-1) === unread() || counts.push(unread()));
    await logIn();
    await pass(2000);
    await logIn(null as never); // the profile has come
    // Together with the two seconds before, the wait is over: the profile without a name hasn't
    // started it anew.
    await pass(1000);
    await answer(200, states(['APP_SYSTEM', 2]));
    await logIn('U');
    await answer(200, states(['APP_SYSTEM', 3]));
    useGlobalStore.getState().setLoginStatus(false);
    await logIn();
    await pass(3000);
    // The request is still open at the logout, so its 4 arrives late and must not appear in the
    // list.
    useGlobalStore.getState().setLoginStatus(false);
    await answer(200, states(['APP_SYSTEM', 4]));
    expect(counts).toEqual([0, 2, 3, 0]);
    stopCounting();
  });
});
