import { Keyboard } from 'react-native';
import { create } from 'zustand';
import type { PasswordAccount } from '@/services/credentials/tradePassword';

export interface TradePasswordRequest {
  /** Whose trade password it is. */
  account: PasswordAccount;
  title?: string;
  desc?: string;
  /** Names the capital account; a trade account has a name of its own. */
  capitalName?: string;
  /** The right password also unlocks the view of the balances. */
  unlocksBalance?: boolean;
}

export interface TradePasswordQuestion extends TradePasswordRequest {
  id: number;
  /** Aborted with the answer: a password that comes later does nothing any more. */
  signal: AbortSignal;
  /** Closes the dialog. Only the first answer counts. */
  answer: (isGiven: boolean) => void;
}

export const useTradePasswordStore = create<{ question?: TradePasswordQuestion }>(() => ({}));

let lastId = 0;

/**
 * Asks for the six-digit trade password before a guarded action. Resolves to whether the right one was given: closing the
 * dialog, leaving the page and the end of the login answer no, and so does the next question.
 */
export function askTradePassword(request: TradePasswordRequest): Promise<boolean> {
  dismissTradePassword();
  lastId += 1;
  const id = lastId;
  const opening = new AbortController();
  return new Promise((resolve) => {
    const answer = (isGiven: boolean) => {
      if (opening.signal.aborted) return;
      opening.abort();
      Keyboard.dismiss();
      useTradePasswordStore.setState({ question: undefined });
      resolve(isGiven);
    };
    useTradePasswordStore.setState({ question: { ...request, id, signal: opening.signal, answer } });
  });
}

/** Answers the open question, if any, with no, because the page it belongs to has gone. */
export const dismissTradePassword = (): void => useTradePasswordStore.getState().question?.answer(false);
