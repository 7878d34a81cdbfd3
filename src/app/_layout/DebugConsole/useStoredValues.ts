import { useEffect, useState } from 'react';
import { storage } from '@/platform/storage';
import { removeStoredSecret, secretKeys } from '@/services/session';
import { isSecretName, MASK, maskSecrets } from '@/utils/maskSecrets';

/** The keys of everything the app has stored, and the value of one of them. Secret values stay unread. */
export function useStoredValues() {
  const [keys, setKeys] = useState<string[]>();
  const [selected, setSelected] = useState<{ key: string; text?: string }>();

  const show = async (key: string) => {
    setSelected({ key });
    const text = await shownValue(key);
    setSelected((current) => (current?.key === key ? { key, text } : current)); // another may be selected meanwhile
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
    /** Removes the selected value and goes on with the first one left. Rejects when that failed. */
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

/** In a browser, which has no secure store, secrets lie among the other values. */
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

/** Records and lists are laid out, anything else stands as it is stored. */
function readable(text: string): string {
  try {
    const value: unknown = JSON.parse(text);
    return value !== null && typeof value === 'object' ? JSON.stringify(value, maskSecrets, 2) : text;
  } catch {
    return text;
  }
}
