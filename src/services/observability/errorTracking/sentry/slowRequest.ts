/*
 * Describes the surroundings of a slow request and names its most likely cause.
 * `buildHttpSlowObservation` joins the client's timings and request counts with the foreground
 * state, the heartbeat and the speed test at the moment of the call; `classifyHttpSlowCause` then
 * judges that record alone. The time of the last return to the app is shared state, kept current
 * only while `followForegroundResumes` is connected.
 */
import { currentAppState, onAppStateChange } from '@/platform/appState';
import { HEARTBEAT_SLOW_THRESHOLD_MS } from '@/services/servers/constants';
import { getLastHeartbeatAt, getLastHeartbeatDurationMs } from '@/services/servers/coordinator';
import { isSpeedTestInProgress } from '@/services/servers/speedTestSession';
import type { SlowRequestFacts } from '@/services/transport/diagnosticTools';
import type { Remover } from '@/utils/types';

const HTTP_CONTENTION_INFLIGHT_HOST_THRESHOLD = 4;
const HTTP_CONTENTION_INFLIGHT_TOTAL_THRESHOLD = 6;
const HTTP_FOREGROUND_BURST_WINDOW_MS = 3000;
/** When waiting for a token refresh takes at least this share of the time, it is the cause. */
const HTTP_SLOW_REFRESH_DOMINANT_RATIO = 0.6;
/** An older heartbeat doesn't describe the present network. */
const HTTP_HEARTBEAT_CONTEXT_MAX_AGE_MS = 60_000;

export type HttpSlowCause =
  | 'foreground_burst'
  | 'speed_test_context'
  | 'refresh_blocking'
  | 'network_degraded'
  | 'client_contention'
  | 'isolated_slow';

/** A slow request with what was going on around it. */
export interface HttpSlowObservation {
  endpoint: string;
  method: string;
  phase: SlowRequestFacts['phase'];
  totalMs: number;
  preFetchMs: number;
  transferMs?: number;
  inFlightTotal: number;
  inFlightSameHost: number;
  inFlightPeak: number;
  tokenRefreshBlocking: boolean;
  waitedForRefreshMs: number;
  heartbeatMs?: number;
  heartbeatSlow: boolean;
  speedTestInProgress: boolean;
  isForegroundBurst: boolean;
  hadRetry: boolean;
}

/**
 * Until a return has been seen, the time since then comes out infinite, so no request counts as
 * part of a burst.
 */
let lastForegroundResume = Number.NEGATIVE_INFINITY;

/** After a return to the app, many requests start at once. */
export const followForegroundResumes = (): Remover =>
  onAppStateChange((next, previous) => {
    if (next === 'active' && previous !== 'active') lastForegroundResume = Date.now();
  });

export function getHttpAppObservation() {
  const msSinceForegroundResume = Date.now() - lastForegroundResume;
  return {
    appState: currentAppState(),
    /** Infinite until the user has been away. */
    msSinceForegroundResume,
    isForegroundBurst: msSinceForegroundResume < HTTP_FOREGROUND_BURST_WINDOW_MS,
  };
}

/**
 * Without a `totalMs` in the facts, the time is measured from the start of the request up to now.
 * The two partial times are held at 0 or more, because the wall clock may be set back between two
 * readings.
 */
export function buildHttpSlowObservation(facts: SlowRequestFacts): HttpSlowObservation {
  const { endpoint, method, phase, requestStartTime, fetchInvokeTime, fetchResolvedTime } = facts;
  const now = Date.now();
  // Undefined means that the last heartbeat is too old to judge by; the network then doesn't count
  // as slow.
  const heartbeatMs =
    now - getLastHeartbeatAt() <= HTTP_HEARTBEAT_CONTEXT_MAX_AGE_MS ? getLastHeartbeatDurationMs() : undefined;
  return {
    endpoint,
    method,
    phase,
    totalMs: facts.totalMs ?? now - requestStartTime,
    preFetchMs: Math.max(0, fetchInvokeTime - requestStartTime),
    transferMs: fetchResolvedTime && Math.max(0, fetchResolvedTime - fetchInvokeTime),
    ...facts.inFlightSnapshot,
    tokenRefreshBlocking: facts.tokenRefreshBlocking,
    waitedForRefreshMs: facts.waitedForRefreshMs,
    heartbeatMs,
    heartbeatSlow: heartbeatMs !== undefined && heartbeatMs >= HEARTBEAT_SLOW_THRESHOLD_MS,
    speedTestInProgress: isSpeedTestInProgress(),
    isForegroundBurst: getHttpAppObservation().isForegroundBurst,
    hadRetry: facts.hadRetry,
  };
}

/** The first rule that holds. */
export function classifyHttpSlowCause(
  observation: Omit<HttpSlowObservation, 'endpoint' | 'method' | 'phase'>,
): HttpSlowCause {
  const { totalMs, preFetchMs, inFlightTotal, inFlightSameHost, inFlightPeak } = observation;
  // A lone request has no others to compete with, so a burst takes at least two.
  if (observation.isForegroundBurst && inFlightTotal >= 2) return 'foreground_burst';
  // Comes before the heartbeat check: when a speed test runs and the heartbeat is slow, the test
  // is named as the cause, and `report` still counts the request, which it doesn't do for
  // `network_degraded`.
  if (observation.speedTestInProgress) return 'speed_test_context';
  // Of 6000 ms in total, 4000 ms before the fetch pass the bar of 3600 ms. Without the check for
  // more than 0, a request with both times at 0 would pass as well.
  const waitedMostly = preFetchMs > 0 && preFetchMs >= HTTP_SLOW_REFRESH_DOMINANT_RATIO * totalMs;
  if (observation.tokenRefreshBlocking && waitedMostly) return 'refresh_blocking';
  if (observation.heartbeatSlow) return 'network_degraded';
  // Four requests to one host are enough, even when the total stays below six.
  const isCrowded =
    inFlightSameHost >= HTTP_CONTENTION_INFLIGHT_HOST_THRESHOLD ||
    Math.max(inFlightTotal, inFlightPeak) >= HTTP_CONTENTION_INFLIGHT_TOTAL_THRESHOLD;
  return isCrowded ? 'client_contention' : 'isolated_slow';
}
