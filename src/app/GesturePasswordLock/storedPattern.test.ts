/*
 * Runs the module against the storage and looks at both what is stored and what is recognized.
 */
import { storage } from '@/platform/storage';
import { isStoredPattern, removePattern, savePattern } from './storedPattern';

it('recognizes the pattern, although only its hash is stored', async () => {
  await savePattern('01258');
  expect(await storage.getItem('gesturePassword')).not.toContain('01258');
  expect([await isStoredPattern('01258'), await isStoredPattern('01257')]).toEqual([true, false]);
  await removePattern();
  expect(await isStoredPattern('01258')).toBe(false);
});

it('accepts a pattern that an earlier version has stored in plain text', async () => {
  // Written directly, because `savePattern` would store a hash.
  await storage.setItem('gesturePassword', '01258');
  // '1258' is part of the stored text, which shows that the whole pattern has to match.
  expect([await isStoredPattern('01258'), await isStoredPattern('1258')]).toEqual([true, false]);
});
