import { useEffect, useState } from 'react';

/** Taps, each soon after the one before, that open an entry which no menu shows. */
export const HIDDEN_TAPS = 9;
const TAP_PAUSE_MS = 3000;

/** Counts the taps on a hidden entry and runs `onLast` at the ninth. A longer pause starts the count anew. */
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
