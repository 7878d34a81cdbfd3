/*
 * Runs `performLogout` from a logged-in state with a fake transport, then checks the request that
 * was sent, what is left in storage and whether the login is gone. The second case makes the
 * storage removal fail.
 */
import AsyncStorage from '@react-native-async-storage/async-storage';
import { useToastStore } from '@/components/Toast';
import { hasCapitalLogin, startCapitalLogin } from '@/services/session';
import { fakeTransport, settled } from '@/services/transport/fakeTransport';
import { useAppStore } from '@/stores/app';
import { performLogout } from './logOut';

beforeEach(async () => {
  jest.useFakeTimers();
  await AsyncStorage.clear();
  // `expiredAt` counts in seconds, so the milliseconds of `Date.now()` are divided by 1000 before
  // 300 seconds are added.
  const inFiveMinutes = Date.now() / 1000 + 300; // due for a token refresh
  await startCapitalLogin({ token: 'token', refreshToken: 'refresh token', expiredAt: inFiveMinutes });
});

it("sends the logout to the server, removes the user's data and keeps the phone's settings", async () => {
  jest.spyOn(console, 'warn').mockReturnValue();
  const requests = fakeTransport();
  useAppStore.setState({ userInfo: { phoneNumber: '138', fullMobilePhone: '+86138' } });
  await AsyncStorage.multiSet([
    ['USER_THEME', 'dark'],
    ['systemConfig', '{}'],
    ['userInfo', '{}'],
    ['customApiUrl', '{"baseUrl":"https://chosen.example"}'],
  ]);
  await performLogout();
  await settled();
  // no token refresh, whose response could restore the login
  expect(requests.map(({ url, headers }) => [url, headers.Authorization])).toEqual([
    ['https://chosen.example/api/qel-auth-service/qelauth/v1/logout', 'Bearer token'],
  ]);
  // The answer arrives after the logout has finished. Even a 401 must not show a toast.
  await requests[0]?.answer(401);
  expect(useToastStore.getState().toast).toBeNull();
  expect(await hasCapitalLogin()).toBe(false);
  // Compares the whole storage, so any leftover key fails the test. The username is the full
  // number, "+86138", not "138".
  expect(Object.fromEntries(await AsyncStorage.multiGet(await AsyncStorage.getAllKeys()))).toEqual({
    USER_THEME: 'dark',
    systemConfig: '{}',
    username: '+86138',
  });
});

it('logs out even if the storage fails', async () => {
  fakeTransport();
  jest.spyOn(console, 'error').mockReturnValue();
  // Rejects one call only; the login must be gone all the same.
  jest.spyOn(AsyncStorage, 'multiRemove').mockRejectedValueOnce(new Error('full'));
  await performLogout();
  expect(await hasCapitalLogin()).toBe(false);
});
