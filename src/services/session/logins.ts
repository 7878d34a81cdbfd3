import { type Id, idText } from '@/utils/id';
import { generateUUID } from '@/utils/random';
import { checkedEnd } from './checkedEnd';
import type { LoginOwner, RefreshOutcome, TokenInfo } from './types';
import { distrustCache, readSecrets, removeSecret, type Secrets, writeSecrets } from './vault';

/**
 * One login. The next login of the same owner is a new object, so a late response can tell that its login has ended.
 */
export interface Login {
  readonly owner: LoginOwner;
  info: TokenInfo;
  /**
   * Tokens that this login had before. A stored token is newer, refreshed by another tab, only when it is none of
   * these.
   */
  readonly earlierTokens: Set<string>;
  refreshing?: Promise<RefreshOutcome>;
  /** How many runs of `renewTradeLogins` are refreshing it, pauses between two attempts included. */
  upkeeps: number;
}

/**
 * All logins and second factors, by the text of the party code. The copy in memory is authoritative, so that checking
 * and changing it is one synchronous step without a race.
 */
const logins = {
  capital: undefined as Login | undefined,
  trade: new Map<string, Login>(),
  secondFactors: new Map<string, string>(),
  capitalSecondFactor: '',
};

let session = 0;
let loading: Promise<void> | undefined;

/** Changes with each login and logout of the app user. Ignore a response that was requested under another number. */
export const sessionNumber = (): number => session;

/** The user of the newest login, and the session number of the first of their consecutive logins. */
let customer = { name: undefined as string | undefined, since: 0 };

/** False once another user has logged in. Results of the earlier user's actions must not be shown to them. */
export const isSameCustomer = (earlierSession: number): boolean => earlierSession >= customer.since;

/** Resolves once the stored logins are loaded. Rejects when the store can't be read; the next call tries again. */
export function loginsLoaded(): Promise<void> {
  if (loading) return loading;
  const mine = load().catch((error) => {
    if (loading === mine) loading = undefined; // after a new login there is nothing left to load
    throw error;
  });
  loading = mine;
  return mine;
}

/** Like `loginsLoaded`, but never rejects: while the store can't be read, the user counts as logged out. */
export const loginsLookedUp = (): Promise<void> =>
  loginsLoaded().catch((error) => console.error('[session] The logins could not be read:', error));

async function load(): Promise<void> {
  const before = session;
  const secrets = await readSecrets();
  if (before !== session) return; // logged in or out meanwhile
  if (!secrets.capital) return saveLoginsQuietly(); // deletes what an interrupted logout has left
  logins.capital = newLogin('capital', secrets.capital);
  customer.name = secrets.capital.loginName;
  for (const [partyCode, info] of Object.entries(secrets.trade)) {
    logins.trade.set(partyCode, newLogin({ partyCode }, info));
  }
  for (const [partyCode, token] of Object.entries(secrets.trsTfaTokenMap)) logins.secondFactors.set(partyCode, token);
  logins.capitalSecondFactor = secrets.defaultTfaToken;
}

const newLogin = (owner: LoginOwner, info: TokenInfo): Login => ({ owner, info, earlierTokens: new Set(), upkeeps: 0 });

export const findLogin = (owner: LoginOwner): Login | undefined =>
  owner === 'capital' ? logins.capital : logins.trade.get(idText(owner.partyCode));

export const tradeLogins = (): Login[] => [...logins.trade.values()];

/** False once the login has ended or was replaced; responses that arrive for it later must change nothing. */
export const isStored = (login: Login): boolean => findLogin(login.owner) === login;

/** Forgets everything at once and for all callers; `saveLogins` then clears the store. */
export function forgetLogins(): void {
  session += 1;
  loading = Promise.resolve();
  distrustCache();
  logins.capital = undefined;
  logins.trade.clear();
  logins.secondFactors.clear();
  logins.capitalSecondFactor = '';
}

/** A new user starts without the trade accounts of the previous one. */
export function putCapitalLogin(info: TokenInfo): void {
  forgetLogins();
  logins.capital = newLogin('capital', received(info));
  const { loginName: name } = info;
  if (!name || name !== customer.name) customer = { name, since: session };
}

/** A login that has just been made. */
const received = (info: TokenInfo): TokenInfo => ({ ...checkedEnd(info), loginId: generateUUID() });

/** The second factor goes, since it was earned under the login before. */
export function putTradeLogin(partyCode: Id, info: TokenInfo): void {
  logins.trade.set(idText(partyCode), newLogin({ partyCode }, received(info)));
  logins.secondFactors.delete(idText(partyCode));
}

export function dropTradeLogin(partyCode: Id): void {
  logins.trade.delete(idText(partyCode));
  logins.secondFactors.delete(idText(partyCode));
}

/** Removes a trade login and returns a function that restores it, unless there was a login or logout meanwhile. */
export function suspendTradeLogin(partyCode: Id): () => void {
  const before = session;
  const owner = { partyCode };
  const login = findLogin(owner);
  const secondFactor = secondFactorOf(owner);
  dropTradeLogin(partyCode);
  return () => {
    if (!login || before !== session || findLogin(owner)) return;
    logins.trade.set(idText(partyCode), login);
    if (secondFactor) putSecondFactor(owner, secondFactor);
  };
}

export function renewTokens(login: Login, tokens: Partial<TokenInfo>): void {
  login.earlierTokens.add(login.info.token);
  login.info = { ...login.info, ...tokens };
}

export const secondFactorOf = (owner: LoginOwner): string | undefined =>
  owner === 'capital' ? logins.capitalSecondFactor : logins.secondFactors.get(idText(owner.partyCode));

export function putSecondFactor(owner: LoginOwner, token: string): void {
  if (owner === 'capital') logins.capitalSecondFactor = token;
  else if (token) logins.secondFactors.set(idText(owner.partyCode), token);
  else logins.secondFactors.delete(idText(owner.partyCode));
}

/** Keeps the present logins for the next start of the app. Change them only once they are loaded. */
export function saveLogins(): Promise<void> {
  const secrets: Secrets = {
    capital: logins.capital?.info,
    trade: Object.fromEntries([...logins.trade].map(([partyCode, login]) => [partyCode, login.info])),
    trsTfaTokenMap: Object.fromEntries(logins.secondFactors),
    defaultTfaToken: logins.capitalSecondFactor,
  };
  return writeSecrets(secrets);
}

/** For changes that apply until the app is closed even when they can't be stored. */
export const saveLoginsQuietly = (): Promise<void> =>
  saveLogins().catch((error) => console.error('[session] The logins could not be stored:', error));

/** For the debug console: the app behaves as if it had been started without this entry. */
export async function removeStoredSecret(key: string): Promise<void> {
  await removeSecret(key);
  forgetLogins();
  loading = undefined;
  await loginsLoaded();
}
