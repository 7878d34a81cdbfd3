import { removeBalanceExpired } from './balanceEye';
import { forgetCurrentTradeAccount, getTrsPartyCode } from './currentTradeAccount';
import { dropTradeLogin, findLogin, loginsLoaded, loginsLookedUp, putTradeLogin, saveLoginsQuietly } from './logins';
import type { TokenInfo, TradeAccountSelection, TrsTokenObj } from './types';

export async function getTrsTokenObj(partyCode = ''): Promise<TrsTokenObj | undefined> {
  await loginsLookedUp();
  return findLogin({ partyCode })?.info;
}

/** A trade account's access token, '' when it is not logged in. */
export const getTrsToken = async (partyCode?: string): Promise<string> =>
  (await getTrsTokenObj(partyCode))?.token ?? '';

/** Keeps the whole answer of a successful trade-account login. */
export async function startTradeLogin(partyCode: string, answer: TokenInfo): Promise<void> {
  await loginsLoaded();
  putTradeLogin(partyCode, answer);
  await saveLoginsQuietly();
}

/**
 * Ends one trade account's login with all that was unlocked under it. When it is the selected account, none is
 * selected afterwards, unless it has logged in again meanwhile. Tells whether it was the selected one.
 */
export async function endTradeLogin(partyCode: string): Promise<boolean> {
  dropTradeLogin(partyCode);
  const saved = saveLoginsQuietly();
  const wasSelected = (await getTrsPartyCode()) === partyCode;
  if (wasSelected && !findLogin({ partyCode })) {
    await forgetCurrentTradeAccount();
    await removeBalanceExpired('trs').catch((error) =>
      console.error('[session] The balance view was not ended:', error),
    );
  }
  await saved;
  return wasSelected;
}

/** Ends the login of the selected trade account. */
export async function logoutTrs(): Promise<void> {
  await loginsLookedUp();
  await endTradeLogin(await getTrsPartyCode());
}

/** Counts until the very end of the access token; missing or unreadable times count as passed. */
const isAlive = ({ expiredAt }: TokenInfo) => Date.now() <= Number(expiredAt) * 1000;

/** Whether the trade account is logged in. A login found expired is dropped. */
export async function tradeAccountHasLogin(partyCode = ''): Promise<boolean> {
  const login = await getTrsTokenObj(partyCode);
  if (!login || isAlive(login)) return Boolean(login);
  dropTradeLogin(partyCode);
  await saveLoginsQuietly();
  return false;
}

/** Those of the accounts that are logged in. Logins found expired are ended. */
export async function filterHasLoggedInTradeAccounts<Account extends TradeAccountSelection>(
  accounts: Account[] = [],
): Promise<Account[]> {
  await loginsLookedUp();
  const loggedIn: Account[] = [];
  for (const account of accounts) {
    const partyCode = account.partyCode ?? '';
    const login = findLogin({ partyCode });
    if (!login) continue;
    if (isAlive(login.info)) loggedIn.push(account);
    else await endTradeLogin(partyCode);
  }
  return loggedIn;
}
