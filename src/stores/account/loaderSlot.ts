import { createTurns } from '@/services/http/turns';
import type { QuietRequest } from '@/services/http/types';

/** Whose data a loader loads: the user's, or that of the selected trade account. */
type Owner = 'user' | 'selectedAccount';

const aborts: Record<Owner, (() => void)[]> = { user: [], selectedAccount: [] };

/**
 * A load that replaces another one: the response to that may be older than the reason to load again. The replaced one
 * resolves like the newer one, so that its caller doesn't take it for failed.
 */
export function replacing<Request extends QuietRequest, Result>(load: (request: Request) => Promise<Result>) {
  let latest: { isQuiet: boolean; answer: Promise<Result> } | undefined;
  return (request = {} as Request): Promise<Result> => {
    // A load that replaces one the user asked for also reports failures.
    const isMineQuiet = (request.isQuiet ?? false) && (latest?.isQuiet ?? true);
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
