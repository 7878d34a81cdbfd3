import { useEffect, useRef } from 'react';
import { useLatest } from '@/utils/useLatest';

/** The returned function resolves as soon as a render has `isRunning` false, or when the component is unmounted. */
export function useEndOf(isRunning: boolean): () => Promise<void> {
  const latest = useLatest(isRunning);
  const waiting = useRef<(() => void)[]>([]);
  useEffect(() => {
    if (!isRunning) return undefined;
    return () => {
      for (const resolve of waiting.current.splice(0)) resolve();
    };
  }, [isRunning]);
  return () =>
    new Promise((resolve) => {
      if (latest()) waiting.current.push(resolve);
      else resolve();
    });
}
