import type { CapitalAccountRecord } from './capitalFunds';
import { reloadPart } from './hooks/useUpToDate';
import { useAccountStore } from './store';

/** One of the user's capital accounts, which all belong to the same party. Loads them if the store has none. */
export async function firstCapitalAccount(): Promise<CapitalAccountRecord | undefined> {
  if (useAccountStore.getState().capitalAccountList.length === 0) await reloadPart('capitalAccounts');
  return useAccountStore.getState().capitalAccountList[0];
}
