export interface EndingConditions {
  /** Covers the whole answer: a body that never ends counts as no answer, too. */
  timeoutMs?: number;
  /** Each ends the request earlier. */
  signals?: readonly (AbortSignal | undefined)[];
}

/** Runs a request, and rejects with an "AbortError" as soon as the time is up or a signal says so. */
export async function endable<Answer>(
  request: (signal: AbortSignal) => Promise<Answer>,
  { timeoutMs, signals = [] }: EndingConditions,
): Promise<Answer> {
  const controller = new AbortController();
  const abort = () => controller.abort();
  const timer = timeoutMs === undefined ? undefined : setTimeout(abort, timeoutMs);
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
