/**
 * Calls at once, then at most once per window, with the arguments of the latest call: the last call of a burst is never
 * lost.
 */
export function throttle<Arguments extends unknown[]>(action: (...args: Arguments) => void, windowMs: number) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let held: Arguments | undefined;

  const run = (args: Arguments) => {
    held = undefined;
    timer = setTimeout(() => {
      timer = undefined;
      if (held) run(held);
    }, windowMs);
    action(...args);
  };
  const throttled = (...args: Arguments) => {
    if (timer) held = args;
    else run(args);
  };
  /** Drops a pending call. */
  throttled.cancel = () => {
    clearTimeout(timer);
    timer = undefined;
    held = undefined;
  };
  return throttled;
}
