import { useRoute } from '@/navigation/useRoute';
import { type SelectedTradeAccount, useAccountStore } from '@/stores/account';

/**
 * The trade account for which the page was opened: another account may be selected when a login ends, and requests must
 * not go out for that one. While it is still selected, the store has its latest figures.
 */
export function usePageAccount(): SelectedTradeAccount {
  const { accountDetail } = useRoute<'ApplicationRenewal'>().params;
  const selected = useAccountStore((state) => state.trsAccountDetail);
  return selected.partyCode === accountDetail.partyCode ? selected : accountDetail;
}
