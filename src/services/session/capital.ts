import { setCurrentTradeAccount } from './currentTradeAccount';
import { endingFinished } from './ending';
import { findLogin, loginsLoaded, loginsLookedUp, putCapitalLogin, saveLoginsQuietly } from './logins';
import type { TokenInfo } from './types';

/** Stores the whole response of a successful app login. All trade accounts are logged out, and none is selected. */
export async function startCapitalLogin(answer: TokenInfo): Promise<void> {
  await endingFinished(); // otherwise a pending logout would delete the new login
  putCapitalLogin(answer);
  await Promise.all([saveLoginsQuietly(), setCurrentTradeAccount({})]);
}

/** The app user's access token, '' when not logged in. */
export async function getCapitalToken(): Promise<string> {
  await loginsLookedUp();
  return findLogin('capital')?.info.token ?? '';
}

/** Whether nobody is logged in. False while the logins can't be read. */
export const isLoggedOut = (): Promise<boolean> =>
  loginsLoaded().then(
    () => findLogin('capital') === undefined,
    () => false,
  );

/** Whether the app may start logged in. An expired login counts: it may still be renewed. */
export async function hasCapitalLogin(): Promise<boolean> {
  await loginsLookedUp();
  const { refreshToken, expiredAt } = findLogin('capital')?.info ?? {};
  return Boolean(refreshToken && expiredAt);
}
