import { normalizeBaseUrl } from '@/services/transport/baseUrl';

const NODE_SKIP_DURATION_MS = 15 * 60_000;

/** Servers that refused the login, with the time until which they are left alone. */
const skippedUntil = new Map<string, number>();

export function addUrlToSkipList(baseUrl: string): void {
  skippedUntil.set(normalizeBaseUrl(baseUrl), Date.now() + NODE_SKIP_DURATION_MS);
}

export const isUrlSkipped = (baseUrl: string): boolean =>
  (skippedUntil.get(normalizeBaseUrl(baseUrl)) ?? 0) > Date.now();
