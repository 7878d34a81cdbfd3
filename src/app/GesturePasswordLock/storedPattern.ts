import { provideRandomValues } from '@/platform/random';
import { storage } from '@/platform/storage';
import { safeParseJSON } from '@/utils/json';

const STORAGE_KEY = 'gesturePassword';
/** As many as possible without a noticeable delay on a phone. */
const ROUNDS = 5000;

/** The stored form of the unlock pattern: only a salted hash. */
interface StoredPattern {
  version: 1;
  /** In base64, like the digest. */
  salt: string;
  rounds: number;
  digest: string;
}

/** Loads the large crypto library only when it is needed. */
async function digestOf(pattern: string, salt: string, rounds: number): Promise<string> {
  const { digestPattern } = await import('./digest');
  return digestPattern({ pattern, salt, rounds });
}

export async function savePattern(pattern: string): Promise<void> {
  provideRandomValues();
  const salt = btoa(String.fromCharCode(...crypto.getRandomValues(new Uint8Array(16))));
  const stored: StoredPattern = { version: 1, salt, rounds: ROUNDS, digest: await digestOf(pattern, salt, ROUNDS) };
  await storage.setItem(STORAGE_KEY, JSON.stringify(stored));
}

/** Whether this is the stored pattern. False when the storage can't be read. */
export async function isStoredPattern(pattern: string): Promise<boolean> {
  const text = await storage.getItem(STORAGE_KEY).catch(() => null);
  if (!text) return false;
  if (!text.startsWith('{')) return text === pattern; // plain text, stored by an earlier version
  const { salt = '', rounds = ROUNDS, digest } = safeParseJSON<Partial<StoredPattern>>(text, {});
  return digest === (await digestOf(pattern, salt, rounds));
}

export const removePattern = (): Promise<void> => storage.removeItem(STORAGE_KEY);
