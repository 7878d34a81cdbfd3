import { withoutEndSlashes } from '@/utils/url';

/** One form for all ways to write a server's address: scheme, host in small letters, path without slashes at its end. */
export function normalizeBaseUrl(url: string | undefined): string {
  if (!url) return '';
  try {
    const { protocol, host, pathname } = new URL(url);
    return `${protocol}//${host.toLowerCase()}${withoutEndSlashes(pathname)}`;
  } catch {
    return withoutEndSlashes(url.trim()).toLowerCase();
  }
}

export const isSameServer = (a: string | undefined, b: string | undefined): boolean =>
  normalizeBaseUrl(a) === normalizeBaseUrl(b);
