import { sessionNumber } from '@/services/session';

export interface Turn {
  /** Aborted when a later request or a reset takes over. */
  signal: AbortSignal;
  /** No later request or reset has taken over, so this request may clear the loading flag. */
  isNewest(): boolean;
  /** Like `isNewest`, and the login is the same: the response may be used. */
  isCurrent(): boolean;
}

/** For requests of which only the latest counts: each call aborts the previous request. */
export function createTurns() {
  let newest: AbortController | undefined;
  const take = (): Turn => {
    newest?.abort();
    const mine = new AbortController();
    newest = mine;
    const session = sessionNumber(); // another number after each login and logout
    const isNewest = () => !mine.signal.aborted;
    return { signal: mine.signal, isNewest, isCurrent: () => isNewest() && session === sessionNumber() };
  };
  /** Aborts the pending request without starting another one. */
  take.abort = () => newest?.abort();
  return take;
}
