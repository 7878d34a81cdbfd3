/*
 * Checks how answers about trade passwords and second factors become results, what is remembered
 * between checks, and when balances get locked. Each test starts from cleared storage with a
 * capital login and trade logins for A and B. Requests go to a fake transport, where a test
 * answers them by hand while the check is still waiting.
 */
import { storage } from '@/platform/storage';
import {
  clearStorage,
  getBalanceEyeJson,
  loginFlags,
  setBalanceEyeInfo,
  setTrsTfaToken,
  startCapitalLogin,
  startTradeLogin,
} from '@/services/session';
import { fakeTransport, type SentRequest, settled } from '@/services/transport/fakeTransport';
import { checkSecondFactor, checkTradePassword } from './tradePassword';

let requests: SentRequest[];

beforeEach(async () => {
  jest.useFakeTimers();
  requests = fakeTransport();
  loginFlags.reset();
  await clearStorage();
  // In whole seconds, not milliseconds: two hours after the current time.
  const expiredAt = Math.floor(Date.now() / 1000) + 7200;
  await startCapitalLogin({ token: 'user token', expiredAt });
  for (const name of ['A', 'B']) await startTradeLogin(name, { token: `${name} token`, expiredAt });
});

/** Answers the pending request of a check, and resolves to its result. */
async function answered<Result>(question: Promise<Result>, status: number, body: unknown): Promise<Result> {
  // A check reads storage before it sends anything. Popping too early would find no request, and
  // the check would then wait forever.
  await settled();
  // Popping also removes the request, so the list holds only unanswered ones and its length can
  // show that a check sent nothing.
  await requests.pop()?.answer(status, body);
  return question;
}

const A = { partyCode: 'A' };
const missing = { payPasswordEmpty: true, message: '请先设置交易密码' };

it('sends a request for each account until it has a trade password', async () => {
  expect(await answered(checkTradePassword(A), 200, missing)).toEqual({
    state: 'missing',
    message: '请先设置交易密码',
  });
  // The "missing" answer before this was not remembered, so a second request goes out; this answer
  // is stored, and the third check needs none.
  expect(await answered(checkTradePassword(A), 200, { payPasswordEmpty: false })).toEqual({ state: 'exists' });
  expect(await checkTradePassword(A)).toEqual({ state: 'exists' });
  expect(requests).toHaveLength(0);
  expect(await answered(checkTradePassword({ partyCode: 'B' }), 200, missing)).toMatchObject({ state: 'missing' });
});

// The third row says that a password exists but carries an error code, so it proves nothing. The
// fourth has no message of its own, so the built-in text appears.
it.each([
  [500, {}, 'unknown', '交易密码状态获取失败，请稍后重试'],
  [200, '<html>', 'unknown', '交易密码状态获取失败，请稍后重试'],
  [200, { errorCode: 500, payPasswordEmpty: false }, 'unknown', '交易密码状态获取失败，请稍后重试'],
  [200, { payPasswordEmpty: true }, 'missing', '当前交易账户暂无交易密码'],
])('returns a message to show after the response %s %j', async (status, body, state, message) => {
  expect(await answered(checkTradePassword(A), status, body)).toEqual({ state, message });
});

it('returns "unknown" without a login, and ignores a damaged cache', async () => {
  // No token is stored for this account, so the check ends before any request and needs no answer
  // here.
  expect(await checkTradePassword({ partyCode: 'logged out' })).toEqual({
    state: 'unknown',
    message: '当前交易账户登录已过期，请重新登录',
  });
  await storage.setItem('payPasswordExists', '{"capital":"yes"}'); // damaged: only a plain true counts
  expect(await answered(checkTradePassword('capital'), 200, missing)).toMatchObject({ state: 'missing' });
});

// Only a definite false locks the balances. After a 500 the validity is unknown: the check counts
// as failed, yet the balances stay visible.
it.each([
  [200, { existence: true }, true, true],
  [200, { existence: false }, false, false],
  [500, {}, false, true],
])('second factor answered with %s %j: valid %s, balances stay unlocked %s', async (status, body, valid, unlocked) => {
  // Without a stored token the check would return false and lock the balances without asking the
  // server.
  await setTrsTfaToken('tfa', 'A');
  await setBalanceEyeInfo({ trsVisible: true });
  expect(await answered(checkSecondFactor(A), status, body)).toBe(valid);
  expect((await getBalanceEyeJson()).trsVisible).toBe(unlocked);
});
