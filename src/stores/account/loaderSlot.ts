import { createTurns } from '@/services/http/turns';
import type { QuietRequest } from '@/services/http/types';

/** Whose data a loader loads: the user's, or that of the selected trade account. */
type Owner = 'user' | 'selectedAccount';

const aborts: Record<Owner, (() => void)[]> = { user: [], selectedAccount: [] };

/**
 * A quiet load (a poll) shares the request that is already running. If each poll aborted the one before, none would
 * complete on a slow network.
 */
export function joinedByPolls<Request extends QuietRequest, Result>(load: (request: Request) => Promise<Result>) {
  let latest: Promise<Result> | undefined;
  return (request = {} as Request): Promise<Result> => {
    if (request.isQuiet && latest) return latest;
    const mine = load(request).finally(() => {
      if (latest === mine) latest = undefined;
    });
    latest = mine;
    return mine;
  };
}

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
