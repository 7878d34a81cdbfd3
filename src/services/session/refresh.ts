import { aloneAmongTabs } from '@/platform/tabs';
import { getApiUrl } from '@/services/transport/chosenServer';
import { AUTH } from '@/services/transport/paths';
import { traceRefresh } from '@/services/transport/refreshTrace';
import { type TextAnswer, timedGet } from '@/services/transport/timedGet';
import { createEvent } from '@/utils/event';
import { checkedEnd } from './checkedEnd';
import { forcedLogout, raiseForcedLogout, readForcedLogout } from './loginFlags';
import { findLogin, isStored, type Login, loginsLoaded, renewTokens, saveLoginsQuietly } from './logins';
import { parseSecret } from './parseSecret';
import type { LoginOwner, RefreshFailure, RefreshOutcome, TokenInfo } from './types';
import { readStoredLogin } from './vault';

const REFRESH_ENDPOINT = `${AUTH}/resource/refreshToken`;
const REFRESH_TIMEOUT_MS = 10_000;
/** Requests renew a token in its last ten minutes: one that arrives with less would be renewed again and again. */
const SHORTEST_RENEWED_LIFE_MS = 10 * 60_000;

/**
 * A new access token for a login. All who ask at the same time share one request, because a refresh token is good for
 * one use. Whoever was refused with a token names it: when it has been replaced since, no request is needed.
 * Ends no login and shows nothing, except that it raises the flag when the server has ended the login itself.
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
  return login.refreshing;
}

const renewals = createEvent<LoginOwner>();
/** Tells whose access token has been replaced: what was opened with the old one may have to be opened anew. */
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

/** The tabs of a browser share one stored login, whose refresh token is good for one of them. */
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
    const answer = await timedGet(url, { headers, timeoutMs: REFRESH_TIMEOUT_MS });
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
  await saved; // another tab may be waiting to look
  return { success: true, token: tokens.token };
}

const failure = (reason: RefreshFailure, answer?: TextAnswer): RefreshOutcome & { success: false } => ({
  success: false,
  reason,
  status: answer?.status,
});

const isText = (value: unknown): value is string => typeof value === 'string' && value !== '';

function readBody(text: string): Record<string, unknown> | null {
  const body = parseSecret<unknown>(text, null); // a gateway in trouble answers with a page
  return body && typeof body === 'object' ? (body as Record<string, unknown>) : null;
}
