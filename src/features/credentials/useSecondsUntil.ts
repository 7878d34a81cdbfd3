import { useLayoutEffect, useState } from 'react';
import { monotonicNow } from '@/utils/monotonicTime';

/**
 * Counts down to a moment of `monotonicNow`. Reads the clock at each tick, so that the rest is right even when timers
 * stop in the background or slow down in a hidden browser tab.
 */
export function useSecondsUntil(moment: number): number {
  const [secondsLeft, setSecondsLeft] = useState(0);
  useLayoutEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const tick = () => {
      const msLeft = Math.max(0, moment - monotonicNow());
      setSecondsLeft(Math.ceil(msLeft / 1000));
      if (msLeft > 0) timer = setTimeout(tick, msLeft % 1000 || 1000);
    };
    tick();
    return () => clearTimeout(timer);
  }, [moment]);
  return secondsLeft;
}
