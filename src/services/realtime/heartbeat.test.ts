/*
 * Drives the heartbeat through a fake transport: a test starts a check, lets it run until its
 * request stands in `requests`, and answers that request by hand. Published results arrive in the
 * `updateStatus` mock. `heartbeat.ts` keeps its failure count at module level, so the setup brings
 * it back to 0 with one good check and then empties both records. Request indexes therefore begin
 * at 0 in each test.
 */
import { fakeAppState } from '@/platform/fakeAppState';
import { fetchWrapper } from '@/services/http/fetchWrapper';
import { endSession, getCapitalToken, loginFlags, onLoginExpired, startCapitalLogin } from '@/services/session';
import { replaceServer } from '@/services/transport/chosenServer';
import { fakeTransport, type SentRequest } from '@/services/transport/fakeTransport';
import {
  setGlobalHeartbeatUpdater,
  setupHeartbeat,
  triggerImmediateHeartbeat,
  triggerImmediateHeartbeatWithDetail,
} from './heartbeat';

const token = (name: string) => `${name} token of more than 20 characters`;
const answer = (name: string) => ({ token: token(name), refreshToken: `${name} refresh`, expiredAt: 4e9 });

let requests: SentRequest[];
const updateStatus = jest.fn();

beforeEach(async () => {
  jest.useFakeTimers();
  for (const level of ['error', 'warn'] as const) jest.spyOn(console, level).mockImplementation();
  loginFlags.reset();
  requests = fakeTransport();
  await startCapitalLogin(answer('first'));
  await replaceServer({ baseUrl: 'https://a', docUrl: 'https://a', source: 'manual' });
  setGlobalHeartbeatUpdater(updateStatus);
  await check(200); // no failures so far
  updateStatus.mockClear();
  // Emptied in place, because the fake transport goes on adding to this same array.
  requests.length = 0;
});
afterEach(() => {
  jest.useRealTimers();
  jest.restoreAllMocks();
});

/**
 * Moves no time, but lets pending promises continue, so that the token and the address are read
 * and the request goes out.
 */
const settle = () => jest.advanceTimersByTimeAsync(0);
const failures = () => updateStatus.mock.lastCall?.[0].consecutiveFailures;

/**
 * Answers only the newest request. A 401 therefore fits only where no refresh follows; otherwise
 * the check would wait for an answer to its next request.
 */
async function check(status: number, body?: unknown) {
  const result = triggerImmediateHeartbeat();
  await settle();
  await requests.at(-1)?.answer(status, body);
  return result;
}

it('counts failures in a row until an answer is good', async () => {
  expect([await check(403), await check(500)]).toEqual([false, false]);
  expect(updateStatus).toHaveBeenLastCalledWith(expect.objectContaining({ isOnline: false, consecutiveFailures: 2 }));
  expect(await check(204)).toBe(true);
  expect(updateStatus).toHaveBeenLastCalledWith(expect.objectContaining({ isOnline: true, consecutiveFailures: 0 }));
});

it('after a 401 shares one token refresh with other requests, and retries', async () => {
  const heartbeat = triggerImmediateHeartbeat();
  const orders = fetchWrapper('/orders', {});
  await settle();
  // Requests 0 and 1 are the heartbeat and the orders. Their two refusals may add just one
  // request, number 2, and its answer releases both repeats as 3 and 4.
  for (const request of requests.slice(0, 2)) await request.answer(401);
  expect(requests.map(({ path }) => path.replace(/.*\//, '')).slice(2)).toEqual(['refreshToken']);
  await requests[2]?.answer(200, answer('second'));
  const repeated = requests.slice(3);
  expect(repeated.map(({ headers }) => headers.Authorization)).toEqual(Array(2).fill(`Bearer ${token('second')}`));
  for (const request of repeated) await request.answer(200, {});
  expect(await heartbeat).toBe(true);
  expect((await orders).success).toBe(true);
  expect(await getCapitalToken()).toBe(token('second'));
});

it('asks for no other token soon after a new one was refused as well', async () => {
  const heartbeat = triggerImmediateHeartbeat();
  await settle();
  await requests[0]?.answer(401);
  await requests[1]?.answer(200, answer('second'));
  await requests[2]?.answer(401);
  // Four requests: the check, the refresh, the repeat refused with the new token, and the second
  // check. `reportRenewedInVain` noted that refusal, so the second 401 is judged at once, without
  // a fifth request.
  expect([await heartbeat, await check(401), requests.length]).toEqual([false, false, 4]);
});

it.each([
  [499, { msg: '您的账号已在其他设备登录' }, 'multipleLogin', '您的账号已在其他设备登录'],
  [498, 'no JSON', 'modifyAccountInBackend', ''],
] as const)('treats status %s as a forced logout', async (status, body, flag, message) => {
  const seen: string[] = [];
  // The listener reads the message at the moment the flag changes, so the message has to be set
  // before the flag.
  const remove = loginFlags.subscribe(flag, () => seen.push(loginFlags.get(`${flag}Msg`)));
  await check(status, body);
  expect(seen).toEqual([message]);
  remove();
});

it.each([
  [401, ''],
  [400, {}],
  [200, {}],
])('ends a login whose refresh is answered with %s %j, too', async (status, body) => {
  const expired = jest.fn();
  const remove = onLoginExpired(expired);
  loginFlags.set('nowInLoginPage', false);
  const heartbeat = triggerImmediateHeartbeat();
  await settle();
  await requests[0]?.answer(401);
  await requests[1]?.answer(status, body);
  await jest.advanceTimersByTimeAsync(2000);
  await requests[2]?.answer(status, body); // only a refusal with 401 or without tokens is final at once
  await heartbeat;
  await settle();
  expect([expired.mock.calls, await getCapitalToken()]).toEqual([[['capital']], '']);
  remove();
});

it('ignores the response to a heartbeat of an earlier login', async () => {
  const late = triggerImmediateHeartbeat();
  await settle();
  await startCapitalLogin(answer('next'));
  // A 499 would force a logout, but the new login has changed `sessionNumber()`: the check returns
  // false before it raises or publishes anything.
  await requests[0]?.answer(499, {});
  expect(await late).toBe(false);
  expect(loginFlags.get('multipleLogin')).toBe(false);
  expect(updateStatus).not.toHaveBeenCalled();
});

it('times out when the body of the response never ends', async () => {
  // The status is there at once, so the timeout has to cover the reading of the body as well.
  globalThis.fetch = (async () => ({ status: 200, ok: true, text: () => new Promise(() => {}) })) as never;
  const result = triggerImmediateHeartbeat();
  await jest.advanceTimersByTimeAsync(5000);
  expect(await result).toBe(false);
});

it('ignores a heartbeat during which the app was in the background', async () => {
  const report = fakeAppState();
  const stop = setupHeartbeat();
  void triggerImmediateHeartbeat();
  await settle();
  report('background');
  // The check times out within this hour. Its failure is dropped, because leaving the foreground
  // has raised `departures` since the check began.
  await jest.advanceTimersByTimeAsync(3_600_000);
  expect(updateStatus).not.toHaveBeenCalled();
  report('active');
  await settle();
  await requests.at(-1)?.answer(200);
  expect(updateStatus.mock.calls).toEqual([[expect.objectContaining({ isOnline: true })]]);
  stop();
});

it('sends nothing without a login', async () => {
  await endSession([]);
  expect(await triggerImmediateHeartbeat()).toBe(false);
  expect(requests).toHaveLength(0);
});

it('returns the result for the network diagnostics without publishing it', async () => {
  // Makes the published count 1. The three detailed checks below fail too, yet must neither raise
  // it nor cause the logout that a 499 otherwise brings.
  await check(500);
  const detail = triggerImmediateHeartbeatWithDetail(60_000);
  await settle();
  await requests.at(-1)?.answer(499, {});
  expect(await detail).toMatchObject({ ok: false, consecutiveFailures: 1, timedOut: false });

  const refused = triggerImmediateHeartbeatWithDetail(60_000);
  await jest.advanceTimersByTimeAsync(20);
  await requests.at(-1)?.fail();
  expect(await refused).toMatchObject({ ok: false, rttMs: 20, timedOut: false });

  const silent = triggerImmediateHeartbeatWithDetail(60_000);
  await jest.advanceTimersByTimeAsync(60_000);
  expect(await silent).toMatchObject({ ok: false, rttMs: 60_000, timedOut: true });
  expect(loginFlags.get('multipleLogin')).toBe(false);
  expect(failures()).toBe(1);
});
