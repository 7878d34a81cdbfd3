import type { LoginOwner, RefreshOutcome, TokenInfo, TradeAccountSelection } from './types';

export type * from './types';

// The public surface comes first, so that the rest of the app can be written against it; the parts behind it follow.
const notBuilt = (): never => {
  throw new Error('The session is being built');
};

/** Another number after each login and logout of the app user. */
export const sessionNumber = (): number => 0;
/** The app user's access token, '' when not logged in. */
export const getCapitalToken = async (): Promise<string> => '';
export const hasCapitalLogin = async (): Promise<boolean> => false;
/** Stores the whole answer of a successful app login; ends every trade-account login. */
export const startCapitalLogin = async (_answer: TokenInfo): Promise<void> => notBuilt();
/** A new access token; one request per login, however many ask. */
export const refresh = async (_owner: LoginOwner, _rejectedToken?: string): Promise<RefreshOutcome> => notBuilt();

/** Stores the answer of a successful trade-account login and drops the account's old second-factor token. */
export const startTradeLogin = async (_partyCode: string, _answer: TokenInfo): Promise<void> => notBuilt();
export const getTrsToken = async (_partyCode?: string): Promise<string> => '';
export const getTrsTokenObj = async (_partyCode?: string): Promise<TokenInfo | undefined> => undefined;
export const getTrsPartyCode = async (): Promise<string> => '';
/** Ends the login of the current trade account. */
export const logoutTrs = async (): Promise<void> => notBuilt();
export const tradeAccountHasLogin = async (_partyCode?: string): Promise<boolean> => false;
export const filterHasLoggedInTradeAccounts = async <T extends { partyCode?: string }>(
  _accounts: T[] = [],
): Promise<T[]> => [];
export const checkHasLoginTradeAccount = async (): Promise<void> => notBuilt();

/** The trade account that the user has selected; an empty record when none is. */
export const getCurrentTradeAccount = async <T extends TradeAccountSelection>(): Promise<Partial<T>> => ({});
export const setCurrentTradeAccount = async (_account: TradeAccountSelection): Promise<void> => notBuilt();

export const getTrsTfaToken = async (_partyCode?: string): Promise<string | null> => null;
export const setTrsTfaToken = async (_token: string, _partyCode?: string): Promise<void> => notBuilt();
export const removeTrsTfaToken = async (_partyCode?: string): Promise<void> => notBuilt();
/** The second-factor token of the capital accounts. */
export const getDefaultTfaToken = async (): Promise<string | null> => null;
export const setDefaultTfaToken = async (_token: string): Promise<void> => notBuilt();
