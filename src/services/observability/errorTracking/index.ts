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

/** Starts, stops or moves the reporting of failures as the server's configuration says. */
export function applySentryFromSystemVariable(variables: TrackingVariables): void {
  setContext({ clientId: typeof variables.clientId === 'string' ? variables.clientId.trim() : '' });
  const dsn = resolveSentryFromSystemVariable(variables);
  steps = steps.then(() => reportTo(dsn)).catch((error) => console.error('[Sentry] 配置同步失败:', error));
}

/** Without a user name nobody is logged in. */
export const applySentryUserContext = (user: NonNullable<TrackedContext['user']>): void => setContext({ user });

function setContext(change: TrackedContext): void {
  Object.assign(context, change);
  active?.tracker.writeContexts(context);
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
