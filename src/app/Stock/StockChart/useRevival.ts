import { useEffect, useEffectEvent, useRef } from 'react';
import { onAppStateChange } from '@/platform/appState';

/** A page left alone for longer may have been ended by the phone, which doesn't always tell. */
const LONG_AWAY_MS = 300_000;
const WAIT_MS = 1000;

interface Page {
  isReady: boolean;
  /** Asks the page whether it lives; it says so by `answered`. */
  ping: () => void;
  reload: () => void;
}

/** Loads a dead page again. */
export function useRevival(page: Page) {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const leftAt = useRef(0);
  const reload = useEffectEvent(page.reload);
  const reloadLater = () => {
    clearTimeout(timer.current);
    timer.current = setTimeout(() => reload(), WAIT_MS);
  };

  const comeBack = useEffectEvent(() => {
    if (!page.isReady) return page.reload();
    if (Date.now() - leftAt.current <= LONG_AWAY_MS) return;
    page.ping();
    reloadLater();
  });
  useEffect(() => {
    const stop = onAppStateChange((next, previous) => {
      if (previous === 'active') leftAt.current = Date.now();
      if (next === 'active') comeBack();
    });
    return () => {
      stop();
      clearTimeout(timer.current);
    };
  }, []);

  return { answered: () => clearTimeout(timer.current), failed: reloadLater };
}
