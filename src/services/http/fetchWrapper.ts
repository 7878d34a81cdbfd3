import { forcedLogout, isSameCustomer, loginFlags, sessionNumber } from '@/services/session';
import { findLogin, type Login, loginsLoaded } from '@/services/session/logins';
import type { LoginOwner, RefreshFailure } from '@/services/session/types';
import { abortable } from '@/services/transport/abortable';
import { MANAGER } from '@/services/transport/paths';
import { currentServerSignal } from '@/services/transport/serverSignal';
import {
  LOGIN_EXPIRED_TEXT,
  NETWORK_ERROR_TEXT,
  notifyFailure,
  type Refusal,
  readRefusal,
  refusalText,
  reportUntoldFailure,
  TRADE_LOGIN_EXPIRED_TEXT,
} from './failures';
import { isRenewedInVain, renew, renewIfDue, reportRenewedInVain } from './renewal';
import { addressOf, bodyOf, headersOf } from './requestParts';
import { RequestTrace } from './requestTrace';
import type { ApiResult, FetchOptions } from './types';

/** Requested before any login and in the background: neither refreshes a token nor shows a toast. */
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
 * The HTTP client for all back-end calls. Sends each request with the token of its login, refreshes a token that expires
 * soon or gets a 401, and shows failures as toasts. Never rejects. A response that arrives after another user has logged
 * in is dropped, as if the request had been aborted.
 */
export async function fetchWrapper<Data = unknown>(endpoint: string, given: FetchOptions): Promise<ApiResult<Data>> {
  const owner = ownerOf(given);
  const options = { ...given, session: given.session ?? (owner && sessionNumber()) };
  const result = await request<Data>(endpoint, options, owner);
  if (isForNobody(options)) return failure();
  if (result.noToastShown) reportUntoldFailure();
  return result;
}

async function request<Data>(endpoint: string, options: FetchOptions, owner?: LoginOwner): Promise<ApiResult<Data>> {
  const trace = new RequestTrace(endpoint, options);
  try {
    if (owner) await loginsLoaded();
    if (options.session !== undefined && options.session !== sessionNumber()) {
      return failure(undefined, { lostLogin: true });
    }
    const login = owner && findLogin(owner);
    const obstacle = owner && (await renewIfDue(owner, login, trace));
    if (obstacle) return notSent(obstacle, owner, options);
    const headers = await headersOf(options);
    const request = { endpoint, options, headers, login, trace };
    return await exchange<Data>(request, await destinationOf(request));
  } catch (error) {
    console.error('A request could not be prepared:', error);
    return failure(undefined, { noToastShown: true });
  }
}

/** Whose login the request needs; undefined when it needs none. */
function ownerOf({ access = 'capital', account, endedLoginToken }: FetchOptions): LoginOwner | undefined {
  if (access === 'public' || endedLoginToken) return undefined;
  const concernsAccount = access === 'trade' || (access === 'either' && account !== undefined);
  return concernsAccount ? { partyCode: account ?? '' } : 'capital';
}

/** No toast for a login that the user or the server has ended: that is on screen already. */
function notSent<Data>(obstacle: RefreshFailure, owner: LoginOwner, options: FetchOptions): ApiResult<Data> {
  if (obstacle === 'networkError') return unanswered(options);
  if (isUnheard(options)) return failure();
  // While the app user is logged in, no page shows that a trade account is logged out, so the caller has to.
  if (obstacle === 'loginEnded') {
    return failure(undefined, { noToastShown: findLogin('capital') !== undefined, lostLogin: true });
  }
  if (obstacle === 'expired' || obstacle === 'invalidData') {
    notifyFailure(owner === 'capital' ? LOGIN_EXPIRED_TEXT : TRADE_LOGIN_EXPIRED_TEXT);
  }
  return failure(undefined, { lostLogin: true });
}

interface Destination {
  url: string;
  /** Aborted when the app has left this server. */
  serverSignal: AbortSignal;
}

/**
 * Takes the signal before the address: if the app switches servers in between, the request is aborted too early rather
 * than never.
 */
async function destinationOf({ endpoint, options }: PreparedRequest): Promise<Destination> {
  const serverSignal = currentServerSignal();
  return { serverSignal, url: await addressOf(endpoint, options) };
}

async function exchange<Data>(request: PreparedRequest, destination: Destination): Promise<ApiResult<Data>> {
  const { endpoint, options, login, trace } = request;
  try {
    trace.sending(destination.url);
    const token = login?.info.token;
    const answer = await send(request, destination, token);
    const isRenewable = answer.refusal?.status === 401 && !NoRefreshEndpoints.includes(endpoint) && !forcedLogout();
    if (!isRenewable || !login) return conclude(answer, request);
    if (isRenewedInVain(login, token)) {
      trace.staysUnauthorized();
      return conclude(answer, request);
    }

    const obstacle = await renew(login, trace, token);
    if (obstacle) return stayRefused(answer, obstacle, request);
    trace.retrying();
    const repeated = await send(request, await destinationOf(request), login.info.token);
    if (repeated.refusal?.status === 401) {
      reportRenewedInVain(login);
      trace.staysUnauthorized();
    }
    return conclude(repeated, request);
  } catch (error) {
    trace.failed(error, isAborted(options));
    return unanswered(options, { mayBeDone: isWrite(options) });
  } finally {
    trace.ended();
  }
}

interface Answer {
  response: Response;
  /** Null when the body can't be read; a 2xx response counts as success all the same. */
  data: unknown;
  isEmpty?: boolean;
  /** From something else than the back end, such as a hotel's network: it doesn't say whether the request has arrived. */
  isWebPage?: boolean;
  /** For an answer outside 2xx. */
  refusal?: Refusal;
}

/** Rejects when no answer comes. */
async function send(request: PreparedRequest, { url, serverSignal }: Destination, token?: string): Promise<Answer> {
  const { endpoint, options, headers, trace } = request;
  const bearer = token ?? options.endedLoginToken;
  let begun: Response | undefined;
  const answer = await abortable<Answer>(
    async (signal) => {
      const response = await fetch(url, {
        method: options.method,
        headers: { ...headers, ...(bearer && { Authorization: `Bearer ${bearer}` }) },
        body: bodyOf(options),
        cache: 'no-store', // a browser would keep identity pictures on disk after a logout
        signal,
      });
      trace.answered();
      begun = response;
      if (response.ok) return { response, ...(await readBody(endpoint, response)) };
      return { response, data: null, refusal: await readRefusal(response) };
    },
    { timeoutMs: options.timeoutMs, signals: [options.signal, serverSignal] },
  ).catch((error): Answer => {
    if (begun?.ok && !isAborted(options)) return { response: begun, data: null }; // aborted while its body was pending
    throw error;
  });
  if (isAborted(options)) throw new Error('The request was aborted');
  if (answer.refusal) trace.refused(answer.refusal);
  return answer;
}

async function readBody(endpoint: string, response: Response): Promise<Omit<Answer, 'response'>> {
  try {
    if (endpoint.includes('/attachment/download')) return { data: await response.blob() };
    const text = (await response.text()).trim();
    if (text.startsWith('<')) return { data: null, isWebPage: true };
    const data = /^(success)?$/i.test(text) ? null : JSON.parse(text); // some services send this word in place of nothing
    return { data, isEmpty: data === null };
  } catch {
    return { data: null };
  }
}

/**
 * A 401 whose token refresh failed. An ended login is announced by `onLoginExpired`, so there is no toast for it here.
 */
function stayRefused<Data>({ refusal }: Answer, obstacle: RefreshFailure, request: PreparedRequest): ApiResult<Data> {
  if (refusal) request.trace.showRefusal(refusal);
  return obstacle === 'networkError' ? unanswered(request.options) : failure(refusal, { lostLogin: true });
}

function conclude<Data>(answer: Answer, request: PreparedRequest): ApiResult<Data> {
  const { response, data, isEmpty, isWebPage, refusal } = answer;
  const { endpoint, options, trace } = request;
  if (!refusal) {
    trace.showSuccess(response.status, data);
    if (isWebPage && isWrite(options))
      return failure(undefined, { noToastShown: !isUnheard(options), mayBeDone: true });
    return { error: false, success: true, data: data as Data, isEmpty, headers: response.headers };
  }
  trace.showRefusal(refusal);
  if (isUnheard(options) || NoRefreshEndpoints.includes(endpoint)) return failure(refusal);
  if (forcedLogout()) {
    const lostLogin = refusal.status === 401;
    return failure(refusal, { lostLogin, noToastShown: !lostLogin });
  }
  const noToastShown = [404, 409].includes(refusal.status);
  if (!noToastShown) notifyFailure(refusalText(refusal));
  return failure(refusal, { noToastShown });
}

/**
 * Without a network all polls fail, so on pages for logged-in users the toast is left to the caller, who knows whether the
 * user has triggered the request.
 */
function unanswered<Data>(options: FetchOptions, { mayBeDone = false } = {}): ApiResult<Data> {
  if (isUnheard(options)) return failure();
  const noToastShown = !loginFlags.get('nowInLoginPage');
  if (!noToastShown) notifyFailure(NETWORK_ERROR_TEXT, 2);
  return failure(undefined, { noToastShown, mayBeDone });
}

const isWrite = ({ method = 'GET' }: FetchOptions) => method !== 'GET';
const isAborted = ({ signal }: FetchOptions) => signal?.aborted ?? false;
const isForNobody = ({ session }: FetchOptions) => session !== undefined && !isSameCustomer(session);
/** Whether failures show no toast. */
const isUnheard = (options: FetchOptions) => options.isQuiet || isAborted(options) || isForNobody(options);

const failure = <Data>(
  refusal?: Refusal,
  { noToastShown = false, mayBeDone = false, lostLogin = false } = {},
): ApiResult<Data> => ({
  error: true,
  success: false,
  data: null,
  ...(noToastShown && { noToastShown }),
  ...((mayBeDone || refusal?.mayBeDone) && { mayBeDone: true }),
  ...(lostLogin && { lostLogin }),
  ...(refusal && { message: refusal.message, status: refusal.status, headers: refusal.headers }),
});
