import AsyncStorage from '@react-native-async-storage/async-storage';
import { createKeyQueue } from './keyQueue';

const queue = createKeyQueue();

/** The key-value store for texts. Calls on the same key take effect in the order of the calls. */
export const storage = {
  getItem: (key: string): Promise<string | null> => queue.inTurn(key, () => AsyncStorage.getItem(key)),
  setItem: (key: string, text: string): Promise<void> => queue.inTurn(key, () => AsyncStorage.setItem(key, text)),
  removeItem: (key: string): Promise<void> => queue.inTurn(key, () => AsyncStorage.removeItem(key)),
  getAllKeys: (): Promise<readonly string[]> => queue.alone(() => AsyncStorage.getAllKeys()),
  multiRemove: (keys: readonly string[]): Promise<void> => queue.alone(() => AsyncStorage.multiRemove([...keys])),
};

/** The stored value, or the fallback when there is none or it can't be read. */
export async function readJson<T>(key: string, fallback: T): Promise<T> {
  try {
    return parse(key, await storage.getItem(key), fallback);
  } catch (error) {
    console.warn(`[storage] "${key}" could not be read:`, error);
    return fallback;
  }
}

export const writeJson = (key: string, value: unknown): Promise<void> => storage.setItem(key, JSON.stringify(value));

/**
 * Atomic read-modify-write, so that no concurrent change is lost. A value changed to undefined is removed. Rejects when
 * the store can't be read: writing a change of the fallback would overwrite what is stored.
 */
export const update = <T>(key: string, fallback: T, change: (current: T) => T): Promise<T> =>
  queue.inTurn(key, async () => {
    const changed = change(parse(key, await AsyncStorage.getItem(key), fallback));
    if (changed === undefined) await AsyncStorage.removeItem(key);
    else await AsyncStorage.setItem(key, JSON.stringify(changed));
    return changed;
  });

/** Removes all other keys. These are never removed and written back, so a failure half-way can't lose them. */
export const removeAllExcept = (keys: readonly string[]): Promise<void> =>
  queue.alone(async () => {
    const stored = await AsyncStorage.getAllKeys();
    await AsyncStorage.multiRemove(stored.filter((key) => !keys.includes(key)));
  });

function parse<T>(key: string, text: string | null, fallback: T): T {
  if (!text) return fallback;
  try {
    return JSON.parse(text) ?? fallback;
  } catch {
    console.warn(`[storage] "${key}" holds no JSON`); // the parser's own message quotes the text, which may be secret
    return fallback;
  }
}
