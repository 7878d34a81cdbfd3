import { provideRandomValues } from '@/platform/random';
import { storage } from '@/platform/storage';
import { safeParseJSON } from '@/utils/json';

const STORAGE_KEY = 'gesturePassword';
/** Short of what a phone would feel as a pause. */
const ROUNDS = 5000;

/** The unlock pattern as it is kept: from its digest nobody can draw it. */
interface StoredPattern {
  version: 1;
  /** Base64, as the digest. */
  salt: string;
  rounds: number;
  digest: string;
}

/** Heavy, and only needed here. */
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

/** Whether this is the pattern that was set. Without a readable one, none is. */
export async function isStoredPattern(pattern: string): Promise<boolean> {
  const text = await storage.getItem(STORAGE_KEY).catch(() => null);
  if (!text) return false;
  if (!text.startsWith('{')) return text === pattern; // kept as it was drawn
  const { salt = '', rounds = ROUNDS, digest } = safeParseJSON<Partial<StoredPattern>>(text, {});
  return digest === (await digestOf(pattern, salt, rounds));
}

export const removePattern = (): Promise<void> => storage.removeItem(STORAGE_KEY);
