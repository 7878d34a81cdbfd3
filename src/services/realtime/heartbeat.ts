import { onAppStateChange } from '@/platform/appState';
import { isRenewedInVain, reportRenewedInVain } from '@/services/http/renewal';
import { SPEED_TEST_TIMEOUT_MS } from '@/services/servers/constants';
import { type HeartbeatReport, reportHeartbeatResult } from '@/services/servers/coordinator';
import { getLoginToken, type ProbeAnswer, probeServer } from '@/services/servers/serverProbe';
import { raiseForcedLogout, readForcedLogout, refresh, sessionNumber } from '@/services/session';
import { expireLogin } from '@/services/session/ending';
import { findLogin } from '@/services/session/logins';
import { getApiUrl } from '@/services/transport/chosenServer';
import type { Remover } from '@/utils/types';
import { globalTaskScheduler } from './taskScheduler';

const TASK_ID = 'app-heartbeat';

/** Whether the server in use answers and accepts the login, for the user interface. */
export interface HeartbeatStatus {
  isOnline: boolean;
  lastCheckTime: number;
  consecutiveFailures: number;
}

/** One check for the network diagnostics. */
export interface HeartbeatDetail {
  ok: boolean;
  rttMs: number;
  /** Start of the check. */
  lastCheckTime: number;
  consecutiveFailures: number;
  timedOut: boolean;
}

let updateStatus: (status: HeartbeatStatus) => void = () => {};
let consecutiveFailures = 0;
let departures = 0;

export function setGlobalHeartbeatUpdater(updater: (status: HeartbeatStatus) => void): void {
  updateStatus = updater;
}

/**
 * Checks the server and the login every few seconds, and at once when the app returns to the foreground. Runs while a
 * user is logged in.
 */
export function setupHeartbeat(): Remover {
  const removeTask = globalTaskScheduler.addTask({
    id: TASK_ID,
    checkInterval: 10_000,
    jitterMs: 500,
    priority: 3,
    category: TASK_ID,
    executor: triggerImmediateHeartbeat,
  });
  const removeListener = onAppStateChange(async (next) => {
    if (next !== 'active') departures += 1;
    else if (await getLoginToken()) void triggerImmediateHeartbeat();
  });
  return () => {
    removeTask();
    removeListener();
  };
}

/**
 * A result is dropped when these have changed meanwhile. It belongs to one login; and in the background timers stop, so
 * that a healthy server would seem to time out.
 */
const circumstances = () => `login ${sessionNumber()}, left ${departures} times`;

/** Sends a heartbeat now and publishes the result. Resolves to its success; never rejects. */
export async function triggerImmediateHeartbeat(): Promise<boolean> {
  try {
    const before = circumstances();
    const result = await performHeartbeatCheck(SPEED_TEST_TIMEOUT_MS);
    if (before !== circumstances()) return false;
    if (result.forcedLogout) raiseForcedLogout(result.forcedLogout.reason, result.forcedLogout.message);
    if (result.isLoginRefused) expireLogin(findLogin('capital')); // a page without requests of its own would stay dead
    reportHeartbeatResult(result);
    consecutiveFailures = result.success ? 0 : consecutiveFailures + 1;
    updateStatus({ isOnline: result.success, lastCheckTime: Date.now(), consecutiveFailures });
    return result.success;
  } catch (error) {
    console.error('[AppHeartbeat] Error:', error);
    return false;
  }
}

/** Sends a heartbeat now and returns the result to the caller only. */
export async function triggerImmediateHeartbeatWithDetail(timeoutMs: number): Promise<HeartbeatDetail> {
  const lastCheckTime = Date.now();
  const { success, durationMs, errorType } = await performHeartbeatCheck(timeoutMs);
  const timedOut = errorType === 'timeout';
  return {
    ok: success,
    rttMs: durationMs,
    lastCheckTime,
    consecutiveFailures: timedOut ? consecutiveFailures : Number(!success),
    timedOut,
  };
}

interface HeartbeatCheckResult extends HeartbeatReport {
  /** The server has ended the login and says why. */
  forcedLogout?: ReturnType<typeof readForcedLogout>;
  /** Neither the access token nor the refresh token is accepted any more. */
  isLoginRefused?: boolean;
}

/** Sends nothing without a login. After a 401 it retries with a refreshed token; all callers share one refresh. */
async function performHeartbeatCheck(timeoutMs: number): Promise<HeartbeatCheckResult> {
  const start = Date.now();
  const conclude = (result: Omit<HeartbeatCheckResult, 'durationMs'>): HeartbeatCheckResult => ({
    ...result,
    durationMs: Date.now() - start,
  });
  try {
    const token = await getLoginToken();
    if (!token) return conclude({ success: false, errorType: 'none' });
    const probe = async (bearer: string) => probeServer((await getApiUrl()).baseUrl, { token: bearer, timeoutMs });
    const answer = await probe(token);
    const login = findLogin('capital');
    if (answer.status !== 401 || (login && isRenewedInVain(login, token))) return conclude(judge(answer));

    const renewed = await refresh('capital', token);
    if (renewed.success) {
      const repeated = await probe(renewed.token);
      if (repeated.status === 401 && login) reportRenewedInVain(login);
      return conclude(judge(repeated));
    }
    const gotNoAnswer = renewed.reason === 'networkError' && renewed.status === undefined;
    return conclude({
      success: false,
      errorType: gotNoAnswer ? 'network' : 'http',
      httpStatus: renewed.status,
      isLoginRefused: renewed.reason === 'expired' || renewed.reason === 'invalidData',
    });
  } catch (error) {
    console.warn('[AppHeartbeat] The check could not be made:', error);
    return conclude({ success: false, errorType: 'network' });
  }
}

function judge({ ok, status, text, failure }: ProbeAnswer): Omit<HeartbeatCheckResult, 'durationMs'> {
  if (ok) return { success: true, errorType: 'none', httpStatus: status };
  const forcedLogout = readForcedLogout({ status, text });
  return { success: false, errorType: failure ?? 'http', httpStatus: status, forcedLogout };
}
