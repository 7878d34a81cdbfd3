/*
 * Drives `fetchWrapper` from outside and checks the requests it sends, the results it returns, the
 * toasts it shows and the logins it ends. Each test starts with a logged-in user and the trade
 * accounts A and B, whose tokens are far from expiring. A test starts a call without awaiting it,
 * waits with `settled()`, answers entries of `requests` and then checks the outcome. The indexes
 * follow the order of sending and include token refreshes and retries, so an answer given out of
 * turn changes what the later indexes mean.
 */
import { storage, writeJson } from '@/platform/storage';
import {
  clearStorage,
  getCapitalToken,
  getTrsToken,
  loginFlags,
  onLoginExpired,
  sessionNumber,
  setCurrentTradeAccount,
  setTrsTfaToken,
  startCapitalLogin,
  startTradeLogin,
} from '@/services/session';
import { replaceServer } from '@/services/transport/chosenServer';
import { fakeTransport, type SentRequest, settled } from '@/services/transport/fakeTransport';
import { setFailureNotifier } from './failures';
import { fetchWrapper } from './fetchWrapper';

let requests: SentRequest[];
const toasts: string[] = [];
// A toast with a duration is recorded together with its seconds, so that an expected text also
// checks how long it stays.
setFailureNotifier((text, seconds) => void toasts.push(seconds ? `${text}, ${seconds} s` : text));
const expired: unknown[] = [];
// The owner is 'capital' for the user's own login and an object with the `partyCode` for a trade
// account.
onLoginExpired((owner) => void expired.push(owner));

/**
 * Expiry times are whole seconds since the epoch, taken from the faked clock, so advancing the
 * timers also brings a token closer to its end.
 */
const inMinutes = (minutes: number) => Math.floor(Date.now() / 1000) + minutes * 60;
const tokens = (name: string, expiredAt = inMinutes(120)) => ({
  token: `${name} token`,
  refreshToken: `${name} refresh token`,
  expiredAt,
});
const as = (account: string) => ({ access: 'trade', account }) as const;
/**
 * Reduces each request to the last part of its path and its token, which is enough to tell
 * refreshes, calls and retries apart.
 */
const sent = () => requests.map(({ path, headers }) => [path.replace(/.*\//, ''), headers.Authorization]);
/**
 * Compared with `toEqual`, this also proves that marks such as `mayBeDone` or `noToastShown` are
 * missing; `toMatchObject` would let them pass.
 */
const failed = { error: true, success: false, data: null };
const lost = { ...failed, lostLogin: true };

beforeEach(async () => {
  jest.useFakeTimers();
  for (const method of ['warn', 'error'] as const) jest.spyOn(console, method).mockImplementation();
  await clearStorage();
  await writeJson('customApiUrl', { baseUrl: 'https://broker.test', docUrl: '' });
  await startCapitalLogin(tokens('user'));
  await startTradeLogin('A', tokens('A'));
  await startTradeLogin('B', tokens('B'));
  loginFlags.reset();
  // The tests run as if on an ordinary page, since a missing response is treated differently on
  // login pages.
  loginFlags.set('nowInLoginPage', false);
  requests = fakeTransport();
  // The listeners registered above go on pushing into these same arrays, so they are emptied and
  // not replaced.
  toasts.length = 0;
  expired.length = 0;
});

/** Sends and answers one request. */
async function answered(status: number, body?: unknown, endpoint = '/list', options = {}) {
  const result = fetchWrapper(endpoint, options);
  await settled();
  // Answers the newest request, which is the token refresh and not the call itself when the token
  // is about to expire.
  await requests.at(-1)?.answer(status, body);
  return result;
}

describe('a request', () => {
  it('leaves null and undefined out of its query', async () => {
    // An array repeats its key and loses its null entry, while the 0 stays: a check for falsy
    // values would drop the page number.
    fetchWrapper('/list', { method: 'GET', params: { k: [1, null, '中 &'], empty: undefined, page: 0 } });
    fetchWrapper('/list', { method: 'GET', params: { empty: null } });
    // With POST the `params` don't reach the URL.
    fetchWrapper('/list', { method: 'POST', params: { page: 0 }, body: { a: 1 } });
    await settled();
    expect(requests.map(({ url }) => url)).toEqual([
      'https://broker.test/list?k=1&k=%E4%B8%AD%20%26&page=0',
      'https://broker.test/list',
      'https://broker.test/list',
    ]);
    expect(requests[2]?.body).toBe('{"a":1}');
  });

  it('carries the client information as ASCII and the second factor of the account concerned', async () => {
    await storage.setItem('otherInfo', '{"modelName":"小米"}');
    await setCurrentTradeAccount({ partyCode: 'A' });
    await setTrsTfaToken('factor of A', 'A');
    await setTrsTfaToken('factor of B', 'B');
    // Even a call without a login token carries the second factor, here that of the selected
    // account A.
    fetchWrapper('/public', { access: 'public' });
    fetchWrapper('/of B', as('B'));
    // Authorises with the user's token but takes the factor from the account named, not from the
    // selected one.
    fetchWrapper('/order for B', { access: 'capitalWithFactor', account: 'B' });
    // No factor is stored for C. The header is then left out; falling back to A's would present
    // the factor of the wrong account.
    fetchWrapper('/order for C', { access: 'capitalWithFactor', account: 'C' });
    // The JSON content type must be missing here, because a form needs one with its own boundary,
    // which `fetch` adds. A factor given by the caller replaces the stored one.
    fetchWrapper('/form', { method: 'POST', body: new FormData(), secondFactor: 'mine' });
    await settled();
    const otherInfo = '{"modelName":"\\u5c0f\\u7c73"}';
    const json = { 'Content-Type': 'application/json', 'Other-Info': otherInfo };
    expect(requests.map(({ headers }) => headers)).toEqual([
      { ...json, 'tfa-token': 'factor of A' },
      { ...json, 'tfa-token': 'factor of B', Authorization: 'Bearer B token' },
      { ...json, 'tfa-token': 'factor of B', Authorization: 'Bearer user token' },
      { ...json, Authorization: 'Bearer user token' },
      { 'Other-Info': otherInfo, 'tfa-token': 'mine', Authorization: 'Bearer user token' },
    ]);
  });

  it('is not sent when it continues what the previous user began', async () => {
    // The number is read once, before the first step, and both steps carry it. The new login
    // changes the current number, so the second step is turned away without a request or a toast.
    const options = { method: 'POST', session: sessionNumber() };
    expect(await answered(200, 'true', '/first step', options)).toMatchObject({ success: true });
    await startCapitalLogin(tokens('next user'));
    expect(await fetchWrapper('/second step', options)).toEqual(failed);
    expect([requests.length, toasts]).toEqual([1, []]);
  });
});

describe('a response', () => {
  // The columns are status, body, expected result and toasts. `errorMessage` goes before
  // `message`, and `msg` comes last. Without any of them the toast comes from the status: 503 has
  // a text, 418 has none and gets the general one. For 404 and 409 the caller has to tell the
  // user, hence `noToastShown`.
  it.each([
    [200, { a: 1 }, { error: false, success: true, data: { a: 1 } }, []],
    [200, '', { error: false, success: true, data: null }, []],
    [400, { message: '余额不足' }, { ...failed, message: '余额不足' }, ['余额不足']],
    [400, { errorMessage: '余额不足', message: 'x' }, { ...failed, message: '余额不足' }, ['余额不足']],
    [400, { msg: '验证码错误' }, { ...failed, message: '验证码错误' }, ['验证码错误']],
    [500, { msg: '系统异常' }, { ...failed, message: '系统异常', mayBeDone: true }, ['系统异常']],
    [503, '<html>', { ...failed, message: '' }, ['服务维护中，请稍后再试']],
    [418, '', { ...failed, message: '' }, ['未知错误']],
    [404, { message: 'x' }, { ...failed, message: 'x', noToastShown: true }, []],
    [409, { message: '请确认' }, { ...failed, message: '请确认', noToastShown: true }, []],
  ])('%s %j', async (status, body, result, shown) => {
    expect(await answered(status, body)).toMatchObject(result);
    expect(toasts).toEqual(shown);
  });

  // An unreadable text such as "ok" still counts as success, but isn't marked as empty. An HTML
  // page does not come from the API, for example when a Wi-Fi login page steps in, so whether the
  // withdrawal took place stays open.
  it.each([
    ['', { success: true, data: null, isEmpty: true }],
    ['null', { success: true, data: null, isEmpty: true }],
    ['SUCCESS', { success: true, data: null, isEmpty: true }],
    ['ok', { success: true, data: null, isEmpty: undefined }],
    ['\n<!DOCTYPE html><title>Wi-Fi</title>', { success: false, mayBeDone: true, noToastShown: true }],
  ])('with status 200 and the text %j to a request that changes something', async (body, result) => {
    expect(await answered(200, body, '/withdrawal', { method: 'POST' })).toMatchObject(result);
  });

  it('that never comes shows a toast on login pages only, and none after an abort', async () => {
    const abort = new AbortController();
    // Runs four cases: without and with a signal, each off and on a login page. The last two share
    // one controller, so the fourth call starts with a signal that is already aborted.
    for (const signal of [undefined, abort.signal]) {
      for (const nowInLoginPage of [false, true]) {
        loginFlags.set('nowInLoginPage', nowInLoginPage);
        const result = fetchWrapper('/list', { signal });
        await settled();
        if (signal) abort.abort();
        else await requests.at(-1)?.fail();
        // After an abort the caller isn't asked to show anything either, so the mark must be
        // missing as well as the toast.
        const noToastShown = !signal && !nowInLoginPage;
        expect(await result).toEqual({ ...failed, ...(noToastShown && { noToastShown }) });
      }
    }
    expect(toasts).toEqual(['当前网络异常，请检查网络连接, 2 s']);
  });

  it('that never comes leaves open whether something was done, also without a login', async () => {
    const registration = fetchWrapper('/register', { method: 'POST', access: 'public' });
    await settled();
    await requests[0]?.fail();
    expect(await registration).toMatchObject({ success: false, mayBeDone: true });
  });

  it.each([
    ['the next customer, and is dropped silently', 'other@broker.test', { ...failed }, []],
    [
      'the same customer, and is handled as usual',
      'user@broker.test',
      { ...failed, message: '余额不足', status: 400 },
      ['余额不足'],
    ],
  ])('may arrive under another login: that of %s', async (_, loginName, result, shown) => {
    // The tokens of the set-up have no `loginName`, and it is this name that tells whether the
    // later login belongs to the same customer.
    await startCapitalLogin({ ...tokens('user'), loginName: 'user@broker.test' });
    const late = fetchWrapper('/payment', { method: 'POST' });
    await settled();
    await clearStorage();
    await startCapitalLogin({ ...tokens('next'), loginName });
    await requests[0]?.answer(400, { message: '余额不足' });
    // For the next customer the match is exact: neither the message nor the status of the other
    // one's payment may leak into the result.
    expect(await late).toEqual(shown.length > 0 ? expect.objectContaining(result) : result);
    expect(toasts).toEqual(shown);
  });

  it('with an error shows no toast during a forced logout, nor for the system configuration', async () => {
    await answered(500, '', '/api/qel-trs-manager/system-config/list');
    // Nothing answers a refresh here, so this line would hang if the 401 triggered one.
    await answered(401, '', '/api/qel-trs-manager/system-config/list');
    loginFlags.set('multipleLogin', true);
    // During a forced logout a 401 means that the login is gone, while other errors keep their
    // message and leave the toast to the caller.
    expect(await answered(401)).toMatchObject(lost);
    expect(await answered(400, { message: '余额不足' })).toMatchObject({ ...failed, noToastShown: true });
    expect(toasts).toEqual([]);
    expect(sent().some(([path]) => path === 'refreshToken')).toBe(false);
  });
});

describe('with a token that expires soon', () => {
  beforeEach(async () => {
    // Nine minutes are near enough to the end for a refresh before the next call, yet the token
    // itself still works.
    await startCapitalLogin(tokens('user', inMinutes(9)));
    await startTradeLogin('A', tokens('A', inMinutes(9)));
  });

  it('refreshes it once for all requests, which then use the new one', async () => {
    for (let i = 0; i < 5; i += 1) fetchWrapper(`/${i}`, {});
    await settled();
    // All five calls wait for this one request, which is authorised with the refresh token instead
    // of the access token.
    expect(sent()).toEqual([['refreshToken', 'Bearer user refresh token']]);
    await requests[0]?.answer(200, tokens('new'));
    expect(sent().slice(1)).toEqual([0, 1, 2, 3, 4].map((i) => [`${i}`, 'Bearer new token']));
  });

  // A 200 without tokens ends the login just as a 401 does.
  it.each([
    [401, ''],
    [200, {}],
  ])('ends the login with one toast when the refresh is answered with %s %j', async (status, body) => {
    expect(await answered(status, body)).toEqual(lost);
    await settled();
    expect([toasts, expired, await getCapitalToken()]).toEqual([['登录已过期，请重新登录'], ['capital'], '']);
    // The call itself was not sent, as there was no token left to send it with.
    expect(requests).toHaveLength(1);
  });

  it("uses the token until it expires while the refresh fails, and doesn't retry it for every request", async () => {
    fetchWrapper('/1', {});
    await settled();
    await requests[0]?.answer(503);
    // The failed refresh is not repeated for this call; it goes out at once with the token at
    // hand.
    fetchWrapper('/2', {});
    await settled();
    const present = 'Bearer user token';
    expect(sent()).toEqual([
      ['refreshToken', 'Bearer user refresh token'],
      ['1', present],
      ['2', present],
    ]);
    // Now the old token can't bridge the gap, so the third call needs a second refresh. The HTML
    // page counts as a failed refresh, not as a refusal: the login stays.
    await jest.advanceTimersByTimeAsync(9 * 60_000);
    const late = fetchWrapper('/3', { method: 'POST' }); // the token has expired
    await settled();
    await requests.at(-1)?.answer(200, '<html>');
    // Though this is a POST, `mayBeDone` is missing, because the request did not leave the phone.
    // The four requests are two refreshes and the first two calls.
    expect(await late).toEqual({ ...failed, noToastShown: true });
    expect([toasts, expired, requests.length]).toEqual([[], [], 4]); // polls fail in the same way: no toast for each
  });

  it('shows no toast when the server has forced a logout', async () => {
    // The 499 answers the refresh. Its text is kept in the login flags, and neither a toast nor an
    // expiry event announces it.
    expect(await answered(499, { msg: '您的账号已在其他设备登录' })).toEqual(lost);
    expect([toasts, expired, loginFlags.get('multipleLoginMsg')]).toEqual([[], [], '您的账号已在其他设备登录']);
  });

  it('sends a request for its own trade account even if another is selected during the refresh', async () => {
    await setCurrentTradeAccount({ partyCode: 'A' });
    fetchWrapper('/order', as('A'));
    await settled();
    // The answer to A's refresh arrives while B is selected and freshly logged in. Storing it
    // under the selected account would overwrite B's token and send A's order with the wrong one.
    await setCurrentTradeAccount({ partyCode: 'B' });
    await startTradeLogin('B', tokens('B'));
    await requests[0]?.answer(200, tokens('new A'));
    expect(sent()).toEqual([
      ['refreshToken', 'Bearer A refresh token'],
      ['order', 'Bearer new A token'],
    ]);
    expect([await getTrsToken('A'), await getTrsToken('B')]).toEqual(['new A token', 'B token']);
  });

  // Tokens that arrive after the logout must not be stored, or the user would be logged in again.
  // Without an answer the refresh gives up after 10 seconds.
  it.each([
    ['is answered', () => requests[0]?.answer(200, tokens('late'))],
    ['gets no answer', () => jest.advanceTimersByTimeAsync(10_000)],
  ])('sends nothing more once the user has logged out, also when the refresh %s', async (_, end) => {
    const result = fetchWrapper('/list', {});
    await settled();
    await clearStorage();
    await end();
    expect([await result, toasts, expired, await getCapitalToken()]).toEqual([lost, [], [], '']);
    expect(requests).toHaveLength(1);
  });
});

it.each([
  ['for a user who is just logging out', clearStorage, lost],
  ['after the caller has aborted', async () => abort.abort(), failed],
])('shows no toast %s', async (_, turnAway, outcome) => {
  await startCapitalLogin(tokens('user', inMinutes(9)));
  const result = fetchWrapper('/list', { signal: abort.signal });
  await settled();
  // Not awaited yet, so that the second call starts while the logout is still under way.
  const gone = turnAway();
  const late = fetchWrapper('/late', { signal: abort.signal });
  // Normally a call goes on with its present token after a 503, as that is still valid. Here
  // neither call may.
  await requests[0]?.answer(503);
  await gone;
  expect([await result, await late]).toEqual([outcome, outcome]);
  expect([toasts, expired]).toEqual([[], []]);
});
/**
 * Declared after the table that uses it, which works because the functions there read it when the
 * tests run. The logout case must stay first: the second case aborts this shared controller for
 * good.
 */
const abort = new AbortController();

describe('a 401', () => {
  it('refreshes the token of the account named, and retries the request', async () => {
    const result = fetchWrapper('/order', as('A'));
    await settled();
    // The token has two hours left by its expiry time, but the server's 401 counts for more.
    await requests[0]?.answer(401);
    await requests[1]?.answer(200, tokens('newer A'));
    await requests[2]?.answer(200, 'true');
    expect(sent()).toEqual([
      ['order', 'Bearer A token'],
      ['refreshToken', 'Bearer A refresh token'],
      ['order', 'Bearer newer A token'],
    ]);
    expect(await result).toMatchObject({ success: true, data: true });
  });

  it('needs no second refresh when another request has already refreshed the token', async () => {
    const results = [fetchWrapper('/1', {}), fetchWrapper('/2', {})];
    await settled();
    await requests[0]?.answer(401);
    await requests[2]?.answer(200, tokens('new'));
    // The second call was sent with the token that has just been replaced. It is therefore
    // repeated at once with the new one, and the refresh at index 2 remains the only one.
    await requests[1]?.answer(401);
    expect(sent().slice(2)).toEqual([
      ['refreshToken', 'Bearer user refresh token'],
      ['1', 'Bearer new token'],
      ['2', 'Bearer new token'],
    ]);
    for (const request of requests.slice(3)) await request.answer(400, { message: '余额不足' });
    expect((await Promise.all(results)).map(({ message }) => message)).toEqual(['余额不足', '余额不足']);
    expect(toasts).toEqual(['余额不足', '余额不足']); // the user has pressed a button and must hear why it did nothing
  });

  it('that a new token does not cure is an ordinary refusal, and triggers no other refresh for half a minute', async () => {
    const refreshes = () => sent().filter(([path]) => path === 'refreshToken').length;
    const slow = fetchWrapper('/slow', {});
    const uncured = fetchWrapper('/1', {});
    await settled();
    await requests[1]?.answer(401);
    await requests[2]?.answer(200, tokens('new'));
    // The retry already carries the new token, so another refresh would not help. The server's
    // message is passed on and the login stays.
    await requests[3]?.answer(401, { message: '服务异常' });
    await jest.advanceTimersByTimeAsync(29_000);
    // Building this array already sends the second request, 29 seconds after the refresh; its 401
    // must not cause another one.
    for (const result of [uncured, answered(401, { message: '服务异常' })]) {
      expect(await result).toEqual(expect.objectContaining({ ...failed, status: 401, message: '服务异常' }));
      expect(await result).not.toHaveProperty('lostLogin');
    }
    await requests[0]?.answer(401); // sent with the token before
    expect(sent().at(-1)).toEqual(['slow', 'Bearer new token']);
    await requests.at(-1)?.answer(200, 'true');
    expect([await slow, refreshes(), expired]).toMatchObject([{ success: true }, 1, []]);

    // Completes the 30 seconds, after which a 401 may trigger a refresh again. That one stays
    // unanswered, so the call is not awaited.
    await jest.advanceTimersByTimeAsync(1000);
    void answered(401);
    await settled();
    expect([refreshes(), toasts]).toEqual([2, ['服务异常', '服务异常']]);
  });

  it('ends a login whose refresh was refused while its token still worked, once the token is refused as well', async () => {
    await startCapitalLogin(tokens('user', inMinutes(9)));
    const result = fetchWrapper('/list', {});
    await settled();
    await requests[0]?.answer(400, { msg: 'refreshToken已失效' });
    // The refused refresh alone doesn't end the login: the call still goes out with the present
    // token.
    expect([sent()[1], expired]).toEqual([['list', 'Bearer user token'], []]);
    await requests[1]?.answer(401);
    await requests[2]?.answer(400, { msg: 'refreshToken已失效' });
    // The fourth request can be answered only after this wait of 2 seconds. The login ends once
    // that is refused too.
    await jest.advanceTimersByTimeAsync(2000);
    await requests[3]?.answer(400, { msg: 'refreshToken已失效' });
    expect(await result).toMatchObject(lost);
    await settled();
    expect([toasts, expired, requests.length]).toEqual([[], ['capital'], 4]); // whoever opens the login page says why
  });

  // When the refresh fails, the order was turned away by the 401 and not sent again, so nothing
  // can have been done. When the retry gets no response, it may have been carried out, hence
  // `mayBeDone`.
  it.each([
    ['the refresh fails', [503], { noToastShown: true }],
    ['the retry gets no response', [200, 'lost'], { noToastShown: true, mayBeDone: true }],
  ])('leaves the toast to the caller when %s', async (_, [refreshStatus, second], marks) => {
    const result = fetchWrapper('/order', { method: 'POST' });
    await settled();
    await requests[0]?.answer(401);
    await requests[1]?.answer(Number(refreshStatus), refreshStatus === 200 ? tokens('new') : '');
    if (second) await requests[2]?.fail();
    expect([await result, toasts]).toEqual([{ ...failed, ...marks }, []]);
  });

  it.each([
    ['a public call', { access: 'public' } as const],
    ['a login that is over', { endedLoginToken: 'old token' }],
  ])('for %s triggers no refresh', async (_, options) => {
    // Both are treated like any other refusal: the server's message becomes the toast, and no
    // login ends.
    expect(await answered(401, { message: '验证码错误' }, '/login', options)).toMatchObject(failed);
    expect([toasts, expired, requests.length]).toEqual([['验证码错误'], [], 1]);
  });

  it("when a trade account's token is refreshed ends the login of that account only", async () => {
    await setCurrentTradeAccount({ partyCode: 'A' });
    const result = fetchWrapper('/order', as('A'));
    await settled();
    await requests[0]?.answer(401);
    await requests[1]?.answer(401);
    expect(await result).toMatchObject(lost);
    await settled();
    // The event names account A, and just its token is cleared; B and the user stay logged in.
    expect([expired, await getTrsToken('A'), await getTrsToken('B')]).toEqual([[{ partyCode: 'A' }], '', 'B token']);
    expect(await getCapitalToken()).toBe('user token');
  });
});

describe('after a switch to another server', () => {
  const seconds = (count: number) => jest.advanceTimersByTimeAsync(count * 1000);
  const move = () => replaceServer({ baseUrl: 'https://other.test', docUrl: '', source: 'speedTest' });

  it('requests to the old one are aborted after 5 seconds, with an unknown outcome', async () => {
    const answeredInTime = fetchWrapper('/order', { method: 'POST' });
    // Hides the `lost` of the whole file; here it is the call that gets no answer before the
    // limit.
    const lost = fetchWrapper('/order', { method: 'POST' });
    // A call without `timeoutMs` is still open after a minute, so what ends it later is the
    // switch.
    await seconds(60);
    await move();
    const atNewServer = fetchWrapper('/order', { method: 'POST' });
    // At 4.9 seconds an answer from the old server still counts; 0.1 seconds later the other call
    // is given up.
    await seconds(4.9);
    await requests[0]?.answer(200, 'true');
    expect(await answeredInTime).toMatchObject({ success: true, data: true });
    await seconds(0.1);
    expect(await lost).toEqual({ ...failed, noToastShown: true, mayBeDone: true });
    // The limit applies to calls begun before the switch: this one is answered after more than 60
    // seconds and succeeds.
    await seconds(60);
    expect(requests[2]?.url).toBe('https://other.test/order');
    await requests[2]?.answer(200, 'true');
    expect(await atNewServer).toMatchObject({ success: true });
  });

  it('a 401 from the old one is retried at the new one', async () => {
    fetchWrapper('/list', {});
    await settled();
    await requests[0]?.answer(401);
    await move();
    // The refresh had gone to the old server before the switch. Its tokens are still used, and the
    // retry alone goes to the new address.
    await requests[1]?.answer(200, tokens('new'));
    expect(requests.map(({ url }) => new URL(url).host)).toEqual(['broker.test', 'broker.test', 'other.test']);
  });

  it('a 2xx response counts as success even when its body never ends', async () => {
    // The status arrives but the text doesn't. Reporting a failure here could make the user place
    // the same order twice, so the call succeeds with no data.
    globalThis.fetch = async () => ({ ok: true, status: 200, text: () => new Promise(() => {}) }) as Response;
    const result = fetchWrapper('/order', { method: 'POST' });
    await settled();
    await move();
    await seconds(5);
    expect(await result).toMatchObject({ success: true, data: null });
  });
});

it('times out a request without a response', async () => {
  const result = fetchWrapper('/profile', { timeoutMs: 30_000 });
  await jest.advanceTimersByTimeAsync(30_000);
  // The exact match shows that a read, unlike a POST, gets no `mayBeDone` when it times out.
  expect(await result).toEqual({ ...failed, noToastShown: true });
});

it('takes a response that has arrived while the phone was asleep', async () => {
  const result = fetchWrapper('/order', { method: 'POST', timeoutMs: 30_000 });
  await settled();
  // This fires the 30-second timeout before the response is handed over. The timer alone must
  // therefore not settle the call, or an order that went through would be reported as unanswered.
  await jest.runOnlyPendingTimersAsync(); // on waking up, all timers that are due fire first
  await requests[0]?.answer(200, 'true');
  expect(await result).toMatchObject({ success: true, data: true });
});
