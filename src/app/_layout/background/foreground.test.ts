/*
 * Checks that an expired trade login is renewed on the return to the app, whether the listener
 * hears of the return or starts after it.
 */
import { fakeAppState } from '@/platform/fakeAppState';
import { getTrsToken, startCapitalLogin, startTradeLogin } from '@/services/session';
import { fakeTransport } from '@/services/transport/fakeTransport';
import { followAppState } from './foreground';

it.each([
  ['same window', false],
  ['window recreated by Android', true],
])('renews a trade login whose token has expired in the background: %s', async (_, isRecreated) => {
  jest.useFakeTimers();
  const changeTo = fakeAppState();
  const requests = fakeTransport();
  const tokens = (name: string, hours: number) => ({
    token: name,
    refreshToken: `${name} refresh token`,
    expiredAt: Date.now() / 1000 + hours * 3600,
  });
  await startCapitalLogin(tokens('user', 24));
  // This token lasts 2 hours, so the 3 hours below outlive it, but not the user's 24.
  await startTradeLogin('A', tokens('A', 2));
  let stop = followAppState();
  changeTo('background');
  jest.setSystemTime(Date.now() + 3 * 3_600_000);
  // Stopped before the change, so only the look at the current state in the next `followAppState`
  // can start the renewal.
  if (isRecreated) stop();
  changeTo('active');
  if (isRecreated) stop = followAppState();
  await jest.advanceTimersByTimeAsync(2000);
  await requests.find(({ path }) => path.endsWith('refreshToken'))?.answer(200, tokens('new A', 2));
  expect(await getTrsToken('A')).toBe('new A');
  stop();
  jest.useRealTimers();
});
