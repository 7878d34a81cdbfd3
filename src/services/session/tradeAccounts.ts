import { createEvent } from '@/utils/event';
import { type Id, isSameId } from '@/utils/id';
import { removeBalanceExpired } from './balanceEye';
import { forgetCurrentTradeAccount, getTrsPartyCode } from './currentTradeAccount';
import { isAlive } from './expiry';
import {
  dropTradeLogin,
  findLogin,
  loginsLoaded,
  loginsLookedUp,
  putTradeLogin,
  saveLogins,
  saveLoginsQuietly,
  suspendTradeLogin,
} from './logins';
import type { TokenInfo, TradeAccountSelection } from './types';

const changes = createEvent();
/** Reports that a trade account has logged in, or that its login has ended while the app user's is still valid. */
export const onTradeLoginsChanged = changes.on;

/** A trade account's access token, '' when it is not logged in. */
export async function getTrsToken(partyCode: Id = ''): Promise<string> {
  await loginsLookedUp();
  return findLogin({ partyCode })?.info.token ?? '';
}

/** Keeps the whole answer of a successful trade-account login. */
export async function startTradeLogin(partyCode: Id, answer: TokenInfo): Promise<void> {
  await loginsLoaded();
  putTradeLogin(partyCode, answer);
  changes.emit();
  await saveLoginsQuietly();
}

/**
 * Ends one trade account's login with all that was unlocked under it. When it is the selected account, none is
 * selected afterwards, unless it has logged in again meanwhile. Tells whether it was the selected one.
 */
export async function endTradeLogin(partyCode: Id): Promise<boolean> {
  dropTradeLogin(partyCode);
  const saved = saveLoginsQuietly();
  const wasSelected = isSameId(await getTrsPartyCode(), partyCode);
  if (wasSelected && !findLogin({ partyCode })) {
    await forgetCurrentTradeAccount();
    await removeBalanceExpired('trs').catch((error) =>
      console.error('[session] The balance view was not ended:', error),
    );
  }
  changes.emit();
  await saved;
  return wasSelected;
}

/**
 * Ends the login of a trade account, by default that of the selected one. Rejects, and leaves the account logged in,
 * when the login can't be deleted from the store: the next start of the app would restore it.
 */
export async function logoutTrs(partyCode?: Id): Promise<void> {
  await loginsLoaded();
  const account = partyCode ?? (await getTrsPartyCode());
  const restore = suspendTradeLogin(account);
  try {
    await saveLogins();
  } catch (error) {
    restore();
    throw error;
  }
  await endTradeLogin(account);
}

/** Whether the trade account is logged in. An expired login that can't be renewed is ended. */
export const tradeAccountHasLogin = async (partyCode: Id = ''): Promise<boolean> =>
  (await filterHasLoggedInTradeAccounts([{ partyCode }])).length > 0;

/** Those of the accounts that are logged in by the time of the answer. Expired logins that can't be renewed are ended. */
export async function filterHasLoggedInTradeAccounts<Account extends TradeAccountSelection>(
  accounts: Account[] = [],
): Promise<Account[]> {
  await loginsLookedUp();
  const loginOf = ({ partyCode = '' }: Account) => findLogin({ partyCode });
  await Promise.all(
    accounts.map(async (account) => {
      const login = loginOf(account);
      if (login && !isAlive(login)) await endTradeLogin(account.partyCode ?? '');
    }),
  );
  return accounts.filter(loginOf);
}
