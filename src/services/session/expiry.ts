import { findLogin, type Login } from './logins';

/**
 * End of the access token in epoch ms: infinite when only the server knows it, and not a number when it gave no usable
 * one.
 */
export function tokenEnd({ info }: Login): number {
  // A trade account's login without a time of its own was made under the app user's and lasts as long.
  const timed = info.expiredAt ? info : findLogin('capital')?.info;
  if (timed?.isEndUnknown) return Number.POSITIVE_INFINITY;
  const seconds = String(timed?.expiredAt ?? '').trim();
  return seconds ? Number(seconds) * 1000 : Number.NaN;
}

/** Whether the access token should be renewed now: it ends within the margin, or nobody knows when. */
export const isDue = (login: Login, marginMs: number): boolean => !(Date.now() < tokenEnd(login) - marginMs);

/** Whether the account counts as logged in. A login that is being renewed does until the answer is there. */
export const isAlive = (login: Login): boolean =>
  Boolean(login.refreshing || login.isInUpkeep) || Date.now() <= tokenEnd(login);
