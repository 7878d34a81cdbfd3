import { sleepMs } from '@/utils/sleep';
import type { Remover } from '@/utils/types';

/** A tab in the background runs slowly; the others don't wait for it any longer than this. */
const MAX_WAIT_MS = 10_000;

/** What one tab stores reaches the others a moment later: only then may the next one look. */
const SETTLING_MS = 200;

/** Browsers offer locks to secure pages only. Without them two tabs may, though rarely, do the same thing at once. */
export const aloneAmongTabs = <Result>(name: string, task: () => Promise<Result>): Promise<Result> => {
  if (!navigator.locks) return task();
  return new Promise((resolve, reject) => {
    const runAndSettle = async () => {
      const result = task();
      resolve(result);
      await result.catch(() => {}); // the caller hears of it
      await sleepMs(SETTLING_MS);
    };
    navigator.locks.request(name, { signal: AbortSignal.timeout(MAX_WAIT_MS) }, runAndSettle).catch(reject);
  });
};

export function onOtherTabWrite(key: string, handler: (text: string | null) => void): Remover {
  const listener = (event: StorageEvent) => {
    if (event.key === key) handler(event.newValue);
    else if (event.key === null) handler(null); // everything was removed
  };
  window.addEventListener('storage', listener);
  return () => window.removeEventListener('storage', listener);
}

export const restartTab = (): void => window.location.reload();
