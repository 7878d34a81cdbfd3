import { useLayoutEffect, useRef } from 'react';
import { monotonicNow } from '@/utils/monotonicTime';

/** Time to see what has changed on the page: a press before that doesn't confirm it. */
export const READING_MS = 500;

/** When a form last stood still. What has changed meanwhile appears only at its end. */
let still = { from: 0, to: 0 };
export const noteStandStill = (from: number): void => {
  still = { from, to: monotonicNow() };
};

/**
 * Whether the customer has had time to read what the app has put on the page, such as a price. Pass undefined for what they
 * have chosen themselves: that counts at once.
 */
export function useIsRead(shown: string | number | undefined): () => boolean {
  const shownAt = useRef(Number.NEGATIVE_INFINITY);
  useLayoutEffect(() => {
    shownAt.current = shown === undefined ? Number.NEGATIVE_INFINITY : monotonicNow();
  }, [shown]);
  return () => {
    const { current: since } = shownAt;
    // what has come while the form stood still can only be read from its end on, what was there before all along
    return monotonicNow() - (since < still.from ? since : Math.max(since, still.to)) >= READING_MS;
  };
}
