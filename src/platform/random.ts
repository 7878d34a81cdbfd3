import { getRandomValues } from 'expo-crypto';

/**
 * Polyfills `crypto.getRandomValues` on the phone. Call it before loading an encryption library, which would otherwise
 * silently use predictable random numbers.
 */
export function provideRandomValues(): void {
  if (typeof globalThis.crypto?.getRandomValues === 'function') return;
  Object.defineProperty(globalThis, 'crypto', { value: { ...globalThis.crypto, getRandomValues }, configurable: true });
}
