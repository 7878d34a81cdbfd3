import { emitterStore, forcedLogout } from '@/services/session';
import { expireLogin } from '@/services/session/ending';
import { isDue, tokenEnd } from '@/services/session/expiry';
import { findLogin, type Login, loginsLoaded } from '@/services/session/logins';
import { refreshLogin } from '@/services/session/refresh';
import type { LoginOwner, RefreshFailure } from '@/services/session/types';
import { MANAGER } from '@/services/transport/paths';
import {
  LOGIN_EXPIRED_TEXT,
  NETWORK_ERROR_TEXT,
  notifyFailure,
  type Refusal,
  readRefusal,
  refusalText,
  TRADE_LOGIN_EXPIRED_TEXT,
} from './failures';
import { addressOf, bodyOf, headersOf } from './requestParts';
import { RequestTrace } from './requestTrace';
import type { ApiResult, FetchOptions } from './types';

const REFRESH_MARGIN_MS = 10 * 60_000;

/** Asked for before any login and in the background: neither refreshes a login nor troubles the user. */
const NoRefreshEndpoints = [`${MANAGER}/system-config/list`];

interface PreparedRequest {
  endpoint: string;
  options: FetchOptions;
  headers: Record<string, string>;
  /** Whose request it is; none for public calls and for the token of a login that is over. */
  login?: Login;
  trace: RequestTrace;
}

/**
 * The one way to the back end. Sends a request under the login it belongs to, renews that login when its token ends soon
 * or is refused, and tells the user of failures. Never rejects.
 */
export async function fetchWrapper<Data = unknown>(endpoint: string, options: FetchOptions): Promise<ApiResult<Data>> {
  const trace = new RequestTrace(endpoint, options);
  try {
    const owner = ownerOf(options);
    if (owner) await loginsLoaded();
    const login = owner && findLogin(owner);
    const obstacle = owner && (await renewIfDue(owner, login, trace));
    if (obstacle) return notSent(obstacle, owner, options);
    const headers = await headersOf(options);
    return await exchange<Data>({ endpoint, options, headers, login, trace });
  } catch (error) {
    console.error('A request could not be prepared:', error);
    return failure(undefined, { isUntold: true });
  }
}

/** Whose login the request needs; undefined when it needs none. */
function ownerOf({ access = 'capital', account, endedLoginToken }: FetchOptions): LoginOwner | undefined {
  if (access === 'public' || endedLoginToken) return undefined;
  const concernsAccount = access === 'trade' || (access === 'either' && account !== undefined);
  return concernsAccount ? { partyCode: account ?? '' } : 'capital';
}

/** Why the request can't go out under this login, or nothing. */
async function renewIfDue(
  owner: LoginOwner,
  login: Login | undefined,
  trace: RequestTrace,
): Promise<RefreshFailure | undefined> {
  if (login && !isDue(login, REFRESH_MARGIN_MS)) return undefined;
  if (!login || Number.isNaN(tokenEnd(login))) {
    if (login || owner === 'capital') expireLogin(login);
    return forcedLogout() ?? (login ? 'expired' : 'loginEnded');
  }
  return renew(login, trace);
}

async function renew(login: Login, trace: RequestTrace, rejectedToken?: string): Promise<RefreshFailure | undefined> {
  const outcome = await trace.duringRefresh(refreshLogin(login, rejectedToken));
  if (outcome.success) return undefined;
  if (outcome.reason === 'expired' || outcome.reason === 'invalidData') expireLogin(login);
  return outcome.reason;
}

/** Says nothing of a login that the user or the server has ended: that is on screen already. */
function notSent<Data>(obstacle: RefreshFailure, owner: LoginOwner, options: FetchOptions): ApiResult<Data> {
  if (options.isQuiet || isAborted(options)) return failure();
  // A trade account that isn't logged in shows nowhere, as long as the user is.
  if (obstacle === 'loginEnded') return failure(undefined, { isUntold: findLogin('capital') !== undefined });
  if (obstacle === 'networkError') notifyFailure(NETWORK_ERROR_TEXT);
  else if (obstacle === 'expired' || obstacle === 'invalidData') {
    notifyFailure(owner === 'capital' ? LOGIN_EXPIRED_TEXT : TRADE_LOGIN_EXPIRED_TEXT);
  }
  return failure();
}

async function exchange<Data>(request: PreparedRequest): Promise<ApiResult<Data>> {
  const { endpoint, options, login, trace } = request;
  try {
    const url = await addressOf(endpoint, options);
    trace.sending(url);
    const token = login?.info.token;
    const answer = await send(url, request, token);
    const renewable = answer.refusal?.status === 401 && !NoRefreshEndpoints.includes(endpoint) && !forcedLogout();
    if (!renewable || !login) return await conclude(answer, request);

    const second = (await renew(login, trace, token)) ? undefined : await sendAgain(url, request, login);
    return second ? await conclude(second, request) : abandon(answer.refusal, trace);
  } catch (error) {
    trace.failed(error, isAborted(options));
    if (isAborted(options) || options.isQuiet) return failure();
    const isUntold = !emitterStore.get('nowInLoginPage');
    if (!isUntold) notifyFailure(NETWORK_ERROR_TEXT, 2);
    return failure(undefined, { isUntold });
  } finally {
    trace.ended();
  }
}

interface Answer {
  response: Response;
  /** For an answer outside 2xx. */
  refusal?: Refusal;
}

async function send(
  url: string,
  { options, headers, trace }: PreparedRequest,
  token = options.endedLoginToken,
): Promise<Answer> {
  const response = await fetch(url, {
    method: options.method,
    headers: { ...headers, ...(token && { Authorization: `Bearer ${token}` }) },
    body: bodyOf(options),
    signal: options.signal,
  });
  trace.answered();
  if (response.ok) return { response };
  const refusal = await readRefusal(response);
  trace.refused(refusal);
  return { response, refusal };
}

function sendAgain(url: string, request: PreparedRequest, login: Login): Promise<Answer | undefined> {
  request.trace.retrying();
  return send(url, request, login.info.token).catch((error) => {
    console.warn('The second try got no answer:', error);
    return undefined;
  });
}

/** The request stays refused; an ended login is shown by whoever shows the way to a new one. */
function abandon<Data>(refusal: Refusal | undefined, trace: RequestTrace): ApiResult<Data> {
  if (refusal) trace.showRefusal(refusal);
  return failure(refusal);
}

async function conclude<Data>({ response, refusal }: Answer, request: PreparedRequest): Promise<ApiResult<Data>> {
  const { endpoint, options, trace } = request;
  const data = refusal ? null : await readData(endpoint, response);
  if (isAborted(options)) throw new Error('The request was aborted');
  if (!refusal) {
    trace.showSuccess(response.status, data);
    return { error: false, success: true, data: data as Data, headers: response.headers };
  }
  trace.showRefusal(refusal);
  if (options.isQuiet || NoRefreshEndpoints.includes(endpoint) || forcedLogout()) return failure(refusal);
  const isUntold = [404, 409].includes(refusal.status);
  if (!isUntold) notifyFailure(refusalText(refusal));
  return failure(refusal, { isUntold });
}

/** A 2xx answer has done what was asked, so a body that can't be read doesn't make a failure of it. */
async function readData(endpoint: string, response: Response): Promise<unknown> {
  try {
    return endpoint.includes('/attachment/download') ? await response.blob() : JSON.parse(await response.text());
  } catch {
    return null;
  }
}

const isAborted = ({ signal }: FetchOptions) => signal?.aborted ?? false;

const failure = <Data>(refusal?: Refusal, { isUntold = false } = {}): ApiResult<Data> => ({
  error: true,
  success: false,
  data: null,
  ...(isUntold && { isUntold }),
  ...(refusal && { message: refusal.message, status: refusal.status, headers: refusal.headers }),
});
