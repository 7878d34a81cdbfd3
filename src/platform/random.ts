import { getRandomValues } from 'expo-crypto';

/**
 * Gives the phone's JavaScript the strong random source that a browser has. Call it before loading an encryption
 * library: without one, such a library silently makes do with guessable numbers.
 */
export function provideRandomValues(): void {
  if (typeof globalThis.crypto?.getRandomValues === 'function') return;
  Object.defineProperty(globalThis, 'crypto', { value: { ...globalThis.crypto, getRandomValues }, configurable: true });
}
