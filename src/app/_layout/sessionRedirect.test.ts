/*
 * Lets requests fail with 401 and checks what the user gets to see: one toast, and one reset of
 * the navigation to the login page or to the main tabs, depending on whose login ended. The
 * navigation becomes ready late, so the waiting for it is tested too.
 */
import { useToastStore } from '@/components/Toast';
import { fakeTransport, settled } from '@/services/http/fakeTransport';
import { fetchWrapper } from '@/services/http/fetchWrapper';
import { emitterStore, setCurrentTradeAccount, startCapitalLogin, startTradeLogin } from '@/services/session';
import { connectSession, setGlobalNavigation } from './sessionRedirect';

/**
 * `expiredAt` counts in seconds and 4e9 is far in the future, so the 401 answers end the login,
 * not its date.
 */
const tokens = (name: string) => ({ token: name, refreshToken: `${name} refresh`, expiredAt: 4e9 });
connectSession();

it.each([
  ['the app user', {}, { index: 0, routes: [{ name: 'Login' }] }, '登录已过期，请重新登录'],
  [
    'the selected trade account',
    { headers: { Authorization: 'Bearer A' } },
    { routes: [{ name: 'Main', state: { index: 2 } }] },
    '当前交易账户登录已过期，请重新登录',
  ],
])('drops all screens when the login of %s has expired', async (_, options, payload, toast) => {
  jest.useFakeTimers();
  jest.spyOn(console, 'warn').mockImplementation();
  const requests = fakeTransport();
  const dispatch = jest.fn();
  let ready = false;
  setGlobalNavigation({ isReady: () => ready, dispatch });
  await startCapitalLogin(tokens('user'));
  await startTradeLogin('A', tokens('A'));
  await setCurrentTradeAccount({ partyCode: 'A' });
  emitterStore.set('nowInLoginPage', false);

  // Two requests fail on the same login, yet only one reset may follow.
  for (let i = 0; i < 2; i += 1) fetchWrapper('/list', options);
  await settled();
  for (const answered of [0, 1, 2]) await requests[answered]?.answer(401);
  expect(useToastStore.getState().toast?.content).toBe(toast);
  await jest.advanceTimersByTimeAsync(300);
  // Six tries, 100 ms apart, look for a ready navigation, so some are still left now.
  ready = true;
  await jest.advanceTimersByTimeAsync(600);
  expect(dispatch).toHaveBeenCalledTimes(1);
  expect(dispatch.mock.calls[0][0]).toMatchObject({ type: 'RESET', payload });
});
