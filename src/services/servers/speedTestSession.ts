import { createEvent } from '@/utils/event';
import { steadyNow } from '@/utils/steadyTime';

let running: AbortController | undefined;
let lastCompletion = Number.NEGATIVE_INFINITY;
const changes = createEvent();

function setRunning(next: AbortController | undefined): void {
  running?.abort();
  running = next;
  changes.emit();
}

/** Starts a speed test in place of one that still runs. The signal tells its probes, and itself, to stop. */
export function beginSpeedTestSession(): AbortSignal {
  const session = new AbortController();
  setRunning(session);
  return session.signal;
}

/** An overtaken test ends nothing. */
export function endSpeedTestSession(signal: AbortSignal): void {
  if (running?.signal === signal) setRunning(undefined);
}

export const abortActiveSpeedTestProbes = (): void => setRunning(undefined);

export const isSpeedTestInProgress = (): boolean => running !== undefined;

/** Tells whenever a test has started or ended. */
export const onSpeedTestChange = changes.on;

/** The choice of server has just been looked into: for a while, nothing but the user starts another test. */
export function markSpeedTestCompleted(): void {
  lastCompletion = steadyNow();
}

export const timeSinceSpeedTest = (): number => steadyNow() - lastCompletion;
