import type { AvailableServer } from '@/config/availableServers';
import { isSameServer, normalizeBaseUrl } from '@/services/transport/baseUrl';
import {
  BUILD_SERVER,
  type CustomApiUrl,
  getApiUrl,
  getAvailableServers,
  isSameChoice,
} from '@/services/transport/chosenServer';
import { SPEED_TEST_TIMEOUT_MS } from './constants';
import { probeServer, validateTokenOnUrl } from './serverProbe';
import { switchServer } from './serverSwitch';
import { addUrlToSkipList, isUrlSkipped } from './skipList';
import { incrementAllSlowRound, resetAllSlowRound } from './slowNetwork';
import { beginSpeedTestSession, endSpeedTestSession, markSpeedTestCompleted } from './speedTestSession';

/** The build's own server is preferred unless it is more than this much slower. */
const PREFER_PRIMARY_MARGIN_MS = 500;

/** Why a test runs: trouble with the heartbeat or with slow requests, or anything else. */
export type SpeedTestReason = 'heartbeat' | 'slow-request' | 'active';

type Server = Pick<CustomApiUrl, 'baseUrl' | 'docUrl'>;

export interface SpeedTestCandidate extends Server {
  ms: number;
}

/** One test and its starting point. `step` awaits a promise and throws if the test was aborted meanwhile. */
interface SpeedTest {
  signal: AbortSignal;
  step<Result>(work: Promise<Result>): Promise<Result>;
  inUse: CustomApiUrl;
}

/**
 * Measures the response times of the servers and switches to a better one. A newer test, a manual choice and the end of
 * the login each abort it. Never rejects.
 */
export async function startUrlTest(reason: SpeedTestReason = 'active'): Promise<void> {
  const signal = beginSpeedTestSession();
  const step = async <Result>(work: Promise<Result>): Promise<Result> => {
    const result = await work;
    if (signal.aborted) throw new Error('The speed test was aborted');
    return result;
  };
  try {
    const inUse = await step(getApiUrl());
    if (inUse.source === 'audit') return;
    const servers = await step(getAvailableServers());
    if (servers.length > 0) await testServers({ signal, step, inUse }, servers, reason);
  } catch (error) {
    if (!signal.aborted) console.error('URL speed test failed:', error);
  } finally {
    endSpeedTestSession(signal);
  }
}

async function testServers(test: SpeedTest, servers: AvailableServer[], reason: SpeedTestReason): Promise<void> {
  const ownTime = await test.step(timeOf(test.inUse, test.signal));
  const isPrimary = isSameServer(test.inUse.baseUrl, BUILD_SERVER.baseUrl);
  if (ownTime !== undefined && isPrimary && reason !== 'heartbeat') {
    resetAllSlowRound();
    return;
  }
  if (ownTime === undefined || isPrimary) await moveToBestOf(servers, test);
  else await returnToPrimary(test, ownTime);
  markSpeedTestCompleted();
}

/** Response time; undefined after a timeout or an error response. */
async function timeOf({ baseUrl }: Server, signal: AbortSignal): Promise<number | undefined> {
  const { ok, durationMs } = await probeServer(baseUrl, { signal });
  return ok && durationMs < SPEED_TEST_TIMEOUT_MS ? durationMs : undefined;
}

/** Another server works well, but the build's own may be clearly faster again. */
async function returnToPrimary(test: SpeedTest, ownTime: number): Promise<void> {
  const primaryTime = await test.step(timeOf(BUILD_SERVER, test.signal));
  if (primaryTime !== undefined && primaryTime + PREFER_PRIMARY_MARGIN_MS < ownTime) await moveTo(BUILD_SERVER, test);
}

async function moveToBestOf(servers: AvailableServer[], test: SpeedTest): Promise<void> {
  const candidates = buildCandidates(servers, test.inUse.baseUrl);
  if (candidates.length === 0) console.warn('[UrlSpeedTest] no backup candidates to probe');
  let pool: SpeedTestCandidate[] = [];
  for (const candidate of candidates) {
    const ms = await test.step(timeOf(candidate, test.signal));
    if (ms !== undefined) pool.push({ ...candidate, ms });
  }
  if (pool.length === 0) incrementAllSlowRound();
  for (let best = selectBestCandidate(pool); best; best = selectBestCandidate(pool)) {
    if (await moveTo(best, test)) return;
    const refused = best;
    pool = pool.filter((candidate) => candidate !== refused);
  }
}

/** False when the server refuses the user's login; it is then skipped for a while. */
async function moveTo({ baseUrl, docUrl }: Server, test: SpeedTest): Promise<boolean> {
  if (!(await test.step(validateTokenOnUrl(baseUrl, test.signal)))) {
    addUrlToSkipList(baseUrl);
    return false;
  }
  const isStillInUse = (current: CustomApiUrl) => !test.signal.aborted && isSameChoice(current, test.inUse);
  await switchServer({ baseUrl, docUrl, source: 'speedTest' }, isStillInUse);
  return true;
}

/** The build's own server and the listed ones, each once, without the one in use and those that refused the login. */
export function buildCandidates(servers: AvailableServer[], inUse: string): Server[] {
  const seen = new Set(['', normalizeBaseUrl(inUse)]);
  const listed = servers.map(({ API_BASE_URL, API_DOC_URL }) => ({ baseUrl: API_BASE_URL, docUrl: API_DOC_URL }));
  return [BUILD_SERVER, ...listed].filter(({ baseUrl }) => {
    const key = normalizeBaseUrl(baseUrl);
    if (seen.has(key) || isUrlSkipped(baseUrl)) return false;
    seen.add(key);
    return true;
  });
}

/** The fastest, the earlier one of equals; the build's own when it is hardly slower. */
export function selectBestCandidate(pool: readonly SpeedTestCandidate[]): SpeedTestCandidate | undefined {
  const fastest = pool.reduce<SpeedTestCandidate | undefined>(
    (best, candidate) => (best && best.ms <= candidate.ms ? best : candidate),
    undefined,
  );
  const primary = pool.find(({ baseUrl }) => isSameServer(baseUrl, BUILD_SERVER.baseUrl));
  return primary && fastest && primary.ms - fastest.ms <= PREFER_PRIMARY_MARGIN_MS ? primary : fastest;
}
