import { aloneAmongTabs } from '@/platform/tabs';
import { getApiUrl } from '@/services/transport/chosenServer';
import { AUTH } from '@/services/transport/paths';
import { traceRefresh } from '@/services/transport/refreshTrace';
import { type TextAnswer, timedGet } from '@/services/transport/timedGet';
import { createEvent } from '@/utils/event';
import { withTimeout } from '@/utils/withTimeout';
import { checkedEnd } from './checkedEnd';
import { forcedLogout, raiseForcedLogout, readForcedLogout } from './loginFlags';
import { findLogin, isStored, type Login, loginsLoaded, renewTokens, saveLoginsQuietly } from './logins';
import { parseSecret } from './parseSecret';
import type { LoginOwner, RefreshFailure, RefreshOutcome, TokenInfo } from './types';
import { readStoredLogin } from './vault';

const REFRESH_ENDPOINT = `${AUTH}/resource/refreshToken`;
/** How long callers wait for a refresh. */
const CALLER_TIMEOUT_MS = 10_000;
/**
 * Timeout for the refresh itself. It is longer, because the server has already replaced the refresh token when its
 * response is slow: without that response the login would be lost.
 */
const REQUEST_TIMEOUT_MS = 30_000;
/**
 * Requests refresh a token in its last ten minutes. One that arrives with less would be refreshed again and again, so
 * its expiry is then ignored.
 */
const SHORTEST_RENEWED_LIFE_MS = 10 * 60_000;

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

export async function refreshLogin(login: Login, rejectedToken?: string): Promise<RefreshOutcome> {
  const forced = forcedLogout();
  if (forced) return failure(forced);
  if (!isStored(login)) return failure('loginEnded');
  if (rejectedToken && rejectedToken !== login.info.token) return { success: true, token: login.info.token };
  if (!login.info.refreshToken) return failure('expired');
  login.refreshing ??= exchange(login).finally(() => {
    login.refreshing = undefined;
  });
  return withTimeout(login.refreshing, CALLER_TIMEOUT_MS, 'no response yet').catch(() => failure('networkError'));
}

const renewals = createEvent<LoginOwner>();
/** Called with the owner of a refreshed access token: connections that use the old one may have to subscribe again. */
export const onTokenRenewed = renewals.on;

let running = 0;
/** Whether any login is being refreshed, so that requests may have to wait. */
export const isRefreshing = (): boolean => running > 0;

async function exchange(login: Login): Promise<RefreshOutcome> {
  running += 1;
  try {
    const subject = login.owner === 'capital' ? 'capital' : login.owner.partyCode;
    return await aloneAmongTabs(`refresh ${subject}`, async () => {
      const renewed = await renewedByOtherTab(login);
      if (!isStored(login)) return failure('loginEnded');
      if (renewed) return take(login, renewed);
      const answer = await ask(login.info.refreshToken ?? '');
      return isStored(login) ? apply(login, answer) : failure('loginEnded', answer);
    });
  } catch (error) {
    console.error('Error refreshing token:', error);
    return failure('networkError');
  } finally {
    running -= 1;
  }
}

/**
 * The tabs of a browser share one stored login, whose refresh token can be used only once: take over tokens that
 * another tab has refreshed.
 */
async function renewedByOtherTab({ owner, info, earlierTokens }: Login): Promise<TokenInfo | undefined> {
  const stored = await readStoredLogin(owner).catch(() => null);
  if (!stored?.token || stored.loginId !== info.loginId) return undefined;
  return stored.token === info.token || earlierTokens.has(stored.token) ? undefined : stored;
}

async function ask(refreshToken: string): Promise<TextAnswer> {
  const { baseUrl } = await getApiUrl();
  const url = `${baseUrl}${REFRESH_ENDPOINT}`;
  const headers = { 'Content-Type': 'application/json', Authorization: `Bearer ${refreshToken}` };
  const trace = traceRefresh(REFRESH_ENDPOINT, url);
  try {
    const answer = await timedGet(url, { headers, timeoutMs: REQUEST_TIMEOUT_MS });
    trace.answered(answer);
    return answer;
  } catch (error) {
    trace.failed(error);
    throw error;
  }
}

/** Only these answers say something about the login; any other leaves it as it is, because the server is in trouble. */
async function apply(login: Login, answer: TextAnswer): Promise<RefreshOutcome> {
  const forced = readForcedLogout(answer);
  if (forced) {
    raiseForcedLogout(forced.reason, forced.message);
    return failure(forced.reason, answer);
  }
  if (answer.status === 401) return failure(forcedLogout() ?? 'expired', answer);
  if (answer.status === 403 && login.owner !== 'capital') return failure('expired', answer);
  const body = readBody(answer.text);
  if (!answer.ok || !body) return failure('networkError', answer);

  const { token, refreshToken, expiredAt, refreshExpiredAt } = body;
  if (!isText(token) || !isText(refreshToken) || expiredAt === undefined) {
    console.error('刷新 Token 失败：返回数据不符合预期');
    return failure('invalidData', answer);
  }
  const tokens = {
    token,
    refreshToken,
    expiredAt: String(expiredAt ?? ''),
    ...(refreshExpiredAt != null && { refreshExpiredAt: String(refreshExpiredAt) }),
  };
  return take(login, checkedEnd(tokens, SHORTEST_RENEWED_LIFE_MS));
}

/** The old tokens are void, so the new ones count even where they can't be stored. */
async function take(login: Login, tokens: TokenInfo): Promise<RefreshOutcome> {
  renewTokens(login, tokens);
  const saved = saveLoginsQuietly();
  renewals.emit(login.owner);
  await saved; // another tab may be waiting to read them
  return { success: true, token: tokens.token };
}

const failure = (reason: RefreshFailure, answer?: TextAnswer): RefreshOutcome & { success: false } => ({
  success: false,
  reason,
  status: answer?.status,
});

const isText = (value: unknown): value is string => typeof value === 'string' && value !== '';

function readBody(text: string): Record<string, unknown> | null {
  const body = parseSecret<unknown>(text, null); // a failing gateway responds with an HTML page
  return body && typeof body === 'object' ? (body as Record<string, unknown>) : null;
}
