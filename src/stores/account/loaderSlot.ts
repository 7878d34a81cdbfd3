import { createTurns } from '@/services/http/turns';
import type { CallOptions } from '@/services/http/types';

/** Whose data a loader fills in: the user's, or that of the trade account that he has selected. */
type Owner = 'user' | 'selectedAccount';

const aborts: Record<Owner, (() => void)[]> = { user: [], selectedAccount: [] };

/** Of a failed load that only a poll wanted, the customer hears nothing. */
export type QuietRequest = Pick<CallOptions, 'isQuiet'>;

/**
 * A quiet load joins the one that is under way. Aborting that would only make it longer, and on a slow network two polls
 * would keep each other from ever getting an answer.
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

/** The turns of one loader of the account store. They end when the store forgets the owner's data. */
export function createLoaderSlot(owner: Owner = 'user') {
  const takeTurn = createTurns();
  aborts[owner].push(takeTurn.abort);
  return takeTurn;
}

/** Ends what is being loaded for an owner, so that no late answer fills the store after a reset or another selection. */
export function abortLoaders(owner: Owner): void {
  for (const abort of aborts[owner]) abort();
}
