import { createTurns } from '@/services/http/turns';

/** Whose data a loader loads: the user's, or that of the selected trade account. */
type Owner = 'user' | 'selectedAccount';

const aborts: Record<Owner, (() => void)[]> = { user: [], selectedAccount: [] };

/**
 * Like `createTurns`, for one loader of the account store. `abortLoaders` aborts its request when the owner's data is
 * reset.
 */
export function createLoaderSlot(owner: Owner = 'user') {
  const takeTurn = createTurns();
  aborts[owner].push(takeTurn.abort);
  return takeTurn;
}

/**
 * Aborts all requests for an owner's data, so that no late response fills the store after a reset or another selection.
 */
export function abortLoaders(owner: Owner): void {
  for (const abort of aborts[owner]) abort();
}
