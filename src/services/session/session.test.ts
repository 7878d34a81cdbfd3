/*
 * Runs the session's public functions against a fake server, mocked stores and a simulated clock,
 * starting from three logins: the capital user and the trade accounts A and B. A typical test
 * starts a call without awaiting it, lets pending work run with `settled`, answers the captured
 * request by its index, and then checks the outcome, the tokens and the number of requests.
 * Awaiting the call before its answer would hang, since the fake time doesn't move by itself.
 * Restarts of the app and further tabs are fresh copies of the session that share the stores with
 * the first one but not its memory.
 */
import * as SecureStore from 'expo-secure-store';
import { storage } from '@/platform/storage';
import { replaceServer } from '@/services/transport/chosenServer';
import { fakeTransport, type SentRequest, settled } from '@/services/transport/fakeTransport';
import {
  clearStorage,
  getCapitalToken,
  getTrsPartyCode,
  getTrsTfaToken,
  getTrsToken,
  hasCapitalLogin,
  loginFlags,
  logoutTrs,
  onLoginExpired,
  raiseForcedLogout,
  refresh,
  removeStoredSecret,
  renewTradeLogins,
  secretKeys,
  setCurrentTradeAccount,
  setTrsTfaToken,
  startCapitalLogin,
  startTradeLogin,
  tradeAccountHasLogin,
} from '.';
import type { LoginOwner } from './types';

/** What the tabs of a browser call when another one has written a value, by key. */
const mockListeners = new Map<string, (text: string | null, previous: string | null) => void>();
// Jest hoists this call above the imports and lets its factory use outer variables only if their
// names begin with "mock". The map is read only when a listener is registered, by which time it
// exists. One listener is kept per key, so a later registration replaces an earlier one.
jest.mock('@/platform/tabs', () => ({
  ...jest.requireActual('@/platform/tabs'),
  onOtherTabWrite: (key: string, listener: () => void) => mockListeners.set(key, listener),
}));

/**
 * Captured requests in the order they were sent. Those of copies made by `nextStart` arrive here
 * too, so an index counts across tabs.
 */
let requests: SentRequest[];
/**
 * The frozen time at which the fixture's tokens were issued. Tests that move the clock repeatedly
 * return to it.
 */
let start: number;
/**
 * Unix time in seconds, counted from the fake clock at the moment of the call. Hence the factor
 * 1000 when it is passed to `setSystemTime`, and after a jump the same number of minutes means a
 * later time.
 */
const inMinutes = (minutes: number) => Math.floor(Date.now() / 1000) + minutes * 60;
/**
 * Names both tokens after their owner, so that a header or result shows whose they are:
 * `tokens('A')` gives "A token" and "A refresh token". They last 120 minutes unless a test says
 * otherwise.
 */
const tokens = (name: string, expiredAt = inMinutes(120)) => ({
  token: `${name} token`,
  refreshToken: `${name} refresh token`,
  expiredAt,
});

// The imported session keeps its memory from test to test, so flags and logins have to be cleared
// here. The timers are faked before any tokens are made, since expiry times are computed from that
// clock.
beforeEach(async () => {
  jest.useFakeTimers();
  start = Date.now();
  for (const method of ['log', 'error'] as const) jest.spyOn(console, method).mockImplementation();
  requests = fakeTransport();
  loginFlags.reset();
  await clearStorage();
  await startCapitalLogin(tokens('user'));
  await startTradeLogin('A', tokens('A'));
  await startTradeLogin('B', tokens('B'));
});
// Gives the stores their real mock functions back. A spy that still refuses to delete would make
// `clearStorage` fail before the next test.
afterEach(() => jest.restoreAllMocks());

describe('refresh', () => {
  it('shares one request between concurrent callers', async () => {
    // None is awaited yet, so the second and third call find the `refreshing` promise of the first
    // and wait for it.
    const outcomes = Promise.all([refresh('capital'), refresh('capital'), refresh('capital')]);
    await settled();
    expect(requests.map(({ headers }) => headers.Authorization)).toEqual(['Bearer user refresh token']);
    await requests[0]?.answer(200, tokens('new'));
    expect(await outcomes).toEqual(Array(3).fill({ success: true, token: 'new token' }));
  });

  // Request 0 belongs to A and request 1 to B, but B is answered first. Selecting another account
  // in between must not matter, since a refresh is bound to the login it began with.
  it('keeps the trade accounts apart, whatever the order of the answers', async () => {
    const outcomes = Promise.all([refresh({ partyCode: 'A' }), refresh({ partyCode: 'B' })]);
    await settled();
    await setCurrentTradeAccount({ partyCode: 'B' });
    await requests[1]?.answer(200, tokens('newer B'));
    await requests[0]?.answer(200, tokens('newer A'));
    await outcomes;
    expect([await getTrsToken('A'), await getTrsToken('B')]).toEqual(['newer A token', 'newer B token']);
  });

  // The access token is still valid here and wasn't rejected, so one answer settles the outcome. A
  // 200 without `expiredAt` is invalid data. Even a 401 or a forced logout leaves the token in
  // place, because `refresh` reports the end of a login without carrying it out.
  it.each([
    [503, { message: '维护中' }, 'networkError'],
    [200, '<html>', 'networkError'],
    [401, {}, 'expired'],
    [200, { token: 'x', refreshToken: 'y' }, 'invalidData'],
    [499, { msg: '已在其他设备登录' }, 'multipleLogin'],
    [498, '', 'modifyAccount'],
  ])('answered with %s %j leaves the tokens alone: %s', async (status, body, reason) => {
    const outcome = refresh('capital');
    await settled();
    await requests[0]?.answer(status, body);
    expect(await outcome).toEqual({ success: false, reason, status });
    expect(await getCapitalToken()).toBe('user token');
  });

  // The last two columns differ where the body decides: a 403 in plain text counts as a refusal
  // for a trade account but as a network error for the user. HTML counts as a network error for
  // both.
  it.each([
    [400, { msg: 'refreshToken已失效' }, 'expired', 'expired'],
    [403, '', 'expired', 'expired'],
    [422, 'null', 'expired', 'expired'],
    [204, '', 'expired', 'expired'],
    [200, 'null', 'expired', 'expired'],
    [403, 'RBAC: access denied', 'networkError', 'expired'],
    [403, '<html>', 'networkError', 'networkError'],
    [404, {}, 'networkError', 'networkError'],
    [409, {}, 'networkError', 'networkError'],
    [429, {}, 'networkError', 'networkError'],
  ])(
    'answered twice with %s %j means for a token that has expired or got a 401: %s, for that of a trade account: %s',
    async (status, body, ofUser, ofAccount) => {
      // Answers the latest request, waits out the two-second pause and answers the latest again.
      // If the first answer was no refusal, nothing was repeated, and the second answer goes to a
      // request that is already settled.
      const answerTwice = async () => {
        await settled();
        await requests.at(-1)?.answer(status, body);
        await jest.advanceTimersByTimeAsync(2000);
        await requests.at(-1)?.answer(status, body);
      };
      for (const [owner, token, reason] of [
        ['capital', 'user token', ofUser],
        [{ partyCode: 'A' }, 'A token', ofAccount],
      ] as const) {
        // The previous round left the clock past the expiry, where even the caller without a
        // rejected token would get a final refusal.
        jest.setSystemTime(start);
        requests.length = 0;
        // Both share one request but judge its refusal differently. The first caller's token still
        // works, so it gets a network error at once; the second names the current token as
        // rejected, so it waits for the repetition.
        const outcomes = Promise.all([refresh(owner), refresh(owner, token)]);
        await answerTwice();
        expect(await outcomes).toMatchObject([{ reason: 'networkError' }, { reason }]);

        // Whether the token has expired is checked after the answer, not when the request is sent.
        // At 121 minutes the 120-minute token is over, so a refusal is now repeated without any
        // rejected token being passed.
        const slow = refresh(owner);
        await settled();
        jest.setSystemTime(start + 121 * 60_000); // the token expires meanwhile
        await answerTwice();
        expect(await slow).toEqual({ success: false, reason, status });
        // A refusal costs two requests in each half of the round, four together. Other failures
        // aren't repeated, so one request per half remains.
        expect(requests).toHaveLength(reason === 'expired' ? 4 : 2);
      }
    },
  );

  // Stops 100 ms before the end of the two-second pause, with one request refused and the second
  // not yet sent.
  describe('refused once after the token has expired', () => {
    let outcome: ReturnType<typeof refresh>;
    beforeEach(async () => {
      jest.setSystemTime(start + 121 * 60_000);
      outcome = refresh('capital');
      await settled();
      await requests[0]?.answer(403, { message: 'Forbidden' });
      await jest.advanceTimersByTimeAsync(1900);
    });

    // The pause is part of the shared promise, so a caller who arrives during it joins in. If the
    // pause were outside, this call would send a request of its own at 1.9 seconds.
    it('is repeated after two seconds, also for those who ask meanwhile', async () => {
      const meanwhile = refresh('capital');
      await settled();
      expect(requests).toHaveLength(1);
      await jest.advanceTimersByTimeAsync(100);
      await requests[1]?.answer(200, tokens('new'));
      expect(await Promise.all([outcome, meanwhile])).toEqual(Array(2).fill({ success: true, token: 'new token' }));
    });

    // The repetition holds on to the old login object. When its pause is over that login has
    // ended, so no request goes out, and the outcome has no status because no second answer
    // exists.
    it.each([
      ['a logout', () => clearStorage()],
      ['another login', () => startCapitalLogin(tokens('next user'))],
    ])("isn't repeated after %s", async (_, end) => {
      await end();
      await jest.advanceTimersByTimeAsync(100);
      expect([await outcome, requests.length]).toEqual([{ success: false, reason: 'loginEnded' }, 1]);
    });
  });

  // The ten seconds limit the wait of a caller, not the request. The first caller gives up at 10
  // s, while `next` joins the same request, has ten seconds of its own, and receives the answer at
  // 15 s.
  it('holds callers up for ten seconds, but still takes the new tokens of a slower answer', async () => {
    const outcome = refresh('capital');
    await jest.advanceTimersByTimeAsync(10_000);
    expect(await outcome).toEqual({ success: false, reason: 'networkError' });
    const next = refresh('capital');
    await jest.advanceTimersByTimeAsync(5000);
    await requests[0]?.answer(200, tokens('new'));
    expect([await next, requests.length]).toEqual([{ success: true, token: 'new token' }, 1]);
  });

  // After 30 seconds the request itself is given up and the shared promise cleared. Otherwise a
  // server that never answers would block further refreshes of this login.
  it('sends a new request after half a minute without an answer', async () => {
    void refresh('capital');
    await jest.advanceTimersByTimeAsync(30_000);
    void refresh('capital');
    await settled();
    expect(requests).toHaveLength(2);
  });

  it('sets the message of a forced logout before its flag', async () => {
    const messages: string[] = [];
    // The listener reads the message at the moment the flag changes. Were the flag raised first,
    // it would collect an empty text.
    const remove = loginFlags.subscribe('multipleLogin', () => messages.push(loginFlags.get('multipleLoginMsg')));
    refresh('capital');
    await settled();
    await requests[0]?.answer(499, { msg: '已在其他设备登录' });
    remove();
    expect(messages).toEqual(['已在其他设备登录']);
    // The forced logout also covers the trade accounts: the refresh fails before anything is sent,
    // so the count stays at one.
    expect(await refresh({ partyCode: 'A' })).toMatchObject({ reason: 'multipleLogin' });
    expect(requests).toHaveLength(1);
  });
});

// The hosts in `asked` show which server got which request and in what order. A test begins at
// "old", so request 0 goes there.
describe('a refresh during which the app moves to another server', () => {
  const seconds = (count: number) => jest.advanceTimersByTimeAsync(count * 1000);
  const moveTo = (name: string) => replaceServer({ baseUrl: `https://${name}`, docUrl: '', source: 'speedTest' });
  const asked = () => requests.map(({ url }) => new URL(url).host);

  beforeEach(() => moveTo('old'));

  // The caller waits 18 seconds in all: 9 + 5 until the second request and 4 until its answer. It
  // doesn't give up at 10 s, because the server has changed by then and `patiently` starts another
  // ten seconds.
  it('goes on at the new one after 5 seconds, and those who wait for it get its tokens', async () => {
    const outcome = refresh('capital');
    await seconds(9);
    await moveTo('new');
    await seconds(4.9);
    expect(asked()).toEqual(['old']);
    await seconds(0.1);
    expect(asked()).toEqual(['old', 'new']);
    await seconds(4);
    await requests[1]?.answer(200, tokens('new'));
    expect(await outcome).toEqual({ success: true, token: 'new token' });
  });

  // The five seconds are a grace period for an answer that may still come. A failure ends it
  // early, so request 1 exists without any time passing.
  it('goes on there at once when the old one fails', async () => {
    const outcome = refresh('capital');
    await settled();
    await moveTo('new');
    await requests[0]?.fail();
    await requests[1]?.answer(200, tokens('new'));
    expect(await outcome).toEqual({ success: true, token: 'new token' });
  });

  // With two requests open, a refusal by one isn't final while the other may still bring tokens.
  // If neither does, the new server's answer decides: its 401 means expired, whereas its 503
  // leaves a network error even if the old one says 401. A 499 needs no second answer.
  it.each([
    ['new 200, old 200', 'new token'],
    ['new 200, old 401', 'new token'],
    ['new 401, old 200', 'old token'], // the old one had used up the refresh token
    ['new 400, old 200', 'old token'],
    ['new 503, old 200', 'old token'],
    ['old 200, new 401', 'old token'],
    ['old 401, new 200', 'new token'],
    ['new 401, old 503', 'expired'],
    ['old 503, new 401', 'expired'],
    ['new 401, old 401', 'expired'],
    ['new 503, old 401', 'networkError'],
    ['new 499', 'multipleLogin'],
  ])('answered in the order "%s" ends with: %s', async (answers, end) => {
    const outcome = refresh('capital');
    await settled();
    await moveTo('new');
    await seconds(5);
    for (const [server = '', status] of answers.split(', ').map((answer) => answer.split(' '))) {
      // Looks the request up by host, since the old server was asked first whatever the order of
      // the answers. All bodies carry tokens named after the server, so the result shows whose
      // answer was taken.
      await requests[asked().indexOf(server)]?.answer(Number(status), tokens(server));
    }
    const result = await outcome;
    expect(result.success ? result.token : result.reason).toBe(end);
    expect(await getCapitalToken()).toBe(result.success ? end : 'user token');
    expect(requests).toHaveLength(2);
  });

  // The 401 comes from a server that is no longer the chosen one, and the request to the first is
  // still open, so its answer decides.
  it('takes the answer of the first one after a switch there and back', async () => {
    const outcome = refresh('capital');
    await settled();
    await moveTo('new');
    await seconds(5);
    await moveTo('old');
    await requests[1]?.answer(401);
    await requests[0]?.answer(200, tokens('old'));
    expect(await outcome).toEqual({ success: true, token: 'old token' });
  });

  // The first server's tokens settle the refresh although the app had already moved on. Another
  // switch must then find nothing left to continue.
  it('asks no third one once the first has sent new tokens', async () => {
    const outcome = refresh('capital');
    await settled();
    await moveTo('new');
    await seconds(5);
    await requests[0]?.answer(200, tokens('old'));
    await moveTo('third');
    await seconds(5);
    expect([await outcome, asked()]).toEqual([{ success: true, token: 'old token' }, ['old', 'new']]);
  });

  // The caller is released after 20 seconds at the latest: ten until it notices the switch and ten
  // more at the third server. Whatever the wait yields, `share` then replaces it with the reason
  // the login ended.
  it.each([
    ['a logout', () => clearStorage(), 'loginEnded'],
    ['a forced logout', () => raiseForcedLogout('modifyAccount', ''), 'modifyAccount'],
  ])('ends with %s while both are asked, and asks no third one', async (_, end, reason) => {
    const outcome = refresh('capital');
    await settled();
    await moveTo('new');
    await seconds(5);
    await requests[1]?.answer(401);
    await end();
    await moveTo('third');
    await seconds(25);
    expect([await outcome, asked()]).toEqual([{ success: false, reason }, ['old', 'new']]);
  });

  // The outcome has to be settled within these five seconds, since awaiting it below moves no fake
  // time. A refresh whose login is over must therefore finish instead of waiting for the old
  // server.
  it.each([
    ['a logout', () => clearStorage()],
    ['another login', () => startCapitalLogin(tokens('next user'))],
  ])("doesn't go on after %s", async (_, end) => {
    const outcome = refresh('capital');
    await settled();
    await end();
    await moveTo('new');
    await seconds(5);
    expect([await outcome, asked()]).toEqual([{ success: false, reason: 'loginEnded' }, ['old']]);
  });
});

describe('a late answer', () => {
  it.each([
    [200, tokens('late')],
    [401, {}],
    [499, { msg: '已在其他设备登录' }],
  ])('with status %s changes nothing after a logout, nor for the next login', async (status, body) => {
    const outcomes = Promise.all([refresh('capital'), refresh('capital')]);
    await settled();
    await clearStorage();
    expect(await hasCapitalLogin()).toBe(false);
    await startCapitalLogin(tokens('next user'));
    await requests[0]?.answer(status, body);
    // The status is there even for the 200: `share` passes it on only from a failure, so new
    // tokens for an ended login already count as one before they get that far.
    expect((await outcomes)[0]).toEqual({ success: false, reason: 'loginEnded', status });
    expect(await getCapitalToken()).toBe('next user token');
    // A 499 meant for the previous login must not force the next user out.
    expect(loginFlags.get('multipleLogin')).toBe(false);
  });

  it('neither revives a trade account that has logged out nor ends one that has logged in again', async () => {
    // Leaves the 120-minute tokens four minutes, so that the upkeep renews both accounts: request
    // 0 is A's, request 1 is B's.
    jest.setSystemTime(inMinutes(116) * 1000);
    const upkeep = renewTradeLogins();
    await settled();
    expect(requests).toHaveLength(2);
    await setCurrentTradeAccount({ partyCode: 'A' });
    await logoutTrs();
    await startTradeLogin('B', tokens('B again'));
    // A's answer brings valid tokens for a login that is gone, and B's refuses a login that has
    // been replaced. Both belong to the old login objects, so neither may touch the present state.
    await requests[0]?.answer(200, tokens('late A'));
    await requests[1]?.answer(401);
    await upkeep;
    expect([await getTrsToken('A'), await getTrsToken('B')]).toEqual(['', 'B again token']);
  });
});

// A logout that can't delete the stored login must fail as a whole. Token and second factor stay
// usable, so the customer can see that the account is still logged in and repeat the logout.
it("keeps a trade account logged in when its login can't be deleted from the store", async () => {
  await setTrsTfaToken('factor of A', 'A');
  const refusal = jest.spyOn(SecureStore, 'deleteItemAsync').mockRejectedValue(new Error('The store is locked'));
  await expect(inTheEnd(logoutTrs('A'))).rejects.toThrow();
  expect([await getTrsToken('A'), await getTrsTfaToken('A')]).toEqual(['A token', 'factor of A']);
  expect(await nextStart().getTrsToken('A')).toBe('A token'); // otherwise nothing would ever delete it
  refusal.mockRestore();
  await logoutTrs('A');
  expect([await getTrsToken('A'), await nextStart().getTrsToken('A')]).toEqual(['', '']);
});

describe('the periodic refresh of the trade accounts', () => {
  // A with four minutes left is due, B with six isn't. A's attempts follow pauses of one and two
  // seconds, and the overlapping second call adds no request, which makes three in all.
  it('refreshes tokens that expire within five minutes, and retries twice after server errors', async () => {
    await startTradeLogin('A', tokens('A', inMinutes(4)));
    await startTradeLogin('B', tokens('B', inMinutes(6)));
    const upkeep = renewTradeLogins();
    renewTradeLogins(); // called again before the server has answered
    await settled();
    await requests[0]?.answer(503);
    await jest.advanceTimersByTimeAsync(1000);
    await requests[1]?.fail();
    await jest.advanceTimersByTimeAsync(2000);
    await requests[2]?.answer(200, tokens('new A'));
    await upkeep;
    expect(requests).toHaveLength(3);
    expect([await getTrsToken('A'), await getTrsToken('B')]).toEqual(['new A token', 'B token']);
  });

  // B isn't due, so its request can only come from the plain `refresh`. The comparison goes by
  // token because the order of the two requests doesn't matter.
  it('tells the server about the client, unlike a refresh for a request', async () => {
    await storage.setItem('otherInfo', '{"os":"android"}');
    await startTradeLogin('A', tokens('A', inMinutes(4)));
    void renewTradeLogins();
    void refresh({ partyCode: 'B' });
    await settled();
    const sent = requests.map(({ headers }) => [headers.Authorization, headers['Other-Info']]);
    expect(Object.fromEntries(sent)).toEqual({
      'Bearer A refresh token': '{"os":"android"}',
      'Bearer B refresh token': undefined,
    });
  });

  it('starts anew when the customer returns while an earlier run waits for its next attempt', async () => {
    await startTradeLogin('A', tokens('A', inMinutes(4)));
    void renewTradeLogins();
    await settled();
    await requests[0]?.answer(503);
    // Only the clock jumps; the earlier run's one-second timer is still pending. Now B is due as
    // well, so the new run asks for both accounts at once instead of waiting for that timer.
    jest.setSystemTime(inMinutes(300) * 1000); // timers stand still in the background
    void renewTradeLogins();
    await settled();
    expect(requests.map(({ headers }) => headers.Authorization?.split(' ')[1])).toEqual(['A', 'A', 'B']);
    // Lets the attempts of the new run fail through both pauses. Server errors must not log anyone
    // out, although the tokens expired hours ago.
    for (const delay of [1000, 2000]) {
      for (const request of requests) await request.fail();
      await jest.advanceTimersByTimeAsync(delay);
      expect([await tradeAccountHasLogin('A'), await tradeAccountHasLogin('B')]).toEqual([true, true]);
    }
    for (const request of requests) await request.answer(200, tokens('new'));
    expect([await getTrsToken('A'), await getTrsToken('B')]).toEqual(['new token', 'new token']);
  });

  it('asks no second time when a slow server has sent new tokens between two attempts', async () => {
    await startTradeLogin('A', tokens('A', inMinutes(4)));
    const upkeep = renewTradeLogins();
    // The attempt gives up at 10 s and the next would start at 11 s. The answer at 10.5 s stores
    // new tokens in between, so the second attempt has to notice them and send nothing.
    await jest.advanceTimersByTimeAsync(10_500); // the first attempt has failed, the second is about to begin
    await requests[0]?.answer(200, tokens('new A'));
    await jest.advanceTimersByTimeAsync(1000);
    await upkeep;
    expect([await getTrsToken('A'), requests.length]).toEqual(['new A token', 1]);
  });

  // An empty 403 is a clear refusal: the upkeep ends these logins after one answer, though their
  // tokens have four minutes left. The listener isn't told, not even about the selected account B.
  // C isn't due and stays.
  it('ends every login whose refresh token is refused, without a word', async () => {
    const expired: LoginOwner[] = [];
    const remove = onLoginExpired((owner) => void expired.push(owner));
    loginFlags.set('nowInLoginPage', false);
    await startTradeLogin('C', tokens('C'));
    for (const name of ['A', 'B']) await startTradeLogin(name, tokens(name, inMinutes(4)));
    await setCurrentTradeAccount({ partyCode: 'B' });
    const upkeep = renewTradeLogins();
    await settled();
    for (const request of requests) await request.answer(403);
    await upkeep;
    await settled();
    remove();
    expect(await Promise.all(['A', 'B', 'C'].map(tradeAccountHasLogin))).toEqual([false, false, true]);
    expect(expired).toEqual([]);
  });

  // These bodies don't show that the refresh token itself was refused, unlike a 400 whose message
  // says so. Two requests mean one per account, without a repetition.
  it.each([
    [400, {}],
    [422, {}],
    [403, '<html>'],
  ])('ends no login when answered with %s %j, even after its token has expired', async (status, body) => {
    jest.setSystemTime(inMinutes(300) * 1000);
    const upkeep = renewTradeLogins();
    await settled();
    for (const request of requests) await request.answer(status, body);
    await upkeep;
    expect([await tradeAccountHasLogin('A'), await tradeAccountHasLogin('B'), requests.length]).toEqual([
      true,
      true,
      2,
    ]);
  });

  // In the first round the token still works, so one refusal changes nothing. The jump of five
  // minutes then passes its four-minute life, and in the second round two refusals, two seconds
  // apart, end the login.
  it('ends a login that is refused in plain text only once its token has expired', async () => {
    await startTradeLogin('A', tokens('A', inMinutes(4)));
    for (const isLoggedIn of [true, false]) {
      const upkeep = renewTradeLogins();
      for (let attempt = 1; attempt <= (isLoggedIn ? 1 : 2); attempt += 1) {
        await settled();
        await requests.at(-1)?.answer(403, 'access denied');
        await jest.advanceTimersByTimeAsync(2000);
      }
      await upkeep;
      expect(await tradeAccountHasLogin('A')).toBe(isLoggedIn);
      jest.setSystemTime(inMinutes(5) * 1000);
    }
  });

  // The upkeep and the plain refresh share both the refused request and its repetition. Two
  // requests in total show that neither ended the login on its own after the first answer.
  it('keeps an expired login that is refused only once, as do requests at the same time', async () => {
    await startTradeLogin('A', tokens('A', inMinutes(4)));
    jest.setSystemTime(inMinutes(5) * 1000);
    const outcomes = Promise.all([refresh({ partyCode: 'A' }), renewTradeLogins()]);
    await settled();
    await requests[0]?.answer(403, { message: 'Forbidden' });
    await jest.advanceTimersByTimeAsync(2000);
    await requests[1]?.answer(200, tokens('new A'));
    expect([(await outcomes)[0], requests.length]).toEqual([{ success: true, token: 'new A token' }, 2]);
  });
});

describe('a trade account counts as logged in', () => {
  // Without a refresh token the expiry is final. The second jump counts from the first: 119 + 2 =
  // 121 minutes, one past the end.
  it('until its token has ended, when nothing can renew it', async () => {
    await startTradeLogin('A', { ...tokens('A'), refreshToken: undefined });
    jest.setSystemTime(inMinutes(119) * 1000);
    expect(await tradeAccountHasLogin('A')).toBe(true);
    jest.setSystemTime(inMinutes(2) * 1000);
    expect(await tradeAccountHasLogin('A')).toBe(false);
    expect(await getTrsToken('A')).toBe('');
  });

  // A plain `refresh` leaves the login standing even after a 401. It is the upkeep that acts on
  // the refusal and ends it.
  it('until the server refuses to renew it, however long it fails otherwise', async () => {
    jest.setSystemTime(inMinutes(300) * 1000);
    for (const status of [500, 503, 401]) {
      expect(await tradeAccountHasLogin('A')).toBe(true);
      await jest.advanceTimersByTimeAsync(120_000);
      void refresh({ partyCode: 'A' });
      await settled();
      await requests.at(-1)?.answer(status);
    }
    const upkeep = renewTradeLogins();
    await settled();
    for (const request of requests) await request.answer(401);
    await upkeep;
    expect([await tradeAccountHasLogin('A'), await getTrsToken('A')]).toEqual([false, '']);
  });

  // Request 0 is A's first attempt, 1 is B's, and 2 is A's second after a pause of one second.
  // During that pause no request for A is open, yet its expired token must not make it look logged
  // out.
  it('while its login is being renewed, also between two attempts', async () => {
    jest.setSystemTime(inMinutes(300) * 1000); // after a long sleep
    const upkeep = renewTradeLogins();
    await settled();
    expect(await tradeAccountHasLogin('A')).toBe(true);
    await requests[0]?.answer(503);
    expect(await tradeAccountHasLogin('A')).toBe(true);
    await jest.advanceTimersByTimeAsync(1000);
    await requests[2]?.answer(200, tokens('new A'));
    await requests[1]?.answer(401);
    await upkeep;
    expect([await getTrsToken('A'), await tradeAccountHasLogin('B')]).toEqual(['new A token', false]);
  });

  // By the phone's clock the new tokens are born expired: it runs 10,800 seconds ahead and they
  // last 7,200, so they ended an hour ago. Comparing the expiry with the clock alone would renew
  // them on every run.
  it('on a phone whose clock is hours ahead, without refreshing its tokens again and again', async () => {
    const serverTime = inMinutes(0);
    jest.setSystemTime((serverTime + 3 * 3600) * 1000);
    await startTradeLogin('A', tokens('A', serverTime + 7200));
    const refreshing = refresh({ partyCode: 'A' });
    await settled();
    await requests[0]?.answer(200, tokens('new A', serverTime + 7200));
    await refreshing;
    // B's token looks expired to this clock too, and its renewal would spoil the count of
    // requests.
    await logoutOf('B');
    await renewTradeLogins();
    expect([await tradeAccountHasLogin('A'), requests.length]).toEqual([true, 1]);
  });
});

// The new login can't be written, so the store still holds the previous one, whose token looks
// unfamiliar. `takeFromOtherTab` must not mistake it for tokens refreshed by another tab.
it('ignores the stored tokens of an earlier login', async () => {
  jest.spyOn(jest.requireMock('expo-secure-store'), 'setItemAsync').mockRejectedValue(new Error('full'));
  const restarted = nextStart();
  await inTheEnd(restarted.startTradeLogin('A', tokens('A again')));
  void restarted.refresh({ partyCode: 'A' });
  await settled();
  expect(requests.map(({ headers }) => headers.Authorization)).toEqual(['Bearer A again refresh token']);
});

// The new login of A invalidates the factor earned under the old one, while B's is untouched.
// Calls without a code mean the selected account, here A.
it('drops a second factor with the login it was earned under', async () => {
  await setCurrentTradeAccount({ partyCode: 'A' });
  await setTrsTfaToken('factor of A');
  await setTrsTfaToken('factor of B', 'B');
  await startTradeLogin('A', tokens('A again'));
  expect([await getTrsTfaToken(), await getTrsTfaToken('B')]).toEqual([null, 'factor of B']);
});

it('restores all logins at the next start, and none after a logout', async () => {
  await setTrsTfaToken('factor of B', 'B');
  const restarted = nextStart();
  expect(await restarted.getCapitalToken()).toBe('user token');
  expect([await restarted.getTrsToken('A'), await restarted.getTrsTfaToken('B')]).toEqual(['A token', 'factor of B']);
  await restarted.clearStorage();
  expect(await nextStart().hasCapitalLogin()).toBe(false);
  expect(await nextStart().getTrsToken('A')).toBe('');
});

// The copies read the code back from storage, where an object's keys are text, so 7 and "7" have
// to lead to the same login. Logging out with the text form also clears the selection made with
// the number.
it('finds the login of a trade account by its code as number and as text, also after a restart', async () => {
  await startTradeLogin(7, tokens('7'));
  await setTrsTfaToken('factor of 7', 7);
  await setCurrentTradeAccount({ partyCode: 7 });
  for (const { getTrsToken, getTrsTfaToken } of [nextStart(), nextStart()]) {
    const found = [getTrsToken(7), getTrsToken('7'), getTrsTfaToken(7), getTrsTfaToken('7'), getTrsTfaToken()];
    expect(await Promise.all(found)).toEqual(['7 token', '7 token', ...Array(3).fill('factor of 7')]);
  }
  await logoutTrs('7');
  expect([await getTrsToken(7), await getTrsTfaToken(7), await getTrsPartyCode()]).toEqual(['', null, '']);
});

// The list of accounts and the login of each account have keys of their own, which is why one
// login can be removed without touching the others.
it('removes a single login for the debug console', async () => {
  expect(await secretKeys()).toEqual(['capitalTokenInfo', 'trsTokenConfig', 'trsTokenConfig.A', 'trsTokenConfig.B']);
  await removeStoredSecret('trsTokenConfig.A');
  expect([await getTrsToken('A'), await getTrsToken('B'), await getCapitalToken()]).toEqual([
    '',
    'B token',
    'user token',
  ]);
});

describe("while the secure store can't be read", () => {
  // Decides for each read whether it fails. Tests replace it while the app is running, so the spy
  // looks it up anew at every call.
  let isFailing: (key: string) => boolean;
  let app: typeof import('.');
  beforeEach(() => {
    const store = jest.requireMock('expo-secure-store');
    const read = store.getItemAsync;
    isFailing = () => false;
    jest.spyOn(store, 'getItemAsync').mockImplementation(async (key) => {
      if (isFailing(key as string)) throw new Error('Could not decrypt');
      return read(key);
    });
    // Loads a copy whose memory is empty. The imported session already holds its logins and
    // wouldn't need to read them.
    app = nextStart();
  });
  it('starts logged in once it can be', async () => {
    // The first three reads throw and later ones succeed, so the logins have to be found by
    // retrying.
    let failures = 3;
    isFailing = () => failures-- > 0;
    expect(await inTheEnd(app.hasCapitalLogin())).toBe(true);
  });

  it('leaves nothing on the phone after a logout', async () => {
    await app.setTrsTfaToken('factor of A', 'A');
    isFailing = () => true;
    await inTheEnd(app.clearStorage());
    expect(await storedKeys()).toEqual([]);
  });

  // One unreadable value is enough to hold back the stored logins. A new user who logs in
  // meanwhile must survive the next start, and the previous user's account A must not come back
  // with the new login.
  it('keeps a new login', async () => {
    isFailing = (key) => key === 'trsTfaTokenMap';
    expect(await inTheEnd(app.hasCapitalLogin())).toBe(false);
    await inTheEnd(app.startCapitalLogin(tokens('next user')));
    isFailing = () => false;
    const after = nextStart();
    expect([await after.getCapitalToken(), await after.getTrsToken('A')]).toEqual(['next user token', '']);
  });
});

describe("when a value can't be written to the secure store", () => {
  // Makes the first `failures` changes of one key throw and passes everything else on. The count
  // goes down only for that key, because the name is compared first.
  const failing = (change: 'setItemAsync' | 'deleteItemAsync', key: string, failures: number) => {
    const original = jest.requireMock('expo-secure-store')[change];
    let left = failures;
    jest.spyOn(SecureStore, change).mockImplementation((async (name: string, text: string) => {
      if (name === key && left-- > 0) throw new Error('busy');
      return original(name, text);
    }) as never);
  };

  // With three failures the fourth attempt succeeds, within the five seconds that `inTheEnd` lets
  // pass.
  it('keeps refreshed tokens, and leaves nothing after a logout, if it can a moment later', async () => {
    failing('setItemAsync', 'capitalTokenInfo', 3);
    failing('deleteItemAsync', 'trsTokenConfig.A', 3);
    const refreshing = refresh('capital');
    await settled();
    await requests[0]?.answer(200, tokens('new'));
    await inTheEnd(refreshing);
    expect(await nextStart().getCapitalToken()).toBe('new token');
    await inTheEnd(clearStorage());
    expect(await storedKeys()).toEqual([]);
  });

  // The failed write waits to be repeated when the logout comes. Repeating it regardless would put
  // a login back into the emptied store.
  it('restores no login that ends before the next attempt', async () => {
    failing('setItemAsync', 'trsTokenConfig.A', 1);
    void startTradeLogin('A', tokens('A again'));
    await settled();
    await inTheEnd(clearStorage());
    expect(await storedKeys()).toEqual([]);
  });

  // A is already in the stored list, so its new login can be saved although the list can't be
  // written. C would be an entry that no list mentions, so it has to stay in memory.
  it('stores no trade login that the stored list lacks, since nothing would find and delete it', async () => {
    failing('setItemAsync', 'trsTokenConfig', Number.POSITIVE_INFINITY);
    await inTheEnd(Promise.all([startTradeLogin('A', tokens('A again')), startTradeLogin('C', tokens('C'))]));
    expect(await SecureStore.getItemAsync('trsTokenConfig.C')).toBeNull();
    expect(await nextStart().getTrsToken('A')).toBe('A again token');
  });
});

// The logout reports its failure but deletes what it can. The next start finds a trade login
// without a capital login and clears it away instead of restoring it.
it('deletes at the next start what a logout could not delete', async () => {
  const remove = SecureStore.deleteItemAsync;
  const failing = jest.spyOn(SecureStore, 'deleteItemAsync').mockImplementation(async (key) => {
    if (key === 'trsTokenConfig.A') throw new Error('The store is locked');
    return remove(key);
  });
  await expect(inTheEnd(clearStorage())).rejects.toThrow();
  failing.mockRestore();
  expect(await nextStart().hasCapitalLogin()).toBe(false);
  expect(await storedKeys()).toEqual([]);
});

it('keeps a login that began while reading the stored ones was failing', async () => {
  // Gets its real function once the first read begins, so `fail` may be called only after
  // `lookedUp` has started that read.
  let fail = () => {};
  const secureStore = jest.requireMock('expo-secure-store');
  jest.spyOn(secureStore, 'getItemAsync').mockImplementationOnce(
    () =>
      new Promise((_, reject) => {
        fail = () => reject(new Error('busy'));
      }),
  );
  const restarted = nextStart();
  const lookedUp = restarted.getCapitalToken();
  await settled();
  // The login begins while the first read is still open. The repeated read finds the old user's
  // tokens in the store, and these must not replace the new login in memory.
  const started = restarted.startCapitalLogin(tokens('next user'));
  await settled();
  const refreshing = restarted.refresh('capital');
  await settled();
  fail();
  await jest.advanceTimersByTimeAsync(1000); // reads again
  await Promise.all([lookedUp, started]);
  await restarted.getCapitalToken();
  await requests[0]?.answer(200, tokens('renewed'));
  expect(await refreshing).toEqual({ success: true, token: 'renewed token' });
});

describe('two tabs of one browser', () => {
  it('use a refresh token once', async () => {
    // The second tab must load the old token before the refresh. Otherwise it would simply read
    // the new one from the store, and taking over tokens wouldn't be tested.
    const otherTab = nextStart();
    expect(await otherTab.getCapitalToken()).toBe('user token');
    const outcome = refresh('capital');
    await settled();
    await requests[0]?.answer(200, tokens('new', inMinutes(240)));
    await outcome;
    expect(await otherTab.refresh('capital')).toEqual({ success: true, token: 'new token' });
    expect(requests).toHaveLength(1);
  });

  it('keep the login when one was suspended during its refresh and the other has gone ahead', async () => {
    const otherTab = nextStart();
    await otherTab.getCapitalToken();
    const outcome = refresh('capital');
    await settled();
    // Both tabs have sent the same refresh token here, as happens when one is suspended while
    // holding the lock. The 401 for the first is then no refusal of the login: a second look into
    // the store finds the other tab's tokens.
    const ofOtherTab = otherTab.refresh('capital');
    await settled();
    await requests[1]?.answer(200, tokens('new'));
    await ofOtherTab;
    await requests[0]?.answer(401);
    expect(await outcome).toEqual({ success: true, token: 'new token' });
  });

  // A new tab starts with the account selected last, but from then on the choice is its own.
  it('each have a trade account of their own', async () => {
    await setCurrentTradeAccount({ partyCode: 'A' });
    const otherTab = nextStart();
    expect(await otherTab.getTrsPartyCode()).toBe('A');
    await otherTab.setCurrentTradeAccount({ partyCode: 'B' });
    expect([await getTrsPartyCode(), await otherTab.getTrsPartyCode()]).toEqual(['A', 'B']);
  });

  it("keep each other's trade logins and second factors", async () => {
    const otherTab = nextStart();
    // Loads the second tab's logins before C exists. If it later wrote the list from its own
    // memory, C would be lost, and likewise the first tab doesn't know D when it logs A out.
    await otherTab.getCapitalToken();
    await startTradeLogin('C', tokens('C'));
    await setTrsTfaToken('factor of C', 'C');
    await otherTab.startTradeLogin('D', tokens('D'));
    await otherTab.setTrsTfaToken('factor of D', 'D');
    await logoutOf('A');
    const after = nextStart();
    expect(await Promise.all(['A', 'B', 'C', 'D'].map(after.getTrsToken))).toEqual([
      '',
      'B token',
      'C token',
      'D token',
    ]);
    expect([await after.getTrsTfaToken('C'), await after.getTrsTfaToken('D')]).toEqual(['factor of C', 'factor of D']);
  });

  it('leave a trade account as the other tab has left it', async () => {
    const otherTab = nextStart();
    await otherTab.startTradeLogin('A', tokens('A again'));
    // This tab still has A's earlier login, and the store holds the newer one of the other tab.
    // Ending the former must not delete the latter.
    await logoutTrs('A');
    expect(await nextStart().getTrsToken('A')).toBe('A again token');

    await logoutTrs('B');
    // The other tab hasn't heard of the logout and refreshes B successfully. It may use the new
    // tokens itself but must not write them back to the store.
    const refreshing = otherTab.refresh({ partyCode: 'B' });
    await settled();
    await requests[0]?.answer(200, tokens('new B'));
    await refreshing;
    expect(await SecureStore.getItemAsync('trsTokenConfig.B')).toBeNull(); // no logout would find and delete it
    await otherTab.logoutTrs('A');
    expect(await nextStart().getTrsToken('A')).toBe('');
  });

  describe('after a logout from a trade account in one of them', () => {
    let otherTab: typeof import('.');
    let tellOtherTab: () => Promise<void>;
    beforeEach(async () => {
      otherTab = nextStart();
      await otherTab.getCapitalToken();
      otherTab.followOtherTabs();
      // Asks about B whenever the trade logins change, as a screen might, so also while the other
      // tab is still going through the accounts.
      otherTab.onTradeLoginsChanged(() => void otherTab.tradeAccountHasLogin('B'));
      // The list as it was before the logout. The handler takes the account codes from this
      // previous text and ignores the new one, which is why `null` will do below.
      const previous = await SecureStore.getItemAsync('trsTokenConfig');
      tellOtherTab = () => {
        mockListeners.get('trsTokenConfig')?.(null, previous);
        return settled();
      };
    });

    // Both accounts were in the previous list, so both are examined. A is gone from the store and
    // ends; B is still there with renewed tokens and stays, although this tab knows only the
    // expired ones.
    it('end its login, but none that one has renewed while the other was hidden', async () => {
      jest.setSystemTime(inMinutes(300) * 1000);
      void renewTradeLogins();
      await settled();
      for (const request of requests) await request.answer(200, tokens('new'));
      await logoutTrs('A');
      await tellOtherTab();
      expect(await Promise.all(['A', 'B'].map(otherTab.tradeAccountHasLogin))).toEqual([false, true]);
    });

    // The message about the logout arrives after the new login. The store has an entry for A
    // again, so `endTradeLogins` skips it.
    it('keep a new login', async () => {
      await logoutTrs('A');
      await otherTab.startTradeLogin('A', tokens('A again'));
      await tellOtherTab();
      expect([await otherTab.getTrsToken('A'), await nextStart().getTrsToken('A')]).toEqual([
        'A again token',
        'A again token',
      ]);
    });
  });

  // The second tab loaded its logins before C existed, so it can't rely on its own memory to find
  // what must be deleted when the user changes.
  it('leave no trade login of one user to the next', async () => {
    await startCapitalLogin(tokens('user'));
    const otherTab = nextStart();
    await otherTab.getCapitalToken();
    await startTradeLogin('C', tokens('C'));
    await otherTab.startCapitalLogin(tokens('next user'));
    expect(await nextStart().getTrsToken('C')).toBe('');
  });
});

/** Lets the time of all retries pass. */
async function inTheEnd<Result>(work: Promise<Result>): Promise<Result> {
  // Observes the promise before time moves, so that a failure during the retries isn't reported as
  // an unhandled rejection. Returning `work` afterwards still hands the failure to the caller.
  const ended = Promise.allSettled([work]);
  await jest.advanceTimersByTimeAsync(5000);
  await ended;
  return work;
}

/**
 * Asks the store directly, so that leftovers show which the session itself would ignore. It knows
 * only the accounts A and B.
 */
async function storedKeys() {
  const keys = ['capitalTokenInfo', 'trsTokenConfig', 'trsTokenConfig.A', 'trsTokenConfig.B', 'trsTfaTokenMap'];
  const texts = await Promise.all(keys.map((key) => SecureStore.getItemAsync(key)));
  return keys.filter((_, index) => texts[index]);
}

/**
 * Takes the way through the selected account, unlike `logoutTrs` with a code.
 */
async function logoutOf(partyCode: string) {
  await setCurrentTradeAccount({ partyCode });
  await logoutTrs();
}

/** The session as a new run of the app loads it, or another tab of the browser: from the same stores. */
function nextStart(): typeof import('.') {
  const stores = ['expo-secure-store', '@react-native-async-storage/async-storage'];
  // The store mocks have to be fetched before the reset and registered again after it, or the copy
  // would get new, empty stores. `doMock` isn't hoisted, so its factory can return these very
  // objects.
  const shared = stores.map((name) => [name, jest.requireMock(name)] as const);
  jest.resetModules();
  for (const [name, store] of shared) jest.doMock(name, () => store);
  // Loads the session anew with empty memory, while the functions imported at the top keep working
  // on the first copy.
  return require('.');
}
