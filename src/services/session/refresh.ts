import { aloneAmongTabs } from '@/platform/tabs';
import { currentServerSignal } from '@/services/transport/serverSignal';
import { sleepMs } from '@/utils/sleep';
import { withTimeout } from '@/utils/withTimeout';
import { isDue } from './expiry';
import { forcedLogout } from './loginFlags';
import { findLogin, isStored, type Login, loginsLoaded } from './logins';
import { endOf, exchangeTokens, failure, takeTokens } from './tokenExchange';
import type { LoginOwner, RefreshOutcome } from './types';
import { readStoredLogin } from './vault';

/** How long callers wait for a refresh. */
const CALLER_TIMEOUT_MS = 10_000;
/** The pause before a refused refresh is repeated. */
const REPETITION_MS = 2000;

/**
 * Refreshes the access token of a login. Concurrent callers share one request, because a refresh token can be used only
 * once. After a 401 pass the rejected token: if it has been replaced since, no request is needed. Doesn't end the login
 * and shows nothing, except that it raises the flag of a forced logout.
 */
export async function refresh(owner: LoginOwner, rejectedToken?: string): Promise<RefreshOutcome> {
  try {
    await loginsLoaded();
  } catch (error) {
    console.error('Error refreshing token:', error);
    return failure('networkError');
  }
  const login = findLogin(owner);
  return login ? refreshLogin(login, rejectedToken) : failure(forcedLogout() ?? 'expired');
}

/**
 * While the access token works, a refusal doesn't end the login, since it may come from a gateway. Once the token has
 * expired or been rejected, a second one does.
 */
export async function refreshLogin(login: Login, rejectedToken?: string): Promise<RefreshOutcome> {
  const outcome = await refreshShared(login, rejectedToken);
  if (!isRefused(outcome)) return outcome;
  const isOver = rejectedToken === login.info.token || isDue(login, 0);
  if (!isOver) return failure('networkError', outcome);
  const second = await repeatRefused(login);
  return isRefused(second) ? failure('expired', second) : second;
}

/** Once more after a pause, since a single refusal may come from a gateway. */
export const repeatRefused = (login: Login): Promise<RefreshOutcome> =>
  share(login, () => sleepMs(REPETITION_MS).then(() => renew(login)));

export const isRefused = (outcome: RefreshOutcome): outcome is ReturnType<typeof failure> =>
  !outcome.success && (outcome.reason === 'refused' || outcome.reason === 'denied');

/** Leaves it to the caller what a refusal means. With `knownToken`, a newer one needs no request. */
export async function refreshShared(login: Login, knownToken?: string): Promise<RefreshOutcome> {
  const end = endOf(login);
  if (end) return failure(end);
  if (knownToken && knownToken !== login.info.token) return { success: true, token: login.info.token };
  if (!login.info.refreshToken) return failure('expired');
  return share(login, () => renew(login));
}

/** Whoever needs a token before the response, or during the pause before a repetition, waits for the same request. */
async function share(login: Login, request: () => Promise<RefreshOutcome>): Promise<RefreshOutcome> {
  login.refreshing ??= request().finally(() => {
    login.refreshing = undefined;
  });
  const outcome = await patiently(login.refreshing);
  const endMeanwhile = endOf(login); // callers must not use the token of an ended login, even if it was refreshed
  return endMeanwhile ? failure(endMeanwhile, outcome.success ? undefined : outcome) : outcome;
}

/** After a switch to another server the time counts anew, since the refresh continues there. */
async function patiently(refreshing: Promise<RefreshOutcome>): Promise<RefreshOutcome> {
  const server = currentServerSignal();
  return withTimeout(refreshing, CALLER_TIMEOUT_MS, 'no response yet').catch(() =>
    server === currentServerSignal() ? failure('networkError') : patiently(refreshing),
  );
}

let running = 0;
/** Whether any login is being refreshed, so that requests may have to wait. */
export const isRefreshing = (): boolean => running > 0;

async function renew(login: Login): Promise<RefreshOutcome> {
  running += 1;
  try {
    const subject = login.owner === 'capital' ? 'capital' : login.owner.partyCode;
    return await aloneAmongTabs(`refresh ${subject}`, async () => {
      const takenOver = await takeFromOtherTab(login);
      if (takenOver) return takenOver;
      const own = await exchangeTokens(login);
      // A browser may suspend this tab in the middle of the request, and another one goes ahead.
      return own.success ? own : ((await takeFromOtherTab(login)) ?? own);
    });
  } finally {
    running -= 1;
  }
}

/**
 * The tabs of a browser share one stored login, whose refresh token can be used only once: take over tokens that
 * another tab has refreshed.
 */
async function takeFromOtherTab(login: Login): Promise<RefreshOutcome | undefined> {
  const stored = await readStoredLogin(login.owner).catch(() => null);
  const { info, earlierTokens } = login;
  if (!isStored(login) || !stored?.token || stored.loginId !== info.loginId) return undefined;
  const isKnown = stored.token === info.token || earlierTokens.has(stored.token);
  return isKnown ? undefined : takeTokens(login, stored);
}
