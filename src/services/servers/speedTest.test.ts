/*
 * Runs whole speed tests against a fake transport and a fake clock, then checks which server is in
 * use, who was asked and what the banner shows. `runTest` plays the servers: it waits for each
 * probe, lets the given time pass and answers. The stored choice is removed before each test, so
 * each starts on the build's server unless it switches first. The clock, the skip list and the
 * count of slow rounds carry over between tests.
 */
import { storage } from '@/platform/storage';
import { startCapitalLogin } from '@/services/session';
import {
  type CustomApiUrl,
  getApiUrl,
  onServerChange,
  replaceServer,
  type ServerChange,
} from '@/services/transport/chosenServer';
import { fakeTransport, type SentRequest } from '@/services/transport/fakeTransport';
import { reportPostSwitchAuthFailure, reportPostSwitchBusinessRequest } from './postSwitchMonitor';
import { registerNetworkBannerUpdater } from './slowNetwork';
import { buildCandidates, type SpeedTestReason, selectBestCandidate, startUrlTest } from './speedTest';
import { isSpeedTestInProgress } from './speedTestSession';

// Jest hoists this call above the imports, so the modules already find these servers when they
// load.
jest.mock('expo-constants', () => ({
  __esModule: true,
  default: {
    expoConfig: {
      extra: {
        API_BASE_URL: 'https://build',
        API_DOC_URL: 'https://build-doc',
        AVAILABLE_SERVERS: [{ API_BASE_URL: 'https://a' }, { API_BASE_URL: 'https://b' }],
      },
    },
  },
}));

const chosen = (name: string, source: CustomApiUrl['source'] = 'speedTest'): CustomApiUrl => ({
  baseUrl: `https://${name}`,
  docUrl: `https://${name}`,
  source,
});
const serverInUse = async () => (await getApiUrl()).baseUrl.replace('https://', '');

let now = Date.now();
let requests: SentRequest[];
let changes: ServerChange[];
const banner = jest.fn();
// Registered once for the whole run. The callback reads the variable `changes` at each event, so a
// test may replace the array.
onServerChange((event) => changes.push(event));
registerNetworkBannerUpdater(banner);

beforeEach(async () => {
  now += 3_600_000; // servers that refused the login in an earlier test get another chance
  jest.useFakeTimers({ now });
  jest.spyOn(console, 'warn').mockImplementation();
  requests = fakeTransport();
  changes = [];
  banner.mockClear();
  await storage.removeItem('customApiUrl');
  await startCapitalLogin({ token: 'a token of more than 20 characters', expiredAt: 4e9, refreshToken: 'r' });
});
afterEach(() => {
  jest.useRealTimers();
  jest.restoreAllMocks();
});

const pass = (milliseconds = 0) => jest.advanceTimersByTimeAsync(milliseconds);

/** Answers the requests of a test as they come: the time each server needs (none: too long), with "!" where it refuses the login. */
async function runTest(times: Record<string, number | `${number}!`>, reason?: SpeedTestReason) {
  const asked: string[] = [];
  requests.length = 0;
  const test = startUrlTest(reason);
  // Probes go out one after another, so at most one is waiting here. The loop ends when the speed
  // test sends nothing more after an answer.
  for (await pass(); requests.length > asked.length; await pass()) {
    const request = requests[asked.length] as SentRequest;
    const name = new URL(request.url).host;
    const isLoginCheck = request.path.endsWith('/heartbeat');
    asked.push(isLoginCheck ? `${name} login` : name);
    // 5000 ms is the timeout itself, and `timeOf` accepts only shorter times, so a server without
    // an entry counts as unusable.
    const time = times[name] ?? 5000;
    if (!isLoginCheck) await pass(Number.parseInt(String(time), 10));
    // `parseInt` reads "100!" as 100, so a refusing server still gets a response time. The refusal
    // comes with the login check, which is answered without delay.
    await request.answer(isLoginCheck && String(time).endsWith('!') ? 401 : 200);
  }
  await test;
  return asked;
}

// On a, the build's server must be more than 500 ms faster: 450 + 500 is not below 900, but 350 +
// 500 is. With a dead, the build's server wins at 1200 against 900, a gap of 300, and loses
// against 600, a gap of 600. With the build's server in use and working, only the reason
// "heartbeat" makes the test look at others.
it.each<[inUse: string, reason: SpeedTestReason, times: Record<string, number | `${number}!`>, result: string]>([
  ['build', 'active', { build: 800, a: 10 }, 'build'],
  ['build', 'heartbeat', { build: 800, a: 900, b: 700 }, 'b'],
  ['build', 'active', { build: 5000, a: 300, b: '100!' }, 'a'],
  ['a', 'active', { a: 900, build: 450 }, 'a'],
  ['a', 'active', { a: 900, build: 350 }, 'build'],
  ['a', 'active', { a: 900, build: '350!' }, 'a'],
  ['a', 'active', { build: 1200, b: 900 }, 'build'],
  ['a', 'active', { build: 1200, b: 600 }, 'b'],
])('on server %s, for the reason "%s", with response times %o: ends on %s', async (inUse, reason, times, result) => {
  if (inUse !== 'build') await replaceServer(chosen(inUse));
  // Arranging the starting server is a change too and must not be counted.
  changes = [];
  await runTest(times, reason);
  expect(await serverInUse()).toBe(result);
  expect(changes).toHaveLength(inUse === result ? 0 : 1);
  expect(isSpeedTestInProgress()).toBe(false);
});

it('sends the token only to the server it would choose', async () => {
  // All are timed without a token first; the login check then goes to b, the fastest, and its
  // acceptance ends the search.
  expect(await runTest({ build: 5000, a: 300, b: 200 })).toEqual(['build', 'a', 'b', 'b login']);
});

it('leaves a dead server even with an expired token, which no server would accept', async () => {
  await startCapitalLogin({
    token: 'a token of more than 20 characters',
    expiredAt: now / 1000 + 3600,
    refreshToken: 'r',
  });
  // Two hours later the login of one hour has expired. There is no token to try, so no login check
  // is sent and the refusal marked for a never comes up. Moving `now` as well keeps later tests
  // ahead of this clock.
  now += 7_200_000;
  jest.setSystemTime(now);
  expect(await runTest({ build: 5000, a: '300!' })).toEqual(['build', 'a', 'b']);
  expect(await serverInUse()).toBe('a');
});

it.each([chosen('pinned', 'audit'), chosen('hand', 'manual'), chosen('a', 'manual')])(
  'keeps a server that was chosen while the test ran: %o',
  async (meanwhile) => {
    const test = startUrlTest();
    await pass(5000);
    // The build's server has timed out and a answers at once, so the speed test has a server to
    // move to when the other choice comes in.
    await requests[1]?.answer(200);
    await replaceServer(meanwhile);
    while (isSpeedTestInProgress()) {
      await requests.at(-1)?.answer(200);
      await pass();
    }
    await test;
    // The source is compared too. For a chosen by hand the address equals the one the speed test
    // would pick, so only the source shows whose choice was kept.
    expect(await getApiUrl()).toEqual(meanwhile);
    expect(changes.some(({ cause }) => cause === 'speedTest')).toBe(false);
  },
);

it("doesn't run when the login is bound to a server, and aborts an older test", async () => {
  await replaceServer(chosen('a', 'audit'));
  expect(await runTest({})).toEqual([]);

  await storage.removeItem('customApiUrl');
  const overtaken = startUrlTest();
  await pass();
  expect(await runTestAfter(overtaken)).toEqual(['build', 'build']);
});

async function runTestAfter(overtaken: Promise<void>) {
  const newer = startUrlTest();
  // An aborted test resolves instead of rejecting. Its cleanup passes its own signal, so the
  // session of the newer test must still be open afterwards.
  await overtaken;
  expect(isSpeedTestInProgress()).toBe(true);
  await pass();
  await requests.at(-1)?.answer(200);
  await newer;
  return requests.map(({ url }) => new URL(url).host);
}

// The count of slow rounds has to be zero at the start; the test before this one ends with a
// working server, which resets it.
it('shows the slow-network banner after two tests without a usable server, until one is found', async () => {
  await runTest({});
  expect(banner).not.toHaveBeenCalledWith({ isNetworkSlow: true });
  await runTest({});
  expect(banner).toHaveBeenLastCalledWith({ isNetworkSlow: true });
  await runTest({ build: 100 });
  expect(banner).toHaveBeenLastCalledWith({ isNetworkSlow: false });
});

describe('after a switch', () => {
  /** "ok" and "401" as business requests end; a refusal is reported before its request. */
  async function requestsEnd(outcomes: string) {
    for (const outcome of outcomes.split(' ')) {
      if (outcome === '401') reportPostSwitchAuthFailure('/api/orders');
      reportPostSwitchBusinessRequest('/api/orders');
    }
    // The rollback isn't awaited by the report that starts it, so it needs this turn to finish.
    await pass();
  }

  // The build's server is dead and a accepts the login, so the app moves to a and the monitor
  // starts with the build's server as the previous one.
  beforeEach(() => runTest({ build: 5000, a: 100 }));

  // A refusal is judged before its own request is counted. In the third row the second 401 finds 2
  // refusals in 4 requests, which is one half; in the last row it finds 2 in 6, which is too few.
  it.each([
    ['401 401', 'a'],
    ['401 401 401', 'build'],
    ['ok 401 ok ok 401', 'build'],
    ['ok 401 ok ok ok ok 401', 'a'],
  ])('requests that end with %s leave the app on %s', async (outcomes, result) => {
    await requestsEnd(outcomes);
    expect(await serverInUse()).toBe(result);
  });

  it('does not roll back from a server that was chosen since', async () => {
    // A rollback may replace only the server its monitor was started for, which is a, not b.
    await replaceServer(chosen('b', 'manual'));
    await requestsEnd('401 401 401');
    expect(await serverInUse()).toBe('b');
  });

  it('does not roll back later than half a minute after the switch', async () => {
    // One millisecond past the limit; at exactly 30 seconds a refusal would still count.
    await pass(30_001);
    await requestsEnd('401 401 401');
    expect(await serverInUse()).toBe('a');
  });
});

it('lists each server once, however its address is written', () => {
  const listed = ['https://A/', 'https://a', 'https://C', 'https://build/', 'https://d//'].map((url) => ({
    API_BASE_URL: url,
    API_DOC_URL: url,
  }));
  // The build's server heads the list, so its second spelling is dropped as a duplicate, and C is
  // left out as the server in use. The first spelling is kept unchanged, since normalized
  // addresses serve for comparison only.
  expect(buildCandidates(listed, 'https://c/').map(({ baseUrl }) => baseUrl)).toEqual([
    'https://build',
    'https://A/',
    'https://d//',
  ]);
});

// The build's server isn't in this pool, so its margin plays no part and the order alone decides.
// An empty pool gives undefined, which ends the search in `moveToBestOf`.
it('chooses the first of equally fast servers', () => {
  const pool = ['x', 'y'].map((name) => ({ baseUrl: `https://${name}`, docUrl: '', ms: 100 }));
  expect(selectBestCandidate(pool)?.baseUrl).toBe('https://x');
  expect(selectBestCandidate([])).toBeUndefined();
});
