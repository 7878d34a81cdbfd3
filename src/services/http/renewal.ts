import { forcedLogout } from '@/services/session';
import { expireLogin } from '@/services/session/ending';
import { isDue, tokenEnd } from '@/services/session/expiry';
import { isStored, type Login } from '@/services/session/logins';
import { refreshLogin } from '@/services/session/refresh';
import type { LoginOwner, RefreshFailure } from '@/services/session/types';
import { monotonicNow } from '@/utils/monotonicTime';
import type { RequestTrace } from './requestTrace';

const MARGIN_MS = 10 * 60_000;
/** After a refresh that has failed or didn't help, requests don't wait for another one during this time. */
const RETRY_INTERVAL_MS = 30_000;

const lastFailure = new WeakMap<Login, number>();
/** When a request repeated with a new token got another 401: its service refuses valid ones. */
const lastInVain = new WeakMap<Login, number>();

const isRecent = (time = Number.NEGATIVE_INFINITY) => monotonicNow() - time < RETRY_INTERVAL_MS;

/**
 * Renews a token that ends soon. Resolves to the reason why no request can be sent under this login, if any: after a failed
 * refresh the present token is used until it expires.
 */
export async function renewIfDue(
  owner: LoginOwner,
  login: Login | undefined,
  trace: RequestTrace,
): Promise<RefreshFailure | undefined> {
  if (!login) {
    if (owner === 'capital') expireLogin(undefined);
    return forcedLogout() ?? 'loginEnded';
  }
  if (!isDue(login, MARGIN_MS)) return undefined;
  if (Number.isNaN(tokenEnd(login))) {
    expireLogin(login);
    return forcedLogout() ?? 'expired';
  }
  if (isRecent(lastFailure.get(login)) && !isDue(login, 0)) return undefined;
  const obstacle = await renew(login, trace);
  return obstacle === 'networkError' && !isDue(login, 0) ? undefined : obstacle;
}

/** Refreshes the token. After a 401, pass the token that was refused. */
export async function renew(
  login: Login,
  trace: RequestTrace,
  rejectedToken?: string,
): Promise<RefreshFailure | undefined> {
  const outcome = await trace.duringRefresh(refreshLogin(login, rejectedToken));
  if (outcome.success) return undefined;
  if (outcome.reason === 'networkError') lastFailure.set(login, monotonicNow());
  if (outcome.reason === 'expired' || outcome.reason === 'invalidData') expireLogin(login);
  return outcome.reason;
}

/** Whether a 401 is an ordinary refusal, since a new token didn't help against the last one. */
export const isRenewedInVain = (login: Login, rejectedToken?: string): boolean =>
  isStored(login) && login.info.token === rejectedToken && isRecent(lastInVain.get(login));

/** Call it when a request repeated with a new token got another 401. */
export function reportRenewedInVain(login: Login): void {
  if (!isDue(login, 0)) lastInVain.set(login, monotonicNow()); // another tab may have left an expired one
}
