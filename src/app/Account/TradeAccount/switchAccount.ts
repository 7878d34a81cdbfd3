import { removeBalanceExpired, removeTrsTfaToken } from '@/services/session';
import { type SelectedTradeAccount, selectedPartyCode, useAccountStore } from '@/stores/account';

/**
 * Shows another trade account on the account page. What the trade password has unlocked for the one before is locked again:
 * whoever comes back to it is asked anew.
 */
export async function switchAccount(account: SelectedTradeAccount): Promise<void> {
  const store = useAccountStore.getState();
  const before = selectedPartyCode(store);
  if (account.partyCode === before) return;
  store.selectTradeAccount(account);
  void store.getTradeAccountDetailHandle();
  await removeBalanceExpired('trs');
  if (before) await removeTrsTfaToken(before);
}
