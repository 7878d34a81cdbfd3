import { useEffect, useState } from 'react';

/** The ends of the countdowns that have a name. */
const ends = new Map<string, number>();

/**
 * A countdown in seconds. Stores the end time, so that its length is right even when timers stop in the background or
 * slow down in a hidden browser tab. With a name it goes on when the page is closed and opened again.
 */
export function useCountdown(name = '') {
  const [end, setEnd] = useState(() => ends.get(name) ?? 0);
  const [now, setNow] = useState(Date.now);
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
    if (name) ends.set(name, start + seconds * 1000);
  };
  return { secondsLeft: Math.ceil(msLeft / 1000), start };
}
