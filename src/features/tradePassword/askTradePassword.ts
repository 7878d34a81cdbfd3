import { Keyboard } from 'react-native';
import { create } from 'zustand';
import type { PasswordAccount } from '@/services/credentials/tradePassword';
import { forcedLogout } from '@/services/session';
import type { Id } from '@/utils/id';

export interface TradePasswordRequest {
  /** Whose trade password it is. */
  account: PasswordAccount;
  title?: string;
  desc?: string;
  /** The name of the capital account. A trade account's name comes with `account`. */
  capitalName?: Id;
  /** The right password also makes the balances visible for 30 minutes. */
  unlocksBalance?: boolean;
}

export interface TradePasswordQuestion extends TradePasswordRequest {
  id: number;
  /** Aborted when the dialog closes, so that a late response is ignored. */
  signal: AbortSignal;
  /** Closes the dialog. Only the first answer counts. */
  answer: (isGiven: boolean) => void;
}

export const useTradePasswordStore = create<{ question?: TradePasswordQuestion }>(() => ({}));

let lastId = 0;

/**
 * Asks for the six-digit trade password before a guarded action. Resolves to true after the right one, and to false
 * when the dialog is closed, the page is left, the login ends, or another question replaces this one. After a forced
 * logout it shows nothing, since it would cover the message.
 */
export function askTradePassword(request: TradePasswordRequest): Promise<boolean> {
  dismissTradePassword();
  if (forcedLogout()) return Promise.resolve(false);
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

/** Closes the dialog, if it is open, and answers no. For example when its page is left. */
export const dismissTradePassword = (): void => useTradePasswordStore.getState().question?.answer(false);
