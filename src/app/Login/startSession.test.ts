/*
 * Runs startSession and checks what remains in AsyncStorage and whether a login exists afterwards.
 */
import AsyncStorage from '@react-native-async-storage/async-storage';
import { hasCapitalLogin } from '@/services/session';
import { startSession } from './startSession';

const answer = { token: 'token', refreshToken: 'refresh token', expiredAt: 4e9 };

// Compares the whole storage, so a leftover key fails the test just as a lost setting does. The
// username is the login name passed to startSession.
it('removes the data of an earlier user, and keeps the settings of the phone', async () => {
  const settings = { USER_THEME: 'dark', customApiUrl: '{}', login_phone_history: '[]', app_logs: '[]' };
  const leftBehind = { gesturePassword: '{}', 'account-storage': '{}', payPasswordExists: '{"capital":true}' };
  await AsyncStorage.multiSet(Object.entries({ ...settings, ...leftBehind }));
  await startSession(answer, '+86138');
  const stored = Object.fromEntries(await AsyncStorage.multiGet(await AsyncStorage.getAllKeys()));
  expect(stored).toEqual({ ...settings, username: '+86138', trsAccountRecord: '{}' });
});

// Every setItem is rejected here. startSession logs such failures and goes on, which is why the
// console is silenced.
it("logs in even if the phone's storage is full", async () => {
  for (const name of ['warn', 'error'] as const) jest.spyOn(console, name).mockReturnValue();
  jest.spyOn(AsyncStorage, 'setItem').mockRejectedValue(new Error('full'));
  await startSession(answer, '+86138');
  expect(await hasCapitalLogin()).toBe(true);
});
