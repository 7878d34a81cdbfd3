import { sessionNumber } from '@/services/session';

export interface Turn {
  /** Aborted when a later request or a reset takes over. */
  signal: AbortSignal;
  /** Neither a later turn nor a reset has ended it: the loading flag is still this request's to clear. */
  isNewest(): boolean;
  /** The answer may be used: moreover the login is the same. */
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
