export interface TextAnswer {
  status: number;
  statusText: string;
  /** A 2xx status. */
  ok: boolean;
  text: string;
}

export interface TimedGetOptions {
  headers?: Record<string, string>;
  /** Covers the whole answer: a body that never ends counts as no answer, too. */
  timeoutMs: number;
  /** Ends the request earlier. */
  signal?: AbortSignal;
}

/** A GET outside the HTTP client: no tokens, no toast, no second try. Rejects when no whole answer comes in time. */
export async function timedGet(url: string, { headers, timeoutMs, signal }: TimedGetOptions): Promise<TextAnswer> {
  const request = new AbortController();
  const abort = () => request.abort();
  const timer = setTimeout(abort, timeoutMs);
  if (signal?.aborted) abort();
  signal?.addEventListener('abort', abort);
  const aborted = new Promise<never>((_, reject) => {
    const giveUp = () => reject(Object.assign(new Error('The request was aborted'), { name: 'AbortError' }));
    if (request.signal.aborted) giveUp();
    request.signal.addEventListener('abort', giveUp);
  });
  try {
    return await Promise.race([readAnswer(url, { headers, signal: request.signal }), aborted]);
  } finally {
    clearTimeout(timer);
    signal?.removeEventListener('abort', abort);
  }
}

async function readAnswer(url: string, init: RequestInit): Promise<TextAnswer> {
  const response = await fetch(url, init);
  const { status, statusText, ok } = response;
  return { status, statusText, ok, text: await response.text() };
}
