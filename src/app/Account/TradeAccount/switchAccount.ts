import { removeBalanceExpired, removeTrsTfaToken } from '@/services/session';
import { type SelectedTradeAccount, selectedPartyCode, useAccountStore } from '@/stores/account';
import { isSameId } from '@/utils/id';

/** Selects another trade account, and locks what the trade password has unlocked for the previous one. */
export async function switchAccount(account: SelectedTradeAccount): Promise<void> {
  const store = useAccountStore.getState();
  const before = selectedPartyCode(store);
  if (isSameId(account.partyCode, before)) return;
  store.selectTradeAccount(account);
  await removeBalanceExpired('trs');
  if (before) await removeTrsTfaToken(before);
}
