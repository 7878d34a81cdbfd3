/*
 * Counts business requests and 401 answers after a switch, and returns to the previous server when
 * the new one refuses too many. One monitor exists at a time; a new switch replaces it and its
 * counts. Both reports fetch it through `activeMonitor`, which drops it once its time is over, so
 * no timer is needed.
 */
import { type CustomApiUrl, isSameChoice, replaceServer } from '@/services/transport/chosenServer';
import { isSpeedTestExcludedEndpoint } from './excludedEndpoints';
import { addUrlToSkipList } from './skipList';
import { abortActiveSpeedTestProbes, markSpeedTestCompleted } from './speedTestSession';

const DOMAIN_SWITCH_401_MONITOR_MS = 30_000;
/**
 * Three refusals are enough by themselves. Two need at least four counted requests and a share of
 * one half: 2 of 4 rolls back, 2 of 6 doesn't.
 */
const DOMAIN_SWITCH_401_COUNT_THRESHOLD = 3;
const DOMAIN_SWITCH_401_MIN_SAMPLES = 4;
const DOMAIN_SWITCH_401_RATE_THRESHOLD = 0.5;

interface PostSwitch401Monitor {
  startedAt: number;
  previous: CustomApiUrl;
  chosen: CustomApiUrl;
  /**
   * Doesn't yet include the request whose 401 is being reported, as that one is counted
   * afterwards.
   */
  businessRequestCount: number;
  authFailureCount: number;
}

let monitor: PostSwitch401Monitor | undefined;

/** For 30 seconds after a switch: when the new server keeps answering 401, the app rolls back to the previous one. */
export function startPostSwitch401Monitor(servers: { previous: CustomApiUrl; chosen: CustomApiUrl }): void {
  monitor = { ...servers, startedAt: Date.now(), businessRequestCount: 0, authFailureCount: 0 };
}

export function stopPostSwitch401Monitor(): void {
  monitor = undefined;
}

export function reportPostSwitchBusinessRequest(endpoint: string): void {
  const active = activeMonitor(endpoint);
  if (active) active.businessRequestCount += 1;
}

/** A 401 in spite of a refreshed token. Called before `reportPostSwitchBusinessRequest` counts the request. */
export function reportPostSwitchAuthFailure(endpoint: string): void {
  const active = activeMonitor(endpoint);
  if (!active) return;
  active.authFailureCount += 1;
  if (!shouldRollbackBy401Rate(active)) return;
  // Cleared before the asynchronous rollback, so that further 401s can't start a second one;
  // `active` still holds both servers.
  stopPostSwitch401Monitor();
  executeDomainRollback(active).catch((error) =>
    console.warn('[UrlSpeedTestCoordinator] domain rollback failed:', error),
  );
}

function activeMonitor(endpoint: string): PostSwitch401Monitor | undefined {
  if (monitor && Date.now() - monitor.startedAt > DOMAIN_SWITCH_401_MONITOR_MS) stopPostSwitch401Monitor();
  return isSpeedTestExcludedEndpoint(endpoint) ? undefined : monitor;
}

function shouldRollbackBy401Rate({ authFailureCount, businessRequestCount }: PostSwitch401Monitor): boolean {
  if (authFailureCount >= DOMAIN_SWITCH_401_COUNT_THRESHOLD) return true;
  if (businessRequestCount < DOMAIN_SWITCH_401_MIN_SAMPLES) return false;
  return authFailureCount / businessRequestCount >= DOMAIN_SWITCH_401_RATE_THRESHOLD;
}

/**
 * Aborts a running speed test first, so that it can't switch in between. The refusing server is
 * then skipped for 15 minutes. If another server has been chosen since, `mayReplace` leaves that
 * choice alone.
 */
async function executeDomainRollback({ previous, chosen }: PostSwitch401Monitor): Promise<void> {
  abortActiveSpeedTestProbes();
  addUrlToSkipList(chosen.baseUrl);
  markSpeedTestCompleted();
  await replaceServer(previous, { mayReplace: (current) => isSameChoice(current, chosen), cause: 'rollback' });
}
