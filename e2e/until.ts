import assert from 'node:assert/strict';
import { setTimeout as sleep } from 'node:timers/promises';

const PATIENCE_MS = 30_000;

/**
 * Polls until `look` finds something, and fails after a while. `between` is what to do before the next look, such as
 * scrolling on. `what` names the missing thing.
 */
export async function until<Found>(
  what: string | (() => string),
  look: () => Found | Promise<Found>,
  between: () => Promise<unknown> = () => sleep(50),
): Promise<NonNullable<Found>> {
  for (const end = Date.now() + PATIENCE_MS; ; await between()) {
    const found = await look();
    if (found) return found;
    if (Date.now() > end) assert.fail(`No ${typeof what === 'string' ? what : what()}`);
  }
}
