/*
 * Checks that a logout reaches the removal of picked files which connectSession registers, and
 * that it spares other folders.
 */
import { clearStorage } from '@/services/session';
import { connectSession } from './connectSession';

/**
 * Jest lets a mock factory use outer variables only if their names start with `mock`.
 */
const mockFolders = new Set(['ImagePicker', 'Camera', 'Fonts']);

jest.mock('expo-file-system', () => ({
  Paths: {},
  Directory: jest.fn((_parent: unknown, name: string) => ({
    exists: mockFolders.has(name),
    delete() {
      if (!mockFolders.delete(name)) throw new Error('The folder does not exist');
    },
  })),
}));

it('leaves no identity pictures in the phone after a logout', async () => {
  connectSession();
  await clearStorage();
  expect([...mockFolders]).toEqual(['Fonts']);
});
