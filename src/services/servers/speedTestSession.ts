import { createEvent } from '@/utils/event';
import { monotonicNow } from '@/utils/monotonicTime';

let running: AbortController | undefined;
let lastCompletion = Number.NEGATIVE_INFINITY;
const changes = createEvent();

function setRunning(next: AbortController | undefined): void {
  running?.abort();
  running = next;
  changes.emit();
}

/** Starts a speed test and aborts one that still runs. The signal is for the new test and its probes. */
export function beginSpeedTestSession(): AbortSignal {
  const session = new AbortController();
  setRunning(session);
  return session.signal;
}

/** Does nothing for a test that was replaced. */
export function endSpeedTestSession(signal: AbortSignal): void {
  if (running?.signal === signal) setRunning(undefined);
}

export const abortActiveSpeedTestProbes = (): void => setRunning(undefined);

export const isSpeedTestInProgress = (): boolean => running !== undefined;

/** Subscribes to the start and end of tests. */
export const onSpeedTestChange = changes.on;

/** Starts the cooldown, during which only the user starts another test. */
export function markSpeedTestCompleted(): void {
  lastCompletion = monotonicNow();
}

export const timeSinceSpeedTest = (): number => monotonicNow() - lastCompletion;
