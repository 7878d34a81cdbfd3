/*
 * Runs the phone and email login lists through their exported functions, with spies that make the
 * secure store fail or seem absent. Because the phone list outlives a single test, it is removed
 * before each one, and the spies are undone afterwards.
 */
import { secureStore } from '@/platform/secureStore';
import { storage } from '@/platform/storage';
import {
  getPhoneLoginHistory,
  removePhoneLoginHistory,
  saveEmailLoginHistory,
  savePhoneLoginHistory,
} from './savedLogins';

const phone = (phoneNumber: string, countryCode = '+86') => ({ countryCode, phoneNumber });
const saved = async () => (await getPhoneLoginHistory()).map(({ value, password }) => `${value} ${password}`);

beforeEach(async () => {
  jest.spyOn(console, 'error').mockImplementation();
  await secureStore.removeItem('login_phone_history');
});
afterEach(() => jest.restoreAllMocks());

it('keeps ten logins, each in its place, and renews the password of a saved one', async () => {
  for (let number = 1; number <= 10; number++) await savePhoneLoginHistory(phone(`${number}`), 'old');
  // Number 1 was saved first and so stands last; renewing its password must not move it to the
  // front.
  expect(await savePhoneLoginHistory(phone('1'), 'new')).toBe('saved');
  expect((await saved()).at(-1)).toBe('1 new');

  // The same digits under another dialling code are a new login. It makes eleven, so the oldest,
  // "1 new", drops out and "2 old" becomes the last.
  await savePhoneLoginHistory(phone('2', '+852'), 'new');
  expect(await saved()).toHaveLength(10);
  expect([(await saved())[0], (await saved()).at(-1)]).toEqual(['2 new', '2 old']);
});

it('reports a failure and loses no login when the store fails for a moment', async () => {
  await savePhoneLoginHistory(phone('1'), 'one');
  // The id has to be read now, since the list comes back empty once reading fails.
  const [entry] = await getPhoneLoginHistory();
  jest.spyOn(secureStore, 'getItem').mockRejectedValue(new Error('locked'));
  expect(await savePhoneLoginHistory(phone('2'), 'two')).toBe('failed');
  expect(await removePhoneLoginHistory(entry?.id ?? '')).toBe(false);
  expect(await saved()).toEqual([]);
  jest.restoreAllMocks();
  expect(await saved()).toEqual(['1 one']);
});

it('saves two logins at the same time', async () => {
  // Each call reads the whole list and writes it back, so without taking turns one would overwrite
  // the other's login.
  await Promise.all([savePhoneLoginHistory(phone('1'), 'one'), savePhoneLoginHistory(phone('2'), 'two')]);
  expect(await saved()).toEqual(['2 two', '1 one']);
});

it('stores no password without a secure store', async () => {
  jest.spyOn(secureStore, 'isAvailable').mockResolvedValue(false);
  expect(await saveEmailLoginHistory('a@example.com', 'secret')).toBe('savedWithoutPassword');
  const text = await storage.getItem('login_email_history');
  expect(text).toContain('a@example.com');
  expect(text).not.toContain('secret');
});
