import { createTurns } from '@/services/http/turns';

/** Whose data a loader fills in: the user's, or that of the trade account that he has selected. */
type Owner = 'user' | 'selectedAccount';

const aborts: Record<Owner, (() => void)[]> = { user: [], selectedAccount: [] };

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
