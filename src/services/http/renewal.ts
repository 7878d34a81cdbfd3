import { forcedLogout } from '@/services/session';
import { expireLogin } from '@/services/session/ending';
import { isDue, tokenEnd } from '@/services/session/expiry';
import type { Login } from '@/services/session/logins';
import { refreshLogin } from '@/services/session/refresh';
import type { LoginOwner, RefreshFailure } from '@/services/session/types';
import { steadyNow } from '@/utils/steadyTime';
import type { RequestTrace } from './requestTrace';

const MARGIN_MS = 10 * 60_000;
/** While the refresh is in trouble, not every request has to wait for it anew. */
const PAUSE_AFTER_TROUBLE_MS = 30_000;

const lastTrouble = new WeakMap<Login, number>();

/**
 * Renews a token that ends soon. Resolves to why no request can go out under this login, or to nothing: with a refresh in
 * trouble, the present token serves as long as it lives.
 */
export async function renewIfDue(
  owner: LoginOwner,
  login: Login | undefined,
  trace: RequestTrace,
): Promise<RefreshFailure | undefined> {
  if (login && !isDue(login, MARGIN_MS)) return undefined;
  if (!login || Number.isNaN(tokenEnd(login))) {
    if (login || owner === 'capital') expireLogin(login);
    return forcedLogout() ?? (login ? 'expired' : 'loginEnded');
  }
  const hadTrouble = steadyNow() - (lastTrouble.get(login) ?? Number.NEGATIVE_INFINITY) < PAUSE_AFTER_TROUBLE_MS;
  if (hadTrouble && !isDue(login, 0)) return undefined;
  const obstacle = await renew(login, trace);
  return obstacle === 'networkError' && !isDue(login, 0) ? undefined : obstacle;
}

/** Whoever was refused with a token names it. */
export async function renew(
  login: Login,
  trace: RequestTrace,
  rejectedToken?: string,
): Promise<RefreshFailure | undefined> {
  const outcome = await trace.duringRefresh(refreshLogin(login, rejectedToken));
  if (outcome.success) return undefined;
  if (outcome.reason === 'networkError') lastTrouble.set(login, steadyNow());
  if (outcome.reason === 'expired' || outcome.reason === 'invalidData') expireLogin(login);
  return outcome.reason;
}
