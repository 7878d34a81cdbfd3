import { useEffect, useState } from 'react';

/**
 * A countdown in seconds. Stores the end time, so that its length is right even when timers stop in the background or
 * slow down in a hidden browser tab.
 */
export function useCountdown() {
  const [end, setEnd] = useState(0);
  const [now, setNow] = useState(0);
  const msLeft = Math.max(0, end - now);

  useEffect(() => {
    if (msLeft === 0) return undefined;
    const timer = setTimeout(() => setNow(Date.now()), msLeft % 1000 || 1000);
    return () => clearTimeout(timer);
  }, [msLeft]);

  const start = (seconds: number) => {
    const start = Date.now(); // read once: a tick between two readings would show one second more
    setNow(start);
    setEnd(start + seconds * 1000);
  };
  return { secondsLeft: Math.ceil(msLeft / 1000), start };
}
