import { useRef, useState } from 'react';

/**
 * For presses that send something: while the action runs, further presses do nothing, so that a second tap on a slow
 * network sends nothing twice. A failure ends the pause like a success and is left to the caller.
 */
export function usePendingAction<Args extends unknown[]>(action: ((...args: Args) => unknown) | undefined) {
  // The state alone would come too late: two taps can arrive before the next render.
  const running = useRef(false);
  const [pending, setPending] = useState(false);

  const run = (...args: Args): unknown => {
    if (running.current) return undefined;
    const result = action?.(...args);
    if (!isPromise(result)) return result;
    running.current = true;
    setPending(true);
    return Promise.resolve(result).finally(() => {
      running.current = false;
      setPending(false);
    });
  };
  return { run, pending };
}

const isPromise = (value: unknown): value is PromiseLike<unknown> =>
  typeof (value as PromiseLike<unknown> | undefined)?.then === 'function';
