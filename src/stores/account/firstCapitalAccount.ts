import type { CapitalAccountRecord } from './capitalFunds';
import { reloadPart } from './hooks/useUpToDate';
import { useAccountStore } from './store';

const first = () => useAccountStore.getState().capitalAccountList[0];

/**
 * One of the user's capital accounts, which all belong to the same party. Loads them if the store has none. Null when
 * there are none, undefined when they can't be loaded.
 */
export async function firstCapitalAccount(): Promise<CapitalAccountRecord | null | undefined> {
  const isKnown = first() !== undefined || (await reloadPart('capitalAccounts'));
  return first() ?? (isKnown ? null : undefined);
}
