/**
 * The end of every timeout is timed separately. When a phone or browser tab wakes up, timers that are due fire before the
 * responses that have arrived during its sleep can be read, and these would be lost.
 */
const WAKING_MS = 1000;

export interface AbortConditions {
  /** Timeout for the whole response, body included. */
  timeoutMs?: number;
  /** Each aborts the request. */
  signals?: readonly (AbortSignal | undefined)[];
}

/** Runs a request; rejects with an "AbortError" on timeout or as soon as one of the signals is aborted. */
export async function abortable<Answer>(
  request: (signal: AbortSignal) => Promise<Answer>,
  { timeoutMs, signals = [] }: AbortConditions,
): Promise<Answer> {
  const controller = new AbortController();
  const abort = () => controller.abort();
  let timer: ReturnType<typeof setTimeout> | undefined;
  const endSoon = () => {
    timer = setTimeout(abort, WAKING_MS);
  };
  if (timeoutMs !== undefined) timer = setTimeout(endSoon, timeoutMs - WAKING_MS);
  for (const signal of signals) {
    if (signal?.aborted) abort();
    signal?.addEventListener('abort', abort);
  }
  // Not left to the request itself: on the phone, reading a body may go on after an abort.
  const aborted = new Promise<never>((_, reject) => {
    const giveUp = () => reject(Object.assign(new Error('The request was aborted'), { name: 'AbortError' }));
    if (controller.signal.aborted) giveUp();
    controller.signal.addEventListener('abort', giveUp);
  });
  try {
    return await Promise.race([request(controller.signal), aborted]);
  } finally {
    clearTimeout(timer);
    for (const signal of signals) signal?.removeEventListener('abort', abort);
  }
}
