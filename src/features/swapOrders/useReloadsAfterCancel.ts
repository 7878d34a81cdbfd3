import { useEffect, useEffectEvent, useState } from 'react';

const PAUSE_MS = 1000;
const RELOADS = 3;

const next = ({ count, left }: { count: number; left: number }) => ({ count: count + 1, left: left - 1 });

/**
 * A cancellation takes the server a moment, and its push may get lost, so the list is reloaded at once and twice more.
 * Returns the function that starts the reloads.
 */
export function useReloadsAfterCancel(reload: () => unknown): () => void {
  const [{ count, left }, setState] = useState({ count: 0, left: 0 });
  const run = useEffectEvent(() => void reload());
  useEffect(() => {
    if (count === 0) return undefined;
    run();
    const timer = left > 0 ? setTimeout(() => setState(next), PAUSE_MS) : undefined;
    return () => clearTimeout(timer);
  }, [count, left]);
  return () => setState((state) => next({ ...state, left: RELOADS }));
}
