import { useEffect, useState } from 'react';

/** The number of taps that open a hidden entry. */
export const HIDDEN_TAPS = 9;
const TAP_PAUSE_MS = 3000;

/** Counts the taps on a hidden entry and calls `onLast` at the ninth. A longer pause resets the count. */
export function useHiddenTaps(onLast: () => void) {
  const [taps, setTaps] = useState(0);
  useEffect(() => {
    if (taps === 0) return undefined;
    const timer = setTimeout(() => setTaps(0), TAP_PAUSE_MS);
    return () => clearTimeout(timer);
  }, [taps]);
  const tap = () => {
    const isLast = taps + 1 === HIDDEN_TAPS;
    setTaps(isLast ? 0 : taps + 1);
    if (isLast) onLast();
  };
  return { taps, tap };
}
