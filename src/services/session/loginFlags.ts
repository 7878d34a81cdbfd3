import type { Remover } from '@/utils/types';
import { parseSecret } from './parseSecret';

/** The pages that need no login, with their names in `currentPageName`. */
export const LOGIN_PAGES = ['Login', 'RegisteredScreen', 'ForgotPassword'];

/** What code outside every screen must know of the login: which page is shown, and whether the server ended it. */
export interface LoginFlags {
  /** A login page is on screen; true until another page is reported. */
  nowInLoginPage: boolean;
  currentPageName: string;
  /** The account has logged in on another device. */
  multipleLogin: boolean;
  multipleLoginMsg: string;
  /** The account was changed in the back office. */
  modifyAccountInBackend: boolean;
  modifyAccountInBackendMsg: string;
}

const initialFlags: LoginFlags = {
  nowInLoginPage: true,
  currentPageName: '',
  multipleLogin: false,
  multipleLoginMsg: '',
  modifyAccountInBackend: false,
  modifyAccountInBackendMsg: '',
};

type Key = keyof LoginFlags;

const flags = { ...initialFlags };
const handlers = new Map<Key, Set<(value: never) => void>>();

const notify = <K extends Key>(key: K, value: LoginFlags[K]) => {
  for (const handler of [...(handlers.get(key) ?? [])]) (handler as (value: LoginFlags[K]) => void)(value);
};

/** The login flags, for this run of the app only. Subscribers are called before `set` or `reset` returns. */
export const loginFlags = {
  get: <K extends Key>(key: K): LoginFlags[K] => flags[key],

  /** Tells the subscribers only when the value is another one. */
  set<K extends Key>(key: K, value: LoginFlags[K]): void {
    if (Object.is(flags[key], value)) return;
    flags[key] = value;
    notify(key, value);
  },

  /** Puts all flags back and tells the subscribers of every one, changed or not. */
  reset(): void {
    Object.assign(flags, initialFlags);
    for (const key of Object.keys(initialFlags) as Key[]) notify(key, initialFlags[key]);
  },

  subscribe<K extends Key>(key: K, handler: (value: LoginFlags[K]) => void): Remover {
    const registration = (value: LoginFlags[K]) => handler(value); // so that a handler can subscribe twice
    const ofKey = handlers.get(key) ?? new Set();
    handlers.set(key, ofKey.add(registration));
    return () => void ofKey.delete(registration);
  },
};

export type ForcedLogout = 'multipleLogin' | 'modifyAccount';

/** The status with which the server answers once it has ended the login. */
const REASONS = new Map<number, ForcedLogout>([
  [499, 'multipleLogin'],
  [498, 'modifyAccount'],
]);

/** What an answer says about the end of the login; null when it has not ended. */
export function readForcedLogout(answer: { status?: number; text: string }) {
  const reason = REASONS.get(answer.status ?? 0);
  if (!reason) return null;
  const { msg } = parseSecret<{ msg?: unknown }>(answer.text, {});
  return { reason, message: typeof msg === 'string' ? msg : '' };
}

/** Why the server has ended the login, while the app is showing that. */
export function forcedLogout(): ForcedLogout | null {
  if (flags.multipleLogin) return 'multipleLogin';
  return flags.modifyAccountInBackend ? 'modifyAccount' : null;
}

/**
 * Shows that the server has ended the login. Sets the message first, because subscribers of the flag read it at once.
 */
export function raiseForcedLogout(reason: ForcedLogout, message: string): void {
  const flag = reason === 'multipleLogin' ? 'multipleLogin' : 'modifyAccountInBackend';
  loginFlags.set(`${flag}Msg`, message);
  loginFlags.set(flag, true);
}
