import { endable } from './endable';

export interface TextAnswer {
  status: number;
  statusText: string;
  /** A 2xx status. */
  ok: boolean;
  text: string;
}

export interface TimedGetOptions {
  headers?: Record<string, string>;
  timeoutMs: number;
  /** Ends the request earlier. */
  signal?: AbortSignal;
}

/** A GET outside the HTTP client: no tokens, no toast, no second try. Rejects when no whole answer comes in time. */
export const timedGet = (url: string, { headers, timeoutMs, signal }: TimedGetOptions): Promise<TextAnswer> =>
  endable((ending) => readAnswer(url, { headers, signal: ending }), { timeoutMs, signals: [signal] });

async function readAnswer(url: string, init: RequestInit): Promise<TextAnswer> {
  const response = await fetch(url, init);
  const { status, statusText, ok } = response;
  return { status, statusText, ok, text: await response.text() };
}
