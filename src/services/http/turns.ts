import { sessionNumber } from '@/services/session';

export interface Turn {
  /** Ends the request when the turn is over. */
  signal: AbortSignal;
  /** Neither a later turn nor a reset has ended it: the loading flag is still this request's to clear. */
  isNewest(): boolean;
  /** The answer may be used: moreover the login is the same. */
  isCurrent(): boolean;
}

/** For requests that overtake one another: whoever takes a turn ends the one before. */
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
  /** Ends the present turn without another one. */
  take.abort = () => newest?.abort();
  return take;
}
