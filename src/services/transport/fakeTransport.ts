/** Mock of `fetch` for tests: requests are pending until the test answers them, in any order. */
export interface SentRequest {
  url: string;
  /** Path without host and query. */
  path: string;
  method: string;
  headers: Record<string, string>;
  body: unknown;
  /** Anything but a text goes out as JSON. */
  answer(status: number, body?: unknown): Promise<void>;
  fail(): Promise<void>;
}

/** Replaces `fetch`. The list given grows with every request. */
export function fakeTransport(): SentRequest[] {
  const requests: SentRequest[] = [];
  globalThis.fetch = ((url: string, init: RequestInit = {}) =>
    new Promise<Response>((resolve, reject) => {
      const fail = () => reject(new Error('Network request failed'));
      init.signal?.addEventListener('abort', fail);
      if (init.signal?.aborted) fail();
      requests.push({
        url,
        path: url.replace(/^https?:\/\/[^/]*|\?.*/g, ''),
        method: init.method ?? 'GET',
        headers: init.headers as Record<string, string>,
        body: init.body,
        answer: (status, body = '') => {
          const text = typeof body === 'string' ? body : JSON.stringify(body);
          const ok = status >= 200 && status < 300;
          // Not a real Response, whose body would use timers of its own.
          resolve({ status, statusText: '', ok, headers: new Headers(), text: async () => text } as Response);
          return settled();
        },
        fail: () => {
          fail();
          return settled();
        },
      });
    })) as typeof fetch;
  return requests;
}

/** Runs pending promise callbacks. Needs fake timers. */
export const settled = (): Promise<void> => jest.advanceTimersByTimeAsync(0);
