/*
 * Feeds heartbeats and slow requests into the coordinator and checks whether each report starts a
 * speed test, which shows as one more request in the fake transport. The coordinator is connected
 * once, so that slow requests reported through `diagnosticTools` arrive there too. Its records of
 * heartbeats and slow requests outlive a single test. Hence the clock jumps an hour before each
 * test, and time runs on for a minute after it.
 */
import * as Network from 'expo-network';
import { writeJson } from '@/platform/storage';
import { endSession, loginFlags, startCapitalLogin } from '@/services/session';
import { BUILD_SERVER, replaceServer } from '@/services/transport/chosenServer';
import { diagnosticTools } from '@/services/transport/diagnosticTools';
import { fakeTransport, type SentRequest } from '@/services/transport/fakeTransport';
import {
  connectServerCoordinator,
  getLastHeartbeatDurationMs,
  type HeartbeatReport,
  reportHeartbeatResult,
} from './coordinator';

const good: HeartbeatReport = { success: true, errorType: 'none', httpStatus: 200, durationMs: 300 };
const noAnswer: HeartbeatReport = { success: false, errorType: 'network', durationMs: 20 };

let now = Date.now();
let requests: SentRequest[];
connectServerCoordinator();

beforeEach(async () => {
  // An hour exceeds both the pause between speed tests and the window for slow requests, so
  // nothing timed in an earlier test counts here.
  now += 3_600_000;
  jest.useFakeTimers({ now });
  jest.spyOn(console, 'warn').mockImplementation();
  requests = fakeTransport();
  await startCapitalLogin({ token: 'a token of more than 20 characters', expiredAt: 4e9, refreshToken: 'r' });
  await replaceServer({ ...BUILD_SERVER, baseUrl: 'https://a', source: 'speedTest' });
  await writeJson('systemConfig', { systemVariable: { AVAILABLE_SERVERS: [{ API_BASE_URL: 'https://b' }] } });
  loginFlags.set('nowInLoginPage', false);
});
afterEach(async () => {
  await jest.advanceTimersByTimeAsync(60_000); // lets a running speed test time out
  jest.useRealTimers();
  jest.restoreAllMocks();
});

/**
 * The report returns before the conditions of a speed test are checked. Advancing by 0 ms lets
 * those promises settle and the first probe go out; the speed test itself keeps running.
 */
async function startsTest(report: () => void) {
  const before = requests.length;
  report();
  await jest.advanceTimersByTimeAsync(0);
  return requests.length > before;
}

// 5000 ms is the first slow duration, even for a success. A quick 503 counts as trouble, a quick
// 401 doesn't, and 499 is exempt even after 9000 ms.
it.each<[Partial<HeartbeatReport>, boolean]>([
  [{ ...good, durationMs: 4999 }, false],
  [{ ...good, durationMs: 5000 }, true],
  [noAnswer, true],
  [{ errorType: 'http', httpStatus: 503, durationMs: 20 }, true],
  [{ errorType: 'http', httpStatus: 401, durationMs: 300 }, false],
  [{ errorType: 'http', httpStatus: 499, durationMs: 9000 }, false],
])('a heartbeat with %o asks for a speed test: %s', async (report, expected) => {
  expect(await startsTest(() => reportHeartbeatResult({ ...noAnswer, ...report }))).toBe(expected);
});

it('starts a speed test after two slow requests within a minute, unless the heartbeat is fast', async () => {
  const slow = (endpoint = '/api/orders', duration = 6000) =>
    startsTest(() => diagnosticTools.reportSlowRequest({ endpoint, duration }));
  reportHeartbeatResult(good);
  await slow();
  expect(await slow()).toBe(false);
  // One millisecond beyond the window, so the two slow requests above no longer count.
  await jest.advanceTimersByTimeAsync(60_001);
  reportHeartbeatResult({ ...noAnswer, errorType: 'http', httpStatus: 499, durationMs: 5000 }); // slow, but triggers no test
  expect(await slow()).toBe(false);
  // Neither the excluded endpoints nor the 4999 ms request may be recorded: one slow request is
  // already in the window, so any of them would be the second and start the test too early.
  expect(await slow('/api/attachment/download')).toBe(false);
  expect(await slow('/api/idCardOCR')).toBe(false);
  expect(await slow('/api/orders', 4999)).toBe(false);
  expect(await slow()).toBe(true);
});

it.each<[string, () => unknown]>([
  ['on the login page', () => loginFlags.set('nowInLoginPage', true)],
  ['without a login', () => endSession(['customApiUrl', 'systemConfig'])],
  ['with a server chosen by hand', () => replaceServer({ ...BUILD_SERVER, baseUrl: 'https://a', source: 'manual' })],
  ['with a login bound to a server', () => replaceServer({ ...BUILD_SERVER, baseUrl: 'https://a', source: 'audit' })],
  ['without other servers', () => writeJson('systemConfig', {})],
  [
    'with the phone offline',
    () =>
      jest.spyOn(Network, 'getNetworkStateAsync').mockResolvedValue({ isConnected: false, isInternetReachable: false }),
  ],
])('starts no test by itself %s', async (_, arrange) => {
  await arrange();
  expect(await startsTest(() => reportHeartbeatResult(noAnswer))).toBe(false);
  // The heartbeat took 20 ms but got no answer, so it is recorded as 5000 ms. Otherwise it would
  // pass for a fast one and hold back the slow-request trigger.
  expect(getLastHeartbeatDurationMs()).toBe(5000);
});

it('starts the next speed test a minute after the last one at the earliest', async () => {
  const trouble = () => startsTest(() => reportHeartbeatResult(noAnswer));
  expect(await trouble()).toBe(true);
  expect(await trouble()).toBe(false); // one is running
  // Each unanswered probe takes 5 seconds and there are at most three, so the speed test has ended
  // by now and the pause after it is what refuses the next.
  await jest.advanceTimersByTimeAsync(20_000);
  expect(await trouble()).toBe(false);
  await jest.advanceTimersByTimeAsync(60_000);
  expect(await trouble()).toBe(true);
});
