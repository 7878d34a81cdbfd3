import { findLogin, type Login } from './logins';

/**
 * Expiry of the access token in epoch ms: Infinity when only the server knows it, NaN when the server sent no usable
 * time.
 */
export function tokenEnd({ info }: Login): number {
  // A trade account's login without an expiry time lasts as long as the app user's, under which it was made.
  const timed = info.expiredAt ? info : findLogin('capital')?.info;
  if (timed?.isEndUnknown) return Number.POSITIVE_INFINITY;
  const seconds = String(timed?.expiredAt ?? '').trim();
  return seconds ? Number(seconds) * 1000 : Number.NaN;
}

/** Whether to refresh the access token now: it expires within the margin, or the server sent no usable expiry time. */
export const isDue = (login: Login, marginMs: number): boolean => !(Date.now() < tokenEnd(login) - marginMs);

/** Whether the account counts as logged in. It does after its token has expired, until a refresh is refused. */
export const isAlive = (login: Login): boolean => Date.now() <= tokenEnd(login) || Boolean(login.info.refreshToken);
