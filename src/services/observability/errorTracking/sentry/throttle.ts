import { addBreadcrumb, captureException, captureMessage, type SeverityLevel } from '@sentry/react-native';

const DEFAULT_COOLDOWN_MS = 15 * 60_000;
/** Shared by all reports that a lost network may have caused, so that one outage makes one issue. */
const NET_OFFLINE_CLUSTER = { key: 'net:offline_cluster', cooldownMs: 10 * 60_000 };

/** When something was last reported under each key. */
const lastReports = new Map<string, number>();

const isFree = (key: string, cooldownMs: number) => Date.now() - (lastReports.get(key) ?? 0) >= cooldownMs;
const take = (key: string) => void lastReports.set(key, Date.now());

/** True when the key's cooldown is over, and then starts the next one. */
function tryConsumeSentryDedupeSlot(key: string, cooldownMs = DEFAULT_COOLDOWN_MS): boolean {
  if (!isFree(key, cooldownMs)) return false;
  take(key);
  return true;
}

/**
 * For a report that a lost network may have caused. When it is suppressed because the outage was already reported, its
 * own cooldown doesn't start.
 */
export function tryConsumePrimaryAndNetClusterSlots(
  key: string,
  cooldownMs = DEFAULT_COOLDOWN_MS,
): 'ok' | 'primary_blocked' | 'secondary_blocked' {
  if (!isFree(key, cooldownMs)) return 'primary_blocked';
  if (!isFree(NET_OFFLINE_CLUSTER.key, NET_OFFLINE_CLUSTER.cooldownMs)) return 'secondary_blocked';
  take(key);
  take(NET_OFFLINE_CLUSTER.key);
  return 'ok';
}

interface ThrottledCaptureOptions {
  dedupeKey: string;
  cooldownMs?: number;
  tags: Record<string, string>;
  fingerprint: string[];
}

interface ThrottledMessageOptions extends ThrottledCaptureOptions {
  level?: SeverityLevel;
  extra?: Record<string, unknown>;
  /** Added only when the message is sent. */
  breadcrumb?: { message: string; data: Record<string, unknown> };
}

/** True when the message was sent. */
export function captureThrottledMessage(message: string, options: ThrottledMessageOptions): boolean {
  const { dedupeKey, cooldownMs, breadcrumb, level = 'warning', ...context } = options;
  if (!tryConsumeSentryDedupeSlot(dedupeKey, cooldownMs)) return false;
  if (breadcrumb) addBreadcrumb({ category: 'http', level, ...breadcrumb });
  captureMessage(message, { level, ...context });
  return true;
}

export function captureThrottledException(
  error: unknown,
  { dedupeKey, cooldownMs, ...context }: ThrottledCaptureOptions,
): void {
  if (tryConsumeSentryDedupeSlot(dedupeKey, cooldownMs)) captureException(error, context);
  else addBreadcrumb({ category: 'websocket', message: 'ws_issue_throttled', data: { dedupe_key: dedupeKey } });
}
