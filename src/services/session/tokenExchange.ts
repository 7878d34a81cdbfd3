import { abortable } from '@/services/transport/abortable';
import { getApiUrl } from '@/services/transport/chosenServer';
import { getClientInformation } from '@/services/transport/clientInformation';
import { AUTH } from '@/services/transport/paths';
import { traceRefresh } from '@/services/transport/refreshTrace';
import { currentServerSignal } from '@/services/transport/serverSignal';
import { type TextAnswer, timedGet } from '@/services/transport/timedGet';
import { createEvent } from '@/utils/event';
import { checkedEnd } from './checkedEnd';
import { forcedLogout, raiseForcedLogout, readForcedLogout } from './loginFlags';
import { isStored, type Login, renewTokens, saveLoginsQuietly } from './logins';
import { parseSecret } from './parseSecret';
import type { LoginOwner, RefreshFailure, RefreshOutcome, TokenInfo } from './types';

const REFRESH_ENDPOINT = `${AUTH}/resource/refreshToken`;
/**
 * Longer than callers wait, because the server has already replaced the refresh token when its response is slow: without
 * that response the login would be lost.
 */
const REQUEST_TIMEOUT_MS = 30_000;
/**
 * Requests refresh a token in its last ten minutes. One that arrives with less would be refreshed again and again, so
 * its expiry is then ignored.
 */
const SHORTEST_RENEWED_LIFE_MS = 10 * 60_000;

/**
 * Exchanges the refresh token at the server in use. When the app moves to another server meanwhile, that one is asked as
 * well, as soon as the old one has failed or its grace period is over. The old one may have used up the refresh token by
 * then, so a refusal by the new one counts only once the old one can't answer any more. All are asked with the same
 * refresh token: once one of them has replaced it, no other is asked.
 */
export async function exchangeTokens(login: Login, refreshToken = login.info.refreshToken): Promise<RefreshOutcome> {
  const server = currentServerSignal();
  const answer = ask(login, refreshToken);
  const early = await abortable(() => answer, { signals: [server] }).catch(() => failure('networkError'));
  if (early.success || server === currentServerSignal()) return early;

  const next = exchangeTokens(login, refreshToken);
  const first = await Promise.race([answer, next]);
  if (first.success || endOf(login)) return first;
  return (await answer).success ? answer : next;
}

/** Why the login can't be refreshed any more, if it has ended. */
export const endOf = (login: Login): RefreshFailure | undefined =>
  forcedLogout() ?? (isStored(login) ? undefined : 'loginEnded');

async function ask(login: Login, refreshToken?: string): Promise<RefreshOutcome> {
  const end = endOf(login);
  if (end) return failure(end);
  const isOvertaken = () => login.info.refreshToken !== refreshToken; // another server has answered first
  const renewed = (): RefreshOutcome => ({ success: true, token: login.info.token });
  if (isOvertaken()) return renewed();
  try {
    const answer = await send(refreshToken, login.upkeeps > 0);
    if (!isStored(login)) return failure('loginEnded', answer);
    return isOvertaken() ? renewed() : await apply(login, answer);
  } catch (error) {
    console.error('Error refreshing token:', error);
    return failure('networkError');
  }
}

/** Only the periodic refresh tells the server about the client. */
async function send(refreshToken = '', isUpkeep = false): Promise<TextAnswer> {
  const { baseUrl } = await getApiUrl();
  const url = `${baseUrl}${REFRESH_ENDPOINT}`;
  const clientInformation = isUpkeep && (await getClientInformation());
  const headers = {
    'Content-Type': 'application/json',
    Authorization: `Bearer ${refreshToken}`,
    ...(clientInformation && { 'Other-Info': clientInformation }),
  };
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
  const body = readBody(answer.text);
  if (!answer.ok || !body) return failure(refusalIn(answer, login) ?? 'networkError', answer);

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
  return takeTokens(login, checkedEnd(tokens, SHORTEST_RENEWED_LIFE_MS));
}

/**
 * Services refuse in JSON or without a text, some of them with a 2xx status, and trade accounts also with a 403 in plain
 * text. A web page or any other text comes from something in between.
 */
function refusalIn({ ok, status, text }: TextAnswer, { owner }: Login): 'refused' | 'denied' | undefined {
  const body = text.trim() || 'null';
  if (body === 'null' || parseSecret<unknown>(body, null) !== null) {
    return ok || [400, 403, 422].includes(status) ? 'refused' : undefined;
  }
  return owner !== 'capital' && status === 403 && !body.startsWith('<') ? 'denied' : undefined;
}

const renewals = createEvent<LoginOwner>();
/** Called with the owner of a refreshed access token: connections that use the old one may have to subscribe again. */
export const onTokenRenewed = renewals.on;

/** The old tokens are void, so the new ones count even where they can't be stored. */
export async function takeTokens(login: Login, tokens: TokenInfo): Promise<RefreshOutcome> {
  renewTokens(login, tokens);
  const saved = saveLoginsQuietly();
  renewals.emit(login.owner);
  await saved; // another tab may be waiting to read them
  return { success: true, token: tokens.token };
}

export const failure = (reason: RefreshFailure, answer?: { status?: number }): RefreshOutcome & { success: false } => ({
  success: false,
  reason,
  status: answer?.status,
});

const isText = (value: unknown): value is string => typeof value === 'string' && value !== '';

function readBody(text: string): Record<string, unknown> | null {
  const body = parseSecret<unknown>(text, null); // a failing gateway responds with an HTML page
  return body && typeof body === 'object' ? (body as Record<string, unknown>) : null;
}
