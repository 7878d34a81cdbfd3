import { getCapitalToken } from '@/services/session';
import { isDue } from '@/services/session/expiry';
import { findLogin } from '@/services/session/logins';
import { getClientInformation } from '@/services/transport/clientInformation';
import { timedGet } from '@/services/transport/timedGet';
import { AUTH_VALIDATION_ENDPOINT, SPEED_TEST_ENDPOINT, SPEED_TEST_TIMEOUT_MS } from './constants';

export interface ProbeAnswer {
  /** A complete 2xx response. */
  ok: boolean;
  /** Missing without a complete response. */
  status?: number;
  text: string;
  durationMs: number;
  /** Why there is no complete response; an aborted probe counts as a timeout. */
  failure?: 'network' | 'timeout';
}

interface ProbeOptions {
  /** With a token the answer also tells whether the server accepts that login. */
  token?: string;
  timeoutMs?: number;
  signal?: AbortSignal;
}

/** Sends one server a small request outside the HTTP client: no refresh, no toast, no report. Never rejects. */
export async function probeServer(
  baseUrl: string,
  { token, timeoutMs = SPEED_TEST_TIMEOUT_MS, signal }: ProbeOptions = {},
): Promise<ProbeAnswer> {
  const start = Date.now();
  const url = `${baseUrl}${token ? AUTH_VALIDATION_ENDPOINT : SPEED_TEST_ENDPOINT}`;
  try {
    const headers = { 'Content-Type': 'application/json', ...(token && (await loginHeaders(token))) };
    const { ok, status, text } = await timedGet(url, { headers, timeoutMs, signal });
    return { ok, status, text, durationMs: Date.now() - start };
  } catch (error) {
    const isAbort = error instanceof Error && error.name === 'AbortError';
    return { ok: false, text: '', durationMs: Date.now() - start, failure: isAbort ? 'timeout' : 'network' };
  }
}

const loginHeaders = async (token: string) => ({
  Authorization: `Bearer ${token}`,
  'Other-Info': await getClientInformation(),
});

const SHORTEST_TOKEN = 21;

/** The app user's token, '' without a login. Shorter texts are leftovers, not tokens. */
export async function getLoginToken(): Promise<string> {
  const token = await getCapitalToken();
  return token.length >= SHORTEST_TOKEN ? token : '';
}

/**
 * The token for probing other servers; '' once it has expired. Every server refuses an expired token, and when the one
 * in use no longer answers, it can't be refreshed: that must not prevent a switch.
 */
export async function getTokenToTry(): Promise<string> {
  const token = await getLoginToken();
  const login = findLogin('capital');
  return login && isDue(login, 0) ? '' : token;
}

/** Whether a server accepts the present login; true when there is no token to try. */
export async function validateTokenOnUrl(baseUrl: string, signal?: AbortSignal): Promise<boolean> {
  const token = await getTokenToTry();
  return !token || (await probeServer(baseUrl, { token, signal })).ok;
}
