import { findLogin, type Login } from './logins';

/** End of the access token in epoch ms; not a number when the server gave no usable one. */
export function tokenEnd({ info }: Login): number {
  // A trade account's login without a time of its own was made under the app user's and lasts as long.
  const seconds = String(info.expiredAt || findLogin('capital')?.info.expiredAt || '').trim();
  return seconds ? Number(seconds) * 1000 : Number.NaN;
}

/** Whether the access token should be renewed now: it ends within the margin, or nobody knows when. */
export const isDue = (login: Login, marginMs: number): boolean => !(Date.now() < tokenEnd(login) - marginMs);
