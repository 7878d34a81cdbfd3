import { monotonicNow } from '@/utils/monotonicTime';
import { findLogin, type Login } from './logins';

/**
 * How long refreshes may fail before an expired login is given up: after a return to the app, or when a computer wakes
 * up, the network needs a while.
 */
const PATIENCE_MS = 60_000;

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

/** Whether the account counts as logged in. It does after its token has expired, as long as that may still be renewed. */
export const isAlive = (login: Login): boolean =>
  Date.now() <= tokenEnd(login) || (Boolean(login.info.refreshToken) && !isGivenUp(login));

const isGivenUp = ({ failing }: Login) =>
  failing !== undefined && failing.latest - failing.since >= PATIENCE_MS && isGoingOn(failing);

/** Failures follow each other sooner while the app is in front, so after a longer pause the computer has slept. */
const isGoingOn = ({ latest }: { latest: number }) => monotonicNow() - latest < PATIENCE_MS;

export function countFailure(login: Login): void {
  const latest = monotonicNow();
  const since = login.failing && isGoingOn(login.failing) ? login.failing.since : latest;
  login.failing = { since, latest };
}
