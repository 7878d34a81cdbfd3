import { createTurns } from '@/services/http/turns';

const slots = new Set<() => void>();

/** The turns of one loader of the account store; a reset of the store ends them all. */
export function createLoaderSlot(ownerOf?: () => unknown) {
  const takeTurn = createTurns(ownerOf);
  slots.add(takeTurn.abort);
  return takeTurn;
}

/** Ends every turn of every loader, so that nothing asked for before fills the store after a reset. */
export function abortLoaders(): void {
  for (const abort of slots) abort();
}
