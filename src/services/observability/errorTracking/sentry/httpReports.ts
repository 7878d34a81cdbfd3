/*
 * Turns failed HTTP requests into Sentry breadcrumbs and throttled issues. Client errors other
 * than 404 and transport failures leave a breadcrumb at once, and some of them also become an
 * issue; 5xx answers are collected and reach Sentry as one summary when the aggregate hands them
 * over. Fingerprints start with `client`, which puts these events under the hourly limit that
 * `beforeSend` applies.
 */
import { addBreadcrumb, captureException, type SeverityLevel } from '@sentry/react-native';
import { Aggregate, byEndpoint, countEach, methodsOf, windowOf } from './Aggregate';
import { captureThrottledMessage, tryConsumePrimaryAndNetClusterSlots } from './throttle';

const CLIENT_ERROR_COOLDOWN_MS = 5 * 60_000;
const AGGREGATE_COOLDOWN_MS = 60_000;

interface RequestName {
  endpoint: string;
  method: string;
}

/** Statuses that are reported as an issue; the others only leave a breadcrumb. */
const CLIENT_ISSUES: Partial<Record<number, string>> = { 403: '权限不足', 429: '请求被限流' };

export function reportHttp4xxStatus(status: number, { endpoint, method }: RequestName): void {
  // A 404 leaves no trace at all, not even a breadcrumb.
  if (status === 404) return;
  const isEndOfLogin = status === 498 || status === 499;
  addHttpBreadcrumb(clientErrorText(status), isEndOfLogin ? 'info' : 'warning', {
    api_endpoint: endpoint,
    method,
    http_status: String(status),
  });
  const issue = CLIENT_ISSUES[status];
  if (!issue) return;
  // The key holds the status but not the endpoint: after a 403 on one endpoint, a 403 on another
  // within five minutes stays a breadcrumb, while a 429 still gets through.
  captureThrottledMessage(`HTTP ${status} ${issue}`, {
    dedupeKey: `http:4xx_${status}`,
    cooldownMs: CLIENT_ERROR_COOLDOWN_MS,
    tags: { api_method: method, http_phase: 'client_error', http_status: String(status) },
    fingerprint: ['client', 'http', String(status), endpoint],
  });
}

const CLIENT_ERRORS: Partial<Record<number, string>> = {
  401: 'Unauthorized',
  403: 'Forbidden',
  429: 'Too Many Requests',
  498: '账号态变更（多端/后台改号）',
  499: '账号态变更（多端/后台改号）',
};

const clientErrorText = (status: number) => `HTTP ${status} ${CLIENT_ERRORS[status] ?? 'Client Error'}`;

const serverErrors = new Aggregate<RequestName & { status: number }>((answers) => {
  const total = answers.length;
  const endpoints = byEndpoint(answers, (own) => ({
    count: own.length,
    byStatus: countEach(own.map(({ status }) => status)),
    methods: methodsOf(own),
  }));
  captureThrottledMessage(`HTTP 5xx 聚合：${total} 次`, {
    dedupeKey: 'http:5xx_aggregate_flush',
    cooldownMs: AGGREGATE_COOLDOWN_MS,
    fingerprint: ['client', 'http', 'server_error', 'aggregate'],
    tags: { http_phase: 'server_error_aggregate' },
    level: 'error',
    extra: { by_endpoint_json: JSON.stringify(endpoints), ...windowOf(answers), total },
    breadcrumb: { message: 'HTTP 5xx 聚合上报（同窗累计）', data: { total } },
  });
});

export const bumpHttp5xxAggregate = (endpoint: string, status: number, method: string): void =>
  serverErrors.add({ endpoint, status, method });

/** The request got no response, most likely because there is no network. */
export function reportHttpTransportFailure(
  error: unknown,
  { endpoint, method }: RequestName,
  tags?: Record<string, string>,
): void {
  // Written before the capture, so that the issue carries it too.
  addHttpBreadcrumb('HTTP 请求失败（网络不可用或传输异常）', 'error', { api_endpoint: endpoint, method });
  // A socket channel given up at minute 0 takes the shared network slot, so a transport failure at
  // minute 3 yields `secondary_blocked`. That leaves its own key free, and a failure after minute
  // 10 can be reported.
  const outcome = tryConsumePrimaryAndNetClusterSlots('http:transport_failure');
  if (outcome === 'ok') {
    captureException(error instanceof Error ? error : new Error(String(error)), {
      tags: { network_root: 'unavailable', api_method: method, ...tags },
      fingerprint: ['client', 'network_unavailable', 'http'],
    });
    return;
  }
  const reason =
    outcome === 'primary_blocked'
      ? 'HTTP 传输失败已按 http:transport_failure 节流'
      : 'HTTP 传输失败因跨通道 net 槽已占用而省略 Issue';
  addHttpBreadcrumb(reason, 'info', { api_endpoint: endpoint });
}

const addHttpBreadcrumb = (message: string, level: SeverityLevel, data: Record<string, string>) =>
  addBreadcrumb({ category: 'http', message, level, data });
