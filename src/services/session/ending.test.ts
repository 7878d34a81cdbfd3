/*
 * Checks how logins end, from a deliberate logout through a forced one to tokens that have
 * expired, against the real session modules with a fake transport. The handlers are registered
 * once and write to `heard`, so its contents and their order show who was told. The modules keep
 * their state between tests, so each test relies on the fresh login and the emptied `heard` from
 * `beforeEach`.
 */
import AsyncStorage from '@react-native-async-storage/async-storage';
import { fakeTransport } from '@/services/transport/fakeTransport';
import {
  clearStorage,
  endSession,
  getCapitalToken,
  getTrsPartyCode,
  getTrsToken,
  hasCapitalLogin,
  KEPT_AT_SETTINGS_LOGOUT,
  loginFlags,
  onLoginExpired,
  onSessionEnded,
  sessionNumber,
  setCurrentTradeAccount,
  startCapitalLogin,
  startTradeLogin,
} from '.';
import { expireLogin } from './ending';
import { findLogin } from './logins';

const tokens = { token: 'token', refreshToken: 'refresh token', expiredAt: Date.now() / 1000 + 7200 };
const heard: string[] = [];
onSessionEnded(() => void heard.push('ended'));
onLoginExpired(async (owner) => {
  heard.push(owner === 'capital' ? 'expired' : `expired ${owner.partyCode}`);
  await new Promise((resolve) => setTimeout(resolve, 20)); // the way to the login page takes a moment
});

// The new login also drops trade logins and the selected account left by the test before.
// `nowInLoginPage` starts as true and is true again after a `reset`, and `expireLogin` would then
// return early. `heard` is emptied last.
beforeEach(async () => {
  fakeTransport();
  await startCapitalLogin(tokens);
  loginFlags.set('nowInLoginPage', false);
  heard.length = 0;
});

/**
 * Must outlast the 20 ms of the expiry handler, or the next test would start while a redirect is
 * pending.
 */
const redirectDone = () => new Promise((resolve) => setTimeout(resolve, 40));

it('deletes the tokens at once and clears the store once, except for the keys of the first caller', async () => {
  await AsyncStorage.multiSet([
    ['USER_THEME', 'dark'],
    ['app_logs', '[]'],
    ['systemConfig', '{}'],
    ['other', 'x'],
  ]);
  const before = sessionNumber();
  // The second call gets the promise of the first, so its own shorter list has no effect:
  // `app_logs` survives although a forced logout doesn't keep it.
  const ends = [endSession(KEPT_AT_SETTINGS_LOGOUT), clearStorage()];
  expect(sessionNumber()).not.toBe(before);
  expect(await getCapitalToken()).toBe('');
  await Promise.all(ends);
  expect(heard).toEqual(['ended']);
  expect([...(await AsyncStorage.getAllKeys())].sort()).toEqual(['USER_THEME', 'app_logs', 'systemConfig']);
});

it('never deletes a login that begins while the old one is being cleared', async () => {
  const end = clearStorage();
  await startCapitalLogin({ ...tokens, token: 'next token' });
  await end;
  // '{}' is the empty selection that the new login stores. It would be missing if the wipe ran
  // after that login.
  expect([await getCapitalToken(), await AsyncStorage.getItem('trsAccountRecord')]).toEqual(['next token', '{}']);
});

it('ends an expired login once, and announces it once', async () => {
  const login = findLogin('capital');
  expireLogin(login);
  expireLogin(login);
  // With no login to look up, the pending logout is what stops this call.
  expireLogin(undefined); // a request that no longer found a login
  await redirectDone();
  expect(heard).toEqual(['ended', 'expired']);
  expect(await hasCapitalLogin()).toBe(false);
});

it.each([
  ['a login page is shown', () => loginFlags.set('nowInLoginPage', true)],
  ['a forced logout is shown', () => loginFlags.set('multipleLogin', true)],
])('leaves an expired login alone while %s', async (_, show) => {
  show();
  expireLogin(findLogin('capital'));
  await redirectDone();
  expect(heard).toEqual([]);
  expect(await hasCapitalLogin()).toBe(true);
  loginFlags.reset();
});

it('announces an expired trade account even when the store fails', async () => {
  for (const level of ['error', 'warn'] as const) jest.spyOn(console, level).mockImplementation();
  await startTradeLogin('A', tokens);
  await setCurrentTradeAccount({ partyCode: 'A' });
  const refusals = (['setItem', 'removeItem'] as const).map((change) =>
    jest.spyOn(AsyncStorage, change).mockRejectedValue(new Error('full')),
  );
  expireLogin(findLogin({ partyCode: 'A' }));
  await redirectDone();
  // Storage works again before the check. The selection is read from memory, so it is empty
  // although the store refused the change.
  for (const refusal of refusals) refusal.mockRestore();
  expect([heard, await getTrsPartyCode()]).toEqual([['expired A'], '']);
});

it("announces the end of a trade account's login only when it was the selected one", async () => {
  await startTradeLogin('A', tokens);
  await startTradeLogin('B', tokens);
  await setCurrentTradeAccount({ partyCode: 'B' });
  expireLogin(findLogin({ partyCode: 'A' }));
  await redirectDone();
  expect([heard, await getTrsToken('A'), await getTrsPartyCode()]).toEqual([[], '', 'B']);
  expireLogin(findLogin({ partyCode: 'B' }));
  await redirectDone();
  // No 'ended' here: a trade account's expiry leaves the app user's session alone.
  expect([heard, await getTrsPartyCode(), await hasCapitalLogin()]).toEqual([['expired B'], '', true]);
});
