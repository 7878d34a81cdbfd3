import { useEffect, useEffectEvent, useRef } from 'react';
import { onAppStateChange } from '@/platform/appState';

/** After this time in the background the phone may have killed the web view, not always with an event. */
const LONG_AWAY_MS = 300_000;
const WAIT_MS = 1000;

interface Page {
  isReady: boolean;
  /** Asks the page for a sign of life; call `answered` when it responds. */
  ping: () => void;
  reload: () => void;
}

/** Reloads a web view that was killed or doesn't respond. */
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
