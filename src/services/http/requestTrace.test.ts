/*
 * Sends requests through `fetchWrapper` over a fake transport and checks what `RequestTrace`
 * reports about them. The diagnostic tools are replaced once for all tests: they note their calls
 * in `calls`, keep the debug console's entries in `records` and count open requests in `inFlight`.
 * Before each test a login is started and both lists are emptied; after it, no request may still
 * count as in flight.
 */
import { clearStorage, startCapitalLogin } from '@/services/session';
import { connectDiagnostics } from '@/services/transport/diagnosticTools';
import { fakeTransport, type SentRequest, settled } from '@/services/transport/fakeTransport';
import { fetchWrapper } from './fetchWrapper';
import type { FetchOptions } from './types';

let calls: string[];
let stuckIsReported = true;
let inFlight = 0;
const records: Record<string, unknown>[] = [];
const note = (name: string) => () => void calls.push(name);
connectDiagnostics({
  getGlobalDebugConsole: () => ({
    recordResponse: true,
    // The id is the index as a string: the first record gets '0', which is truthy, whereas an
    // empty id would make the trace skip its updates.
    addNetworkRequest: (record) => String(records.push({ ...record }) - 1),
    updateNetworkRequest: (id, fields) => void Object.assign(records[Number(id)] ?? {}, fields),
  }),
  enterHttpInFlight: () => {
    inFlight += 1;
    return { inFlightTotal: inFlight, inFlightSameHost: inFlight, inFlightPeak: inFlight };
  },
  leaveHttpInFlight: () => {
    inFlight -= 1;
  },
  networkError: note('log'),
  reportHttpSlowInFlight: note('slow'),
  // The returned value decides whether a completion report may follow: after true, the trace
  // leaves it out.
  reportHttpSlowStuck: () => {
    calls.push('stuck');
    return stuckIsReported;
  },
  reportHttpSlowCompleted: ({ totalMs }) => void calls.push(`completed after ${totalMs}`),
  reportHttp4xxStatus: note('4xx'),
  bumpHttp5xxAggregate: note('5xx'),
  reportHttpTransportFailure: note('no answer'),
  isSpeedTestExcludedEndpoint: (endpoint) => endpoint.includes('pushLog'),
  reportPostSwitchBusinessRequest: note('counted'),
  reportPostSwitchAuthFailure: note('auth failure'),
});

let requests: SentRequest[];
/**
 * Serves as the login and as the body of a refresh response. It ends so late that a refresh here
 * is only caused by a 401.
 */
const tokens = { token: 'token', refreshToken: 'refresh token', expiredAt: 4e9 };

beforeEach(async () => {
  // Replaces `Date.now()` too, from which the trace takes its durations and the throttling of its
  // reports.
  jest.useFakeTimers();
  for (const method of ['warn', 'error'] as const) jest.spyOn(console, method).mockImplementation();
  await clearStorage();
  await startCapitalLogin(tokens);
  requests = fakeTransport();
  calls = [];
  records.length = 0;
});
afterEach(() => expect(inFlight).toBe(0));

async function exchange(answers: [status: number, body?: unknown][], endpoint = '/list', options: FetchOptions = {}) {
  const result = fetchWrapper(endpoint, options);
  await settled();
  // Answers go out in the order of sending. With 401, 200, 200 they reach the request, the token
  // refresh and the repeated request.
  for (const [index, answer] of answers.entries()) await requests[index]?.answer(...answer);
  await result;
}

// A 401 is not logged as an error, unlike a 404 or 500. Each attempt reports its own 4xx, but
// 'counted' comes once, when the whole exchange has ended.
it.each<[string, string, [number, unknown?][], string[]]>([
  ['success', '/list', [[200]], ['counted']],
  ['a missing path', '/list', [[404]], ['log', '4xx', 'counted']],
  ['a server in trouble', '/list', [[500]], ['log', '5xx', 'counted']],
  ['a refreshed token', '/list', [[401], [200, tokens], [200]], ['4xx', 'counted']],
  ['a second 401', '/list', [[401], [200, tokens], [401]], ['4xx', '4xx', 'auth failure', 'counted']],
  ['the log upload, which must not feed the log', '/qelTrsManager/v1/log/pushLog', [[500]], []],
])('reports of %s', async (_, endpoint, answers, reports) => {
  await exchange(answers, endpoint);
  expect(calls).toEqual(reports);
});

it('reports every 401 that a new token does not cure, so that the app leaves a server that refuses valid tokens', async () => {
  await exchange([[401], [200, tokens], [401]]);
  requests.length = 0;
  calls = [];
  // One answer is enough: the first exchange has marked the login as renewed in vain, so this 401
  // is final without another refresh.
  await exchange([[401]]);
  expect(calls).toEqual(['4xx', 'auth failure', 'counted']);
});

it.each([
  ['/list', true, ['slow', 'stuck', 'counted']],
  ['/list', false, ['slow', 'stuck', 'counted', 'completed after 12000']],
  ['/qelTrsManager/v1/log/pushLog', false, []],
])(
  'reports a slow request (%s) when it is stuck or when it completes, never twice (stuck reported: %s)',
  async (endpoint, stuck, reports) => {
    stuckIsReported = stuck;
    const result = fetchWrapper(endpoint, {});
    // Passes both limits, 5,000 ms for 'slow' and 10,000 ms for 'stuck', while the request is
    // pending.
    await jest.advanceTimersByTimeAsync(12_000);
    await requests[0]?.answer(200);
    await result;
    // Gives timers that were not cleared at the end the time to report again.
    await jest.advanceTimersByTimeAsync(12_000);
    expect(calls).toEqual(reports);
  },
);

it('reports requests without a response every 30 seconds at most, and aborted ones never', async () => {
  // The requests fail at 0, 10,000 and 31,000 ms. The second is within 30 seconds of the first
  // report and is only counted; the third is reported again.
  for (const pauseMs of [0, 10_000, 21_000]) {
    await jest.advanceTimersByTimeAsync(pauseMs);
    const result = fetchWrapper('/list', {});
    await settled();
    await requests.at(-1)?.fail();
    await result;
  }
  // Lets the interval run out, so that only the abort can be what keeps the last request from
  // being reported.
  await jest.advanceTimersByTimeAsync(31_000);
  await fetchWrapper('/list', { signal: AbortSignal.abort() });
  expect(calls).toEqual(['log', 'no answer', 'counted', 'counted', 'log', 'no answer', 'counted', 'counted']);
});

it('shows testers a request without its credentials, and how it ended', async () => {
  const options = { method: 'POST', body: { a: 1 }, secondFactor: 'factor' };
  await exchange([[401], [200, tokens], [200, [1]]], '/list', options);
  // Three requests leave two records, since the repeated one updates the record of the first.
  // `options` is empty because the method and the second factor are taken out.
  expect(records).toEqual([
    expect.objectContaining({
      endpoint: '/list',
      payload: { a: 1 },
      options: {},
      status: 200,
      response: [1],
    }),
    expect.objectContaining({ endpoint: expect.stringContaining('refreshToken'), status: 200 }),
  ]);
  expect(JSON.stringify(records)).not.toContain('refresh token');
});
