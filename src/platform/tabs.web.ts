import { sleepMs } from '@/utils/sleep';
import type { Remover } from '@/utils/types';

/** Timeout for the lock: browsers slow down tabs in the background, and one may hold it for long. */
const MAX_WAIT_MS = 10_000;

/** Keeps the lock a little longer, until what this tab has stored is visible to the others. */
const SETTLING_MS = 200;

/** Browsers offer locks only on secure pages. Elsewhere two tabs may, in rare cases, run the task at the same time. */
export const aloneAmongTabs = <Result>(name: string, task: () => Promise<Result>): Promise<Result> => {
  if (!navigator.locks) return task();
  return new Promise((resolve, reject) => {
    const runAndSettle = async () => {
      const result = task();
      resolve(result);
      await result.catch(() => {}); // the caller gets the error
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
