import AsyncStorage from '@react-native-async-storage/async-storage';
import { hasCapitalLogin } from '@/services/session';
import { fakeTransport, settled } from '@/services/transport/fakeTransport';
import { startSession } from './startSession';

it('lets the user in although the phone has no room left to keep anything', async () => {
  jest.useFakeTimers();
  for (const name of ['warn', 'error'] as const) jest.spyOn(console, name).mockReturnValue();
  jest.spyOn(AsyncStorage, 'setItem').mockRejectedValue(new Error('full'));
  const requests = fakeTransport();
  const started = startSession({ token: 'token', refreshToken: 'refresh token', expiredAt: 4e9 }, '+86138');
  await settled();
  await requests[0]?.answer(200, { username: 'u1' });
  await started;
  expect(await hasCapitalLogin()).toBe(true);
});
