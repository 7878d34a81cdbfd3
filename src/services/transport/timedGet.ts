import { abortable } from './abortable';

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
  /** Aborts the request. */
  signal?: AbortSignal;
}

/** A GET request outside the HTTP client: no tokens, no toast, no retry. Rejects on timeout. */
export const timedGet = (url: string, { headers, timeoutMs, signal }: TimedGetOptions): Promise<TextAnswer> =>
  abortable((ending) => readAnswer(url, { headers, signal: ending }), { timeoutMs, signals: [signal] });

async function readAnswer(url: string, init: RequestInit): Promise<TextAnswer> {
  const response = await fetch(url, { ...init, cache: 'no-store' }); // a browser would keep new tokens on disk
  const { status, statusText, ok } = response;
  return { status, statusText, ok, text: await response.text() };
}
