/*
 * Checks that stored values survive overlapping calls, unreadable data and failing wipes. The
 * tests start calls without awaiting them one by one, so the outcome depends on the order that the
 * queue in `storage` keeps. Spying on `AsyncStorage` makes a single call fail beneath that queue.
 */
import AsyncStorage from '@react-native-async-storage/async-storage';
import { readJson, removeAllExcept, storage, update, writeJson } from './storage';

beforeEach(() => AsyncStorage.clear());
afterEach(() => jest.restoreAllMocks());

it('loses none of several changes made at the same time', async () => {
  const add = (name: string) => update<string[]>('names', [], (names) => [...names, name]);
  // Without the queue, all three changes could read the same empty list and the last write would
  // win.
  await Promise.all([add('a'), storage.setItem('other', 'x'), add('b'), add('c')]);
  expect(await readJson('names', [])).toEqual(['a', 'b', 'c']);
});

it.each([
  ['nothing', null, 'fallback'],
  ['no JSON', '{"half":', 'fallback'],
  ['null', 'null', 'fallback'],
  ['false', 'false', false],
  ['0', '0', 0],
])('reads %s', async (_, text, value) => {
  jest.spyOn(console, 'warn').mockImplementation();
  // For null nothing is written, so the read finds no entry.
  if (text) await storage.setItem('key', text);
  expect(await readJson<unknown>('key', 'fallback')).toBe(value);
});

it('keeps a value that cannot be read, and serves the next change', async () => {
  await writeJson('names', ['a']);
  // Only the first read fails, which is the one for "b". The change for "c" then still finds
  // ["a"].
  jest.spyOn(AsyncStorage, 'getItem').mockRejectedValueOnce(new Error('busy'));
  const add = (name: string) => update<string[]>('names', [], (names) => [...names, name]);
  const [failed, added] = await Promise.allSettled([add('b'), add('c')]);
  expect(failed.status).toBe('rejected');
  expect(added).toEqual({ status: 'fulfilled', value: ['a', 'c'] });
});

it('wipes what was written before it and keeps what is written after it, also when wipes overlap', async () => {
  await storage.setItem('theme', 'dark');
  // The first wipe removes the old token. The update then finds no count, so it stores 1 + 1 = 2,
  // which the second wipe keeps. The new token is written after both wipes.
  const done = [
    storage.setItem('token', 'old'),
    removeAllExcept(['theme']),
    update('count', 1, (count) => count + 1),
    removeAllExcept(['theme', 'count']),
    storage.setItem('token', 'new'),
  ];
  await Promise.all(done);
  expect(await AsyncStorage.multiGet(['theme', 'token', 'count'])).toEqual([
    ['theme', 'dark'],
    ['token', 'new'],
    ['count', '2'],
  ]);
});

it('never removes the keys that a wipe keeps, so a failing store cannot lose them', async () => {
  await storage.setItem('theme', 'dark');
  await storage.setItem('token', 'old');
  // "theme" is not among the keys passed to this call, so its failure can't touch it.
  jest.spyOn(AsyncStorage, 'multiRemove').mockRejectedValueOnce(new Error('full'));
  await expect(removeAllExcept(['theme'])).rejects.toThrow('full');
  expect(await storage.getItem('theme')).toBe('dark');
});
