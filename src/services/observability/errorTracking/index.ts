import { onUncaughtError, onUnhandledRejection } from '@/platform/uncaughtErrors';
import { removerOf } from '@/utils/removerOf';
import type { Remover } from '@/utils/types';
import type { TrackedContext } from './sentry/contexts';
import { resolveSentryFromSystemVariable, type TrackingVariables } from './settings';

/** Large, so it loads only once the server has asked for reports; nothing else may import from its folder. */
const loadTracker = () => import('./sentry');

type Tracker = Awaited<ReturnType<typeof loadTracker>>;

let active: { dsn: string; tracker: Tracker } | undefined;
/** Who uses the app, remembered for a tracker that starts later. */
const context: TrackedContext = {};
/** One step after another, so that the last configuration wins. */
let steps = Promise.resolve();

const MAX_EARLY_FAILURES = 20;
/** Errors from before the first configuration, which says whether to report them. */
let earlyFailures: unknown[] = [];
let stopWatching: Remover | undefined;

/**
 * Collects the errors of the start for the tracker, which loads later. The first configuration decides whether they are
 * reported.
 */
export function watchStart(): void {
  stopWatching = removerOf([
    onUncaughtError(({ error }) => reportFailure(error)),
    onUnhandledRejection(reportFailure),
    () => {
      stopWatching = undefined;
    },
  ]);
}

/** For failures that the app has caught, such as a crash while rendering; the tracker catches all others itself. */
export function reportFailure(error: unknown): void {
  if (active) active.tracker.captureException(error);
  else if (stopWatching && earlyFailures.length < MAX_EARLY_FAILURES) earlyFailures.push(error);
}

/** Starts, stops or moves the reporting of failures as the server's configuration says. */
export function applySentryFromSystemVariable(variables: TrackingVariables): void {
  setContext({ clientId: typeof variables.clientId === 'string' ? variables.clientId.trim() : '' });
  const dsn = resolveSentryFromSystemVariable(variables);
  steps = steps.then(() => followConfiguration(dsn)).catch((error) => console.error('[Sentry] 配置同步失败:', error));
}

/** Without a user name there is no login. */
export const applySentryUserContext = (user: NonNullable<TrackedContext['user']>): void => setContext({ user });

function setContext(change: TrackedContext): void {
  Object.assign(context, change);
  active?.tracker.writeContexts(context);
}

async function followConfiguration(dsn: string | undefined): Promise<void> {
  await reportTo(dsn);
  stopWatching?.();
  for (const error of earlyFailures) active?.tracker.captureException(error);
  earlyFailures = [];
}

async function reportTo(dsn: string | undefined): Promise<void> {
  if (dsn === active?.dsn) return;
  const before = active;
  active = undefined;
  await before?.tracker.stopTracking();
  if (!dsn) return;
  const tracker = await loadTracker();
  await tracker.startTracking(dsn);
  tracker.writeContexts(context);
  active = { dsn, tracker };
}
