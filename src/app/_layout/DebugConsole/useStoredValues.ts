import { useEffect, useState } from 'react';
import { storage } from '@/platform/storage';
import { removeStoredSecret, secretKeys } from '@/services/session';
import { isSecretName, MASK, maskSecrets } from '@/utils/maskSecrets';

/** The keys of all stored values, and the value of the selected one. Secrets are never read. */
export function useStoredValues() {
  const [keys, setKeys] = useState<string[]>();
  const [selected, setSelected] = useState<{ key: string; text?: string }>();

  const show = async (key: string) => {
    setSelected({ key });
    const text = await shownValue(key);
    setSelected((current) => (current?.key === key ? { key, text } : current)); // another key may be selected meanwhile
  };
  useEffect(() => void loadKeys().then(setKeys), []);

  return {
    keys,
    selected,
    toggle: (key: string) => (key === selected?.key ? setSelected(undefined) : void show(key)),
    reloadKeys: async () => {
      const loaded = await loadKeys();
      if (loaded) setKeys(loaded);
      if (selected) await show(selected.key);
    },
    reloadValue: async () => selected && show(selected.key),
    /** Removes the selected value and selects the first remaining one. Rejects on failure. */
    remove: async () => {
      if (!selected) return;
      const { key } = selected;
      await ((await secretKeys()).includes(key) ? removeStoredSecret(key) : storage.removeItem(key));
      const left = await allKeys();
      setKeys(left);
      if (left[0]) await show(left[0]);
      else setSelected(undefined);
    },
  };
}

/** Browsers have no secure store: there, secrets are among the other values, so duplicates are removed. */
async function allKeys(): Promise<string[]> {
  const keys = await Promise.all([storage.getAllKeys(), secretKeys()]);
  return [...new Set(keys.flat())].sort();
}

const loadKeys = () =>
  allKeys().catch((error) => {
    console.error('加载 storage keys 失败:', error);
    return undefined;
  });

async function shownValue(key: string): Promise<string> {
  if (isSecretName(key)) return MASK;
  try {
    return readable((await storage.getItem(key)) ?? 'null');
  } catch (error) {
    console.error('加载 storage value 失败:', error);
    return '加载失败';
  }
}

/** Formats JSON objects and lists; other values stay as they are. */
function readable(text: string): string {
  try {
    const value: unknown = JSON.parse(text);
    return value !== null && typeof value === 'object' ? JSON.stringify(value, maskSecrets, 2) : text;
  } catch {
    return text;
  }
}
