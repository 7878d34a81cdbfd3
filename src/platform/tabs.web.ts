import type { Remover } from '@/utils/types';

/** A tab in the background runs slowly; the others don't wait for it any longer than this. */
const MAX_WAIT_MS = 10_000;

/** Browsers offer locks to secure pages only. Without them two tabs may, though rarely, do the same thing at once. */
export const aloneAmongTabs = <Result>(name: string, task: () => Promise<Result>): Promise<Result> =>
  navigator.locks ? navigator.locks.request(name, { signal: AbortSignal.timeout(MAX_WAIT_MS) }, task) : task();

export function onOtherTabWrite(key: string, handler: (text: string | null) => void): Remover {
  const listener = (event: StorageEvent) => {
    if (event.key === key) handler(event.newValue);
    else if (event.key === null) handler(null); // everything was removed
  };
  window.addEventListener('storage', listener);
  return () => window.removeEventListener('storage', listener);
}

export const restartTab = (): void => window.location.reload();
