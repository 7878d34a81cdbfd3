/*
 * Reports slow HTTP requests to Sentry. The facts from the HTTP client are first combined with the
 * app's state and a likely cause, and a breadcrumb is left. Requests reported as still in flight
 * get no more than that; stuck and completed ones go through `report`, which sends an issue, adds
 * to the stage's aggregate or stops at the breadcrumb, depending on the cause and on the throttle.
 */
import { addBreadcrumb } from '@sentry/react-native';
import type { SlowRequestFacts } from '@/services/transport/diagnosticTools';
import { Aggregate, byEndpoint, countEach, methodsOf, windowOf } from './Aggregate';
import {
  buildHttpSlowObservation,
  classifyHttpSlowCause,
  type HttpSlowCause,
  type HttpSlowObservation,
} from './slowRequest';
import { captureThrottledMessage } from './throttle';

const ISOLATED_COOLDOWN_MS = 5 * 60_000;
const AGGREGATE_COOLDOWN_MS = 60_000;

interface SlowRequest extends HttpSlowObservation {
  cause: HttpSlowCause;
}

/**
 * Builds the summary of requests that got no issue of their own. The name is part of both the
 * throttle key and the fingerprint, so the summaries of stuck and of completed requests neither
 * block each other nor share an issue.
 */
const aggregateOf = (name: 'inflight' | 'completed', phase: string, label: string) =>
  new Aggregate<SlowRequest>((requests) => {
    const total = requests.length;
    const peak = Math.max(...requests.map(({ inFlightPeak }) => inFlightPeak));
    captureThrottledMessage(`接口慢请求聚合（${label}）：${total} 次`, {
      dedupeKey: `http:slow_${name}_aggregate_flush`,
      cooldownMs: AGGREGATE_COOLDOWN_MS,
      fingerprint: ['client', 'http', `slow_${name}`, 'aggregate'],
      tags: { http_phase: phase },
      extra: {
        endpoint_counts_json: JSON.stringify(countEach(requests.map(({ endpoint }) => endpoint))),
        endpoint_methods_json: JSON.stringify(byEndpoint(requests, methodsOf)),
        cause_counts_json: JSON.stringify(countEach(requests.map(({ cause }) => cause))),
        in_flight_peak_max: peak,
        ...windowOf(requests),
        suppressed_total: total,
      },
      breadcrumb: {
        message: `HTTP 慢请求聚合上报（${label}同窗累计）`,
        data: { suppressed_total: total, in_flight_peak_max: peak },
      },
    });
  });

/**
 * What differs between stuck and completed requests. Each stage has its own throttle key, but the
 * fingerprint of an isolated request names the endpoint and not the stage, so both stages land in
 * the same issue for that endpoint.
 */
interface Stage {
  breadcrumb: string;
  message: string;
  phase: string;
  dedupeKey: string;
  aggregate: Aggregate<SlowRequest>;
}

const stuck: Stage = {
  breadcrumb: '接口超过 10 秒仍未返回（卡住）',
  message: '接口请求超过 10 秒仍未返回（卡住）',
  phase: 'slow_stuck',
  dedupeKey: 'http:slow_stuck_global',
  aggregate: aggregateOf('inflight', 'slow_aggregate', '进行中'),
};

const completed: Stage = {
  breadcrumb: '接口完成但耗时超过 5 秒',
  message: '接口请求完成但超过 5 秒（孤立慢）',
  phase: 'slow_completed',
  dedupeKey: 'http:slow_completed_isolated',
  aggregate: aggregateOf('completed', 'slow_completed_aggregate', '完成后'),
};

/** A slow request without an external cause is an issue of its own; the others are aggregated. */
function report(facts: SlowRequestFacts, { breadcrumb, message, phase, dedupeKey, aggregate }: Stage): boolean {
  const request = observe(facts);
  const { endpoint, method, cause } = request;
  leaveTrace(breadcrumb, request);
  // A slow network explains the delay, so the breadcrumb is enough. False also tells the caller of
  // the stuck report that the completion may still be reported.
  if (cause === 'network_degraded') return false;
  const isIssue =
    cause === 'isolated_slow' &&
    captureThrottledMessage(message, {
      dedupeKey,
      cooldownMs: ISOLATED_COOLDOWN_MS,
      tags: { api_method: method, http_phase: phase, http_slow_cause: cause },
      fingerprint: ['client', 'http', 'slow', 'isolated', endpoint],
      extra: { ...circumstancesOf(request), api_endpoint: endpoint, method },
    });
  // When two isolated requests get stuck a minute apart, the first becomes an issue; the second
  // meets the five-minute cooldown and is counted here instead of being lost.
  if (!isIssue) aggregate.add(request);
  return true;
}

export const reportHttpSlowInFlight = (facts: SlowRequestFacts): void =>
  leaveTrace('接口超过 5 秒仍未完成（进行中，仅记录）', observe(facts));

/** True when it was reported or counted: its completion is then not reported again. */
export const reportHttpSlowStuck = (facts: SlowRequestFacts): boolean => report(facts, stuck);

export const reportHttpSlowCompleted = (facts: SlowRequestFacts): void => void report(facts, completed);

/**
 * Takes the surroundings once per report, so that breadcrumb, issue and aggregate describe the
 * same moment.
 */
function observe(facts: SlowRequestFacts): SlowRequest {
  const observation = buildHttpSlowObservation(facts);
  return { ...observation, cause: classifyHttpSlowCause(observation) };
}

function leaveTrace(message: string, request: SlowRequest): void {
  // This `phase` comes from the HTTP client's facts; it isn't the `phase` of the stage, which tags
  // the issue.
  const { endpoint, method, phase } = request;
  const data = { api_endpoint: endpoint, method, http_phase: phase, ...circumstancesOf(request) };
  addBreadcrumb({ category: 'http', level: 'warning', message, data });
}

const circumstancesOf = (request: SlowRequest) => ({
  http_slow_cause: request.cause,
  total_ms: request.totalMs,
  pre_fetch_ms: request.preFetchMs,
  transfer_ms: request.transferMs,
  in_flight_total: request.inFlightTotal,
  in_flight_same_host: request.inFlightSameHost,
  in_flight_peak: request.inFlightPeak,
  token_refresh_blocking: request.tokenRefreshBlocking,
  waited_for_refresh_ms: request.waitedForRefreshMs,
  heartbeat_ms: request.heartbeatMs,
  heartbeat_slow: request.heartbeatSlow,
  speed_test_in_progress: request.speedTestInProgress,
  foreground_burst: request.isForegroundBurst,
  had_retry: request.hadRetry,
});
