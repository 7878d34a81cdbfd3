import { useRef, useState } from 'react';

/**
 * For buttons that send a request: ignores further presses while the action is running, so that a double tap doesn't
 * send it twice. Errors are left to the caller.
 */
export function usePendingAction<Args extends unknown[]>(action: ((...args: Args) => unknown) | undefined) {
  // A ref, since two taps can arrive before the next render updates the state.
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
