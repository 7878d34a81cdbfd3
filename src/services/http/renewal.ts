import { forcedLogout } from '@/services/session';
import { expireLogin } from '@/services/session/ending';
import { isDue, tokenEnd } from '@/services/session/expiry';
import type { Login } from '@/services/session/logins';
import { refreshLogin } from '@/services/session/refresh';
import type { LoginOwner, RefreshFailure } from '@/services/session/types';
import { monotonicNow } from '@/utils/monotonicTime';
import type { RequestTrace } from './requestTrace';

const MARGIN_MS = 10 * 60_000;
/** After a failed refresh, requests don't wait for another one during this time. */
const RETRY_INTERVAL_MS = 30_000;

const lastFailure = new WeakMap<Login, number>();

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
  const hasJustFailed = monotonicNow() - (lastFailure.get(login) ?? Number.NEGATIVE_INFINITY) < RETRY_INTERVAL_MS;
  if (hasJustFailed && !isDue(login, 0)) return undefined;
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
