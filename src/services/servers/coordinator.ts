import { isDevOrTestApp } from '@/config/buildSettings';
import { getNetworkState } from '@/platform/network';
import { LOGIN_PAGES, loginFlags } from '@/services/session';
import { getApiUrl, getAvailableServers } from '@/services/transport/chosenServer';
import { connectDiagnostics } from '@/services/transport/diagnosticTools';
import type { Remover } from '@/utils/types';
import { HEARTBEAT_SLOW_THRESHOLD_MS, SLOW_REQUEST_THRESHOLD_MS } from './constants';
import { isSpeedTestExcludedEndpoint } from './excludedEndpoints';
import {
  reportPostSwitchAuthFailure,
  reportPostSwitchBusinessRequest,
  stopPostSwitch401Monitor,
} from './postSwitchMonitor';
import { getLoginToken } from './serverProbe';
import { hideSlowNetworkBanner, resetAllSlowRound } from './slowNetwork';
import { type SpeedTestReason, startUrlTest } from './speedTest';
import { abortActiveSpeedTestProbes, isSpeedTestInProgress, timeSinceSpeedTest } from './speedTestSession';

const SPEED_TEST_COOLDOWN_MS = isDevOrTestApp ? 15_000 : 60_000;
const SLOW_TRIGGER_WINDOW_MS = 60_000;
const SLOW_TRIGGER_COUNT = 2;

export interface HeartbeatReport {
  durationMs: number;
  success: boolean;
  errorType: 'none' | 'http' | 'network' | 'timeout';
  httpStatus?: number;
}

let lastHeartbeat = { at: 0, durationMs: 0 };
let slowRequestTimes: number[] = [];

/** When the last heartbeat ended; 0 before the first. */
export const getLastHeartbeatAt = (): number => lastHeartbeat.at;
export const getLastHeartbeatDurationMs = (): number => lastHeartbeat.durationMs;

/** Registers the callbacks through which the HTTP client reports slow requests. Call it once at start-up. */
export const connectServerCoordinator = (): Remover =>
  connectDiagnostics({
    isSpeedTestExcludedEndpoint,
    reportPostSwitchBusinessRequest,
    reportPostSwitchAuthFailure,
    reportSlowRequest,
  });

export function reportHeartbeatResult(report: HeartbeatReport): void {
  const leastMs = hasNoAnswer(report) ? HEARTBEAT_SLOW_THRESHOLD_MS : 0; // a refused connection is no fast server
  lastHeartbeat = { at: Date.now(), durationMs: Math.max(report.durationMs, leastMs) };
  if (report.success && report.durationMs < HEARTBEAT_SLOW_THRESHOLD_MS) resetAllSlowRound();
  else if (isServerInTrouble(report)) tryTriggerSpeedTest('heartbeat');
}

const hasNoAnswer = ({ errorType }: HeartbeatReport) => errorType === 'network' || errorType === 'timeout';

/**
 * The statuses 498 and 499 mean the end of a login. They don't count as slow or failed, however long the request took.
 */
function isServerInTrouble(report: HeartbeatReport): boolean {
  const { durationMs, httpStatus = 0 } = report;
  if (httpStatus === 498 || httpStatus === 499) return false;
  const isUnreachable = hasNoAnswer(report) || [502, 503, 504].includes(httpStatus);
  return isUnreachable || durationMs >= HEARTBEAT_SLOW_THRESHOLD_MS;
}

/**
 * A single slow request may just be a heavy one. Two within a minute trigger a speed test, unless the heartbeat is
 * fast.
 */
export function reportSlowRequest({ endpoint, duration }: { endpoint: string; duration: number }): void {
  if (duration < SLOW_REQUEST_THRESHOLD_MS || isSpeedTestExcludedEndpoint(endpoint)) return;
  const now = Date.now();
  slowRequestTimes = [...slowRequestTimes.filter((time) => now - time <= SLOW_TRIGGER_WINDOW_MS), now];
  const isHeartbeatFast = lastHeartbeat.at > 0 && lastHeartbeat.durationMs < HEARTBEAT_SLOW_THRESHOLD_MS;
  if (slowRequestTimes.length >= SLOW_TRIGGER_COUNT && !isHeartbeatFast) tryTriggerSpeedTest('slow-request');
}

function tryTriggerSpeedTest(reason: SpeedTestReason): void {
  mayTestUnasked()
    .then((allowed) => (allowed ? startUrlTest(reason) : undefined))
    .catch((error) => console.warn('[UrlSpeedTestCoordinator] startUrlTest failed:', error));
}

/**
 * Conditions of an automatic speed test: it is useful now, and neither the user nor the login has chosen the server.
 */
async function mayTestUnasked(): Promise<boolean> {
  const isTooEarly = () => isSpeedTestInProgress() || timeSinceSpeedTest() < SPEED_TEST_COOLDOWN_MS;
  if (isTooEarly() || isOnLoginLinkPage()) return false;
  if (!(await getLoginToken()) || (await isDeviceOffline())) return false;
  const { source } = await getApiUrl();
  if (source === 'audit' || source === 'manual') return false;
  const servers = await getAvailableServers();
  return servers.length > 0 && !isTooEarly(); // another trigger may have started one meanwhile
}

const isOnLoginLinkPage = (): boolean =>
  loginFlags.get('nowInLoginPage') || LOGIN_PAGES.includes(loginFlags.get('currentPageName'));

async function isDeviceOffline(): Promise<boolean> {
  try {
    const { isConnected, isInternetReachable } = await getNetworkState();
    return !isConnected && isInternetReachable === false;
  } catch {
    return false;
  }
}

/** At the end of a login: aborts tests that concern it. */
export function resetUrlSpeedTestCoordinatorState(): void {
  abortActiveSpeedTestProbes();
  stopPostSwitch401Monitor();
  hideSlowNetworkBanner();
}
