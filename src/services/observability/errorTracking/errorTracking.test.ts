/*
 * Tests error tracking from the server's configuration to the request that leaves the phone. The
 * Sentry library is the real one; fetch and the engine's rejection hook are replaced, so that the
 * tests can read what would be sent and trigger rejections themselves. Tracker and clock are
 * shared by the tests: project 1 is configured at the start, a test that switches it off has to
 * switch it on again, and the clock is moved on before each test so that limits from the last one
 * have run out.
 */
import type { Event } from '@sentry/react-native';
import { ERROR_RECORDING_STORAGE_KEY } from '@/config/storageKeys';
import { storage } from '@/platform/storage';
import { onUnhandledRejection } from '@/platform/uncaughtErrors';
import { socketReporter } from '@/services/realtime/socketReports';
import { reportHeartbeatResult } from '@/services/servers/coordinator';
import { diagnosticTools, type SlowRequestFacts } from '@/services/transport/diagnosticTools';
import { applySentryFromSystemVariable, applySentryUserContext, reportFailure, watchStart } from '.';
import { setSentryRecordingEnabled, subscribeSentryRecording } from './recording';
import { resolveSentryFromSystemVariable } from './settings';

jest.mock('expo-constants', () => ({
  expoConfig: { version: '2.3.1', extra: { IOS_BUNDLE_IDENTIFIER: 'kestrel-app', ANDROID_CODE: '57' } },
}));

// Mock of the phone's JavaScript engine, which reports unhandled rejections to the last listener only.
let tellRejection: (id: number, reason: unknown) => void;
Object.assign(globalThis, {
  HermesInternal: {
    // Says that the engine brings its own promises, so that rejection tracking goes through the
    // hook below.
    hasPromise: () => true,
    enablePromiseRejectionTracker: ({ onUnhandled }: { onUnhandled: typeof tellRejection }) => {
      tellRejection = onUnhandled;
    },
  },
});

const MINUTES = 60_000;

/** Loaded late, as in the app, and after the fake timers: real timers of its own would outlive the test. */
let kit: typeof import('@sentry/react-native');

/** The events that the service has received, with the project they were sent to. */
const received: (Event & { project: string })[] = [];
globalThis.fetch = (async (url: string, { body }: { body: string | Uint8Array }) => {
  // The body is an envelope: one header line, dropped here, then pairs of lines with an item's
  // header and its content. Items other than events, such as sessions, are skipped.
  const [, ...lines] = Buffer.from(body).toString().split('\n');
  for (let line = 0; line + 1 < lines.length; line += 2) {
    if (JSON.parse(lines[line] ?? '').type !== 'event') continue;
    received.push({ ...JSON.parse(lines[line + 1] ?? ''), project: /api\/(\d+)/.exec(url)?.[1] });
  }
  // The transport looks for rate limits in the headers, so the answer needs them even when empty.
  return { status: 200, headers: new Headers() };
}) as unknown as typeof fetch;

/**
 * Runs pending promises and short timers, which carry an event from its capture to fetch.
 */
const delivered = () => jest.advanceTimersByTimeAsync(10);
const messages = () => received.map(({ message, exception }) => message ?? exception?.values?.[0]?.value);
const breadcrumbs = () => received.at(-1)?.breadcrumbs?.map(({ message }) => message);

/**
 * Moves the clock without firing timers: cooldowns run out, but a pending aggregate keeps its
 * remaining wait.
 */
const pass = (milliseconds: number) => jest.setSystemTime(Date.now() + milliseconds);

/**
 * Without a project the flag is false, which stops the tracking. The configuration is queued at
 * once and the returned promise gives it time to take effect, so calls without await pile up in
 * order.
 */
const configure = (project: number | undefined, clientId = '') => {
  applySentryFromSystemVariable({
    SENTRY_ENABLED: project !== undefined,
    SENTRY_DSN: `http://key@localhost/${project}`,
    clientId,
  });
  return jest.advanceTimersByTimeAsync(200);
};

beforeAll(async () => {
  jest.useFakeTimers({ now: Date.UTC(2024, 0, 2) });
  jest.spyOn(Math, 'random').mockReturnValue(0); // every event is in the sample
  await configure(1);
  // Comes from the same module registry as the tracker's import, so captures through it reach the
  // client that the tracker has started.
  kit = require('@sentry/react-native');
});
afterAll(() => configure(undefined));
beforeEach(() => {
  // Longer than the longest limit tested here, the hour of the fingerprints.
  pass(61 * MINUTES); // the cooldowns of the test before are over
  received.length = 0;
});

// A flag counts as on when it is true, 1 or the word "true" in any case and with spaces around it.
// The address is trimmed and needs http or https and a project after the slash. The other rows
// give undefined, which means no reporting.
it.each([
  [true, ' https://key@host/1 ', 'https://key@host/1'],
  [' TRUE ', 'http://key@host/1', 'http://key@host/1'],
  [1, 'http://key@host/1', 'http://key@host/1'],
  ['yes', 'http://key@host/1', undefined],
  [undefined, 'http://key@host/1', undefined],
  [true, 'http://key@host/', undefined],
  [true, 'ftp://key@host/1', undefined],
  [true, 'host', undefined],
  [true, undefined, undefined],
])('flag %p and address %p: reports to %p', (SENTRY_ENABLED, SENTRY_DSN, address) => {
  expect(resolveSentryFromSystemVariable({ SENTRY_ENABLED, SENTRY_DSN })).toBe(address);
});

it('reports to the project of the latest configuration', async () => {
  await configure(undefined);
  kit.captureMessage('off');
  diagnosticTools.reportHttp4xxStatus(403, { endpoint: '/a', method: 'GET' });
  // Three configurations are queued without a pause; they run one after another, so project 3 is
  // the one in force afterwards.
  void configure(2);
  void configure(undefined);
  await configure(3);
  // There is no wait for delivery here: the event has to reach project 3 although the next line
  // moves the tracking away.
  kit.captureMessage('on');
  await configure(1);
  kit.captureMessage('moved');
  // The same request as the one made while tracking was off. That it is reported now shows that
  // the earlier one started no cooldown.
  diagnosticTools.reportHttp4xxStatus(403, { endpoint: '/a', method: 'GET' });
  await delivered();
  expect(received.map(({ project, message }) => [project, message])).toEqual([
    ['3', 'on'],
    ['1', 'moved'],
    ['1', 'HTTP 403 权限不足'],
  ]);
});

it.each([
  [1, ['thrown', 'caught', 'unhandled', 'later']],
  [undefined, []],
])('holds back the errors of the start until the first configuration (project %p)', async (project, reported) => {
  jest.spyOn(console, 'warn').mockReturnValue();
  // Without an active tracker, the errors after watchStart go to the waiting list instead of
  // straight out.
  await configure(undefined);
  const ownHandler = ErrorUtils.getGlobalHandler();
  ErrorUtils.setGlobalHandler(() => {}); // the phone's own would end the app
  watchStart();
  // Read again instead of using the handler saved above, so that the call meets what watchStart
  // has put in place.
  ErrorUtils.getGlobalHandler()(new Error('thrown'));
  reportFailure(new Error('caught'));
  tellRejection(1, new Error('unhandled'));
  await configure(project);
  // With project 1 the active tracker takes this error directly. Without a project the watch is
  // over by now, so it is dropped instead of waiting for a later configuration.
  reportFailure(new Error('later'));
  await delivered();
  expect(messages()).toEqual(reported);
  ErrorUtils.setGlobalHandler(ownHandler);
  // Later tests count on project 1 being active.
  await configure(1);
});

it('adds user and build to events, also when they were set before tracking started', async () => {
  await configure(undefined);
  // Set while no tracker runs, so the values must be remembered and written once one starts. The
  // spaces around user name and client are expected to be gone.
  applySentryUserContext({ username: ' u1 ', name: '', email: 'a@b' });
  await configure(1, ' firm ');
  kit.captureMessage('in');
  applySentryUserContext({});
  kit.captureMessage('out');
  await delivered();
  expect(received).toMatchObject([
    {
      release: 'kestrel-app@2.3.1+57',
      user: { id: 'u1', username: 'u1', email: 'a@b' },
      contexts: {
        app_user: { logged_in: true, username: 'u1', login_email: 'a@b' },
        app_system: { client_id: 'firm' },
      },
      tags: { client_id: 'firm' },
    },
    { contexts: { app_user: { logged_in: false } } },
  ]);
  // toMatchObject accepts additional fields, so the absence of the id after the logout needs a
  // check of its own.
  expect(received[1]?.user?.id).toBeUndefined();
});

describe('an event', () => {
  it('is sent without its secrets', async () => {
    // The values s1 to s8 have to vanish, while those written x or * must survive. The place
    // matters too: "key" is masked in an address but kept as a field of extra.
    kit.addBreadcrumb({
      message: 'a',
      data: { accessToken: 's1', access_token: 'x', url: '/a?Token=s2&x=1&flag#top' },
    });
    kit.captureEvent({
      message: 'm',
      request: {
        url: 'http://h/a?key=s3&x=1',
        query_string: [['password', 's4']],
        headers: { Authorization: 's5', 'TFA-Token': 's6', 'Other-Info': 's7', Accept: '*' },
      },
      extra: { refreshToken: 's8', key: 'x' },
    });
    await delivered();
    expect(received[0]).toMatchObject({
      request: {
        url: 'http://h/a?key=[REDACTED]&x=1',
        headers: { Authorization: '[REDACTED]', 'TFA-Token': '[REDACTED]', 'Other-Info': '[REDACTED]', Accept: '*' },
      },
      extra: { refreshToken: '[REDACTED]', key: 'x' },
    });
    const data = { accessToken: '[REDACTED]', access_token: 'x', url: '/a?Token=[REDACTED]&x=1&flag#top' };
    expect(received[0]?.breadcrumbs?.at(-1)?.data).toEqual(data);
    // Searches everything received for a remaining value, at the start of a string or after an
    // equals sign. This also covers the password in query_string, which the expectation above
    // doesn't list.
    expect(JSON.stringify(received)).not.toMatch(/"s\d|=s\d/);
  });

  it('is dropped when masking its secrets fails', async () => {
    jest.spyOn(console, 'error').mockReturnValue();
    // A number in place of the address makes the masking fail. The event is then lost as a whole,
    // so its Authorization header doesn't go out unmasked.
    kit.captureEvent({ message: 'm', request: { url: 1 as unknown as string, headers: { Authorization: 'secret' } } });
    await delivered();
    expect(received).toEqual([]);
  });

  it('is dropped while reporting is switched off on this phone', async () => {
    const listener = jest.fn();
    const unsubscribe = subscribeSentryRecording(listener);
    setSentryRecordingEnabled(false, { persist: false });
    kit.captureMessage('off');
    // Waits before the switch goes back on, so that the event's whole way falls into the time when
    // reporting is off.
    await delivered();
    expect(await storage.getItem(ERROR_RECORDING_STORAGE_KEY)).toBeNull();
    setSentryRecordingEnabled(true);
    // One call for off and one for on.
    expect(listener).toHaveBeenCalledTimes(2);
    unsubscribe();
    kit.captureMessage('on');
    await delivered();
    expect(messages()).toEqual(['on']);
  });

  it.each([
    ['client', 20],
    ['ws', 20],
    ['other', 22],
  ])('with the fingerprint "%s" is sent %d times out of 22 within an hour', async (kind, sent) => {
    for (let index = 0; index < 22; index += 1) {
      // The texts differ because Sentry's default integrations drop an event equal to the one
      // before; this leaves the hourly limit as the thing under test.
      kit.captureMessage(`${index}`, { fingerprint: [kind, 'a'] });
      await delivered();
    }
    expect(received).toHaveLength(sent);
    // A full hour after the last event the limit has room again, so exactly one more arrives for
    // each kind.
    pass(60 * MINUTES);
    kit.captureMessage('later', { fingerprint: [kind, 'a'] });
    await delivered();
    expect(received).toHaveLength(sent + 1);
  });
});

const request = (endpoint: string) => ({ endpoint, method: 'GET' });

it('reports a 403 once in five minutes, and leaves a breadcrumb for each', async () => {
  // Of these only the first 403 becomes an event; the second falls into its cooldown.
  for (const status of [404, 401, 499, 403, 403]) diagnosticTools.reportHttp4xxStatus(status, request(`/${status}`));
  // Exactly five minutes are enough for the cooldown to end.
  pass(5 * MINUTES);
  diagnosticTools.reportHttp4xxStatus(403, request('/other'));
  await delivered();
  expect(received.map(({ message, fingerprint }) => [message, fingerprint?.at(-1)])).toEqual([
    ['HTTP 403 权限不足', '/403'],
    ['HTTP 403 权限不足', '/other'],
  ]);
  // The trail of the last event holds three 403 entries: the reported one, the withheld one and
  // its own.
  expect(breadcrumbs()?.slice(-5)).toEqual([
    'HTTP 401 Unauthorized',
    'HTTP 499 账号态变更（多端/后台改号）',
    'HTTP 403 Forbidden',
    'HTTP 403 Forbidden',
    'HTTP 403 Forbidden',
  ]);
});

it('reports one issue per network outage', async () => {
  // The first failure opens the outage. The second request and the abandoned socket belong to it,
  // so they leave breadcrumbs in place of events.
  diagnosticTools.reportHttpTransportFailure(new Error('no network'), request('/a'));
  diagnosticTools.reportHttpTransportFailure(new Error('no network'), request('/b'));
  socketReporter.captureAbandonMaxRetries('quotes');
  pass(10 * MINUTES);
  socketReporter.captureAbandonMaxRetries('quotes'); // suppressed before, so its own cooldown has not started
  await delivered();
  expect(messages()).toEqual(['no network', 'WebSocket abandoned after max retries']);
  expect(breadcrumbs()?.slice(-2)).toEqual([
    'HTTP 传输失败已按 http:transport_failure 节流',
    'ws_abandon_suppressed_net_offline_cluster',
  ]);
});

it('aggregates 5xx responses: five at once, or those of five minutes', async () => {
  // The fifth response triggers the report at once: 503 and 502 occur once and 500 three times,
  // all for "/a".
  for (const status of [503, 500, 500, 502, 500]) diagnosticTools.bumpHttp5xxAggregate('/a', status, 'GET');
  // Only the clock moves, so the response for "/b" starts a new collection whose timer still has
  // its full five minutes to run.
  pass(MINUTES);
  diagnosticTools.bumpHttp5xxAggregate('/b', 500, 'POST');
  await delivered();
  expect(messages()).toEqual(['HTTP 5xx 聚合：5 次']);
  expect(JSON.parse(String(received[0]?.extra?.by_endpoint_json))).toEqual({
    '/a': { count: 5, byStatus: { 500: 3, 502: 1, 503: 1 }, methods: 'GET' },
  });
  // Fires that timer, which reports the single response although five were never reached.
  jest.advanceTimersByTime(5 * MINUTES);
  await delivered();
  expect(messages()).toEqual(['HTTP 5xx 聚合：5 次', 'HTTP 5xx 聚合：1 次']);
});

describe('slow requests', () => {
  // The defaults describe an isolated slow request: 6 seconds, over the limit of 5, with nothing
  // else in flight, no token refresh and no retry.
  const slow = (endpoint: string, changes: Partial<SlowRequestFacts> = {}): SlowRequestFacts => ({
    ...request(endpoint),
    phase: 'completed',
    requestStartTime: Date.now() - 6000,
    fetchInvokeTime: Date.now() - 6000,
    inFlightSnapshot: { inFlightTotal: 1, inFlightSameHost: 1, inFlightPeak: 1 },
    inFlightPeak: 1,
    tokenRefreshBlocking: false,
    waitedForRefreshMs: 0,
    hadRetry: false,
    totalMs: 6000,
    ...changes,
  });

  it('are reported one by one when isolated, and aggregated otherwise', async () => {
    diagnosticTools.reportHttpSlowCompleted(slow('/alone'));
    // Isolated as well, but right after the first report, so it goes into the aggregate.
    diagnosticTools.reportHttpSlowCompleted(slow('/next'));
    const inFlightSnapshot = { inFlightTotal: 4, inFlightSameHost: 4, inFlightPeak: 4 };
    diagnosticTools.reportHttpSlowCompleted(slow('/crowded', { inFlightSnapshot }));
    // The fetch began 2 seconds ago and the request 6 seconds ago, so 4 seconds passed before the
    // fetch.
    const refreshed = { tokenRefreshBlocking: true, fetchInvokeTime: Date.now() - 2000 };
    // With "/next" and "/crowded" these three make five, which sends the aggregate without a
    // timer.
    for (let index = 0; index < 3; index += 1) diagnosticTools.reportHttpSlowCompleted(slow('/waited', refreshed));
    await delivered();
    expect(messages()).toEqual(['接口请求完成但超过 5 秒（孤立慢）', '接口慢请求聚合（完成后）：5 次']);
    expect(received[0]).toMatchObject({ fingerprint: ['client', 'http', 'slow', 'isolated', '/alone'] });
    expect(received[1]?.extra).toMatchObject({
      endpoint_counts_json: '{"/next":1,"/crowded":1,"/waited":3}',
      cause_counts_json: '{"isolated_slow":1,"client_contention":1,"refresh_blocking":3}',
      in_flight_peak_max: 4,
      suppressed_total: 5,
    });
  });

  it('are not reported while the heartbeat is slow as well', async () => {
    reportHeartbeatResult({ durationMs: 6000, success: true, errorType: 'none' });
    expect(diagnosticTools.reportHttpSlowStuck(slow('/a', { phase: 'stuck' }))).toBe(false);
    // After 61 seconds the slow heartbeat no longer holds reports back, although no faster one has
    // come in.
    pass(61_000);
    expect(diagnosticTools.reportHttpSlowStuck(slow('/a', { phase: 'stuck' }))).toBe(true);
    await delivered();
    expect(messages()).toEqual(['接口请求超过 10 秒仍未返回（卡住）']);
  });
});

it('receives unhandled rejections without taking them from other listeners', async () => {
  jest.spyOn(console, 'warn').mockReturnValue();
  const other = jest.fn();
  onUnhandledRejection(other);
  // Project 2, because the address already in use would return early and the library wouldn't
  // start again.
  await configure(2); // the library registers as the only listener when it starts
  tellRejection(1, new Error('unhandled'));
  await delivered();
  expect(messages()).toEqual(['unhandled']);
  expect(other).toHaveBeenCalledTimes(1);
});
