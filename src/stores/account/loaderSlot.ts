import { createTurns } from '@/services/http/turns';
import type { LoadRequest } from '@/services/http/types';

/** Whose data a loader loads: the user's, or that of the selected trade account. */
type Owner = 'user' | 'selectedAccount';

const aborts: Record<Owner, (() => void)[]> = { user: [], selectedAccount: [] };

/**
 * A poll shares the request that is already running. If each poll aborted the one before, none would complete on a slow
 * network. Any other load replaces it, since the response may be older than the reason to load again. The replaced one
 * then resolves like the newer one, so that its caller doesn't take it for failed.
 */
export function joinedByPolls<Request extends LoadRequest, Result>(load: (request: Request) => Promise<Result>) {
  let latest: { isQuiet: boolean; answer: Promise<Result> } | undefined;
  return (request = {} as Request): Promise<Result> => {
    const { isPoll = false, isQuiet = isPoll } = request;
    if (isPoll && latest) return latest.answer;
    // A load that replaces one the user asked for also reports failures.
    const isMineQuiet = isQuiet && (latest?.isQuiet ?? true);
    const answer = load({ ...request, isQuiet: isMineQuiet })
      .finally(() => {
        if (latest === mine) latest = undefined;
      })
      .then((result) => latest?.answer ?? result);
    const mine = { isQuiet: isMineQuiet, answer };
    latest = mine;
    return answer;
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
