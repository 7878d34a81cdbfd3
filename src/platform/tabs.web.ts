import { sleepMs } from '@/utils/sleep';
import type { Remover } from '@/utils/types';

/** The task then runs without the lock: browsers suspend tabs in the background, and one may hold it for good. */
const MAX_WAIT_MS = 60_000;

/** Keeps the lock a little longer, until what this tab has stored is visible to the others. */
const SETTLING_MS = 200;

/** Browsers offer locks only on secure pages. Elsewhere two tabs may, in rare cases, run the task at the same time. */
export const aloneAmongTabs = <Result>(name: string, task: () => Promise<Result>): Promise<Result> => {
  if (!navigator.locks) return task();
  return new Promise((resolve) => {
    const runAndSettle = async () => {
      const result = task();
      resolve(result);
      await result.catch(() => {}); // the caller gets the error
      await sleepMs(SETTLING_MS);
    };
    navigator.locks
      .request(name, { signal: AbortSignal.timeout(MAX_WAIT_MS) }, runAndSettle)
      .catch(() => resolve(task()));
  });
};

export function onOtherTabWrite(key: string, handler: (text: string | null, previous: string | null) => void): Remover {
  const listener = (event: StorageEvent) => {
    if (event.key === key) handler(event.newValue, event.oldValue);
    else if (event.key === null) handler(null, null); // everything was removed
  };
  window.addEventListener('storage', listener);
  return () => window.removeEventListener('storage', listener);
}

export const restartTab = (): void => window.location.reload();
