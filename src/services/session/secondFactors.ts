import type { Id } from '@/utils/id';
import { getTrsPartyCode } from './currentTradeAccount';
import { loginsLoaded, loginsLookedUp, putSecondFactor, saveLoginsQuietly, secondFactorOf } from './logins';
import type { LoginOwner } from './types';

/**
 * A trade account's second-factor token, by default that of the selected account. Only the server knows when it
 * expires.
 */
export async function getTrsTfaToken(partyCode?: Id): Promise<string | null> {
  const owner = partyCode || (await getTrsPartyCode());
  await loginsLookedUp();
  return secondFactorOf({ partyCode: owner }) || null;
}

export const setTrsTfaToken = async (token: string, partyCode?: Id): Promise<void> =>
  keep({ partyCode: partyCode || (await getTrsPartyCode()) }, token);

export const removeTrsTfaToken = (partyCode?: Id): Promise<void> => setTrsTfaToken('', partyCode);

/** The second-factor token of the capital accounts. Only payments from them send it. */
export async function getDefaultTfaToken(): Promise<string | null> {
  await loginsLookedUp();
  return secondFactorOf('capital') || null;
}

export const setDefaultTfaToken = (token: string): Promise<void> => keep('capital', token);

async function keep(owner: LoginOwner, token: string): Promise<void> {
  if (owner !== 'capital' && !owner.partyCode) return;
  await loginsLoaded();
  putSecondFactor(owner, token);
  await saveLoginsQuietly();
}
