import * as SecureStore from 'expo-secure-store';
import { storage } from './storage';

/**
 * The phone's encrypted store. A browser has none: there the texts go unencrypted into the key-value store, under the
 * same keys. Check `isAvailable` before storing what must never be unencrypted, such as a password. Keys may only
 * contain letters, digits, ".", "-" and "_".
 */
export const secureStore = {
  isAvailable: (): Promise<boolean> => SecureStore.isAvailableAsync(),
  getItem: async (key: string): Promise<string | null> =>
    (await SecureStore.isAvailableAsync()) ? SecureStore.getItemAsync(key) : storage.getItem(key),
  setItem: async (key: string, text: string): Promise<void> =>
    (await SecureStore.isAvailableAsync()) ? SecureStore.setItemAsync(key, text) : storage.setItem(key, text),
  removeItem: async (key: string): Promise<void> =>
    (await SecureStore.isAvailableAsync()) ? SecureStore.deleteItemAsync(key) : storage.removeItem(key),
};
