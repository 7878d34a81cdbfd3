import type { CapitalAccountRecord } from './capitalFunds';
import { useAccountStore } from './store';

/** One of the user's capital accounts, which all belong to the same party. Loads them if the store has none. */
export async function firstCapitalAccount(): Promise<CapitalAccountRecord | undefined> {
  const { capitalAccountList, syncCapitalAccountListHandle } = useAccountStore.getState();
  if (capitalAccountList.length === 0) await syncCapitalAccountListHandle();
  return useAccountStore.getState().capitalAccountList[0];
}
