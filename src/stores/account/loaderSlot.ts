import { sessionNumber } from '@/services/session';

export interface Turn {
  /** Ends the request when the turn is over. */
  signal: AbortSignal;
  /** Neither a later turn nor a reset has ended it: the loading flag is still this load's to clear. */
  isNewest(): boolean;
  /** The answer may be stored: moreover the login is the same, and so is the owner of the data. */
  isCurrent(): boolean;
}

const slots = new Set<() => void>();

/**
 * The place of one loader; whoever takes a turn ends the one before. `ownerOf` tells whose data is asked for, such as the
 * selected account: when the user has chosen another by the time of the answer, the answer is worth nothing.
 */
export function createLoaderSlot(ownerOf: () => unknown = () => null): () => Turn {
  let newest: AbortController | undefined;
  slots.add(() => newest?.abort());
  return () => {
    newest?.abort();
    const mine = new AbortController();
    newest = mine;
    const session = sessionNumber();
    const owner = ownerOf();
    const isNewest = () => !mine.signal.aborted;
    return {
      signal: mine.signal,
      isNewest,
      isCurrent: () => isNewest() && session === sessionNumber() && owner === ownerOf(),
    };
  };
}

/** Ends every turn of every loader, so that nothing asked for before fills the store after a reset. */
export function abortLoaders(): void {
  for (const abort of slots) abort();
}
