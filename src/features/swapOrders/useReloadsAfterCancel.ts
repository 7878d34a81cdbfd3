import { useEffect, useState } from 'react';

const PAUSE_MS = 1000;
const RELOADS = 3;

/**
 * A cancellation takes the server a moment, and its push may get lost, so the list is reloaded at once and twice more.
 * Returns a value that changes at each reload, and the function that starts them.
 */
export function useReloadsAfterCancel(): [reloads: number, begin: () => void] {
  const [{ count, left }, setState] = useState({ count: 0, left: 0 });
  const next = (state: { count: number; left: number }) => ({ count: state.count + 1, left: state.left - 1 });
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new cancel begins a new pause
  useEffect(() => {
    if (left === 0) return undefined;
    const timer = setTimeout(() => setState(next), PAUSE_MS);
    return () => clearTimeout(timer);
  }, [count, left]);
  return [count, () => setState((state) => next({ ...state, left: RELOADS }))];
}
