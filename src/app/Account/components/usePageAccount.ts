import { useRoute } from '@/navigation/useRoute';
import { type SelectedTradeAccount, useAccountStore } from '@/stores/account';

/**
 * The trade account that the page was opened for. The selection may change by itself when a login ends, and nothing may go
 * out for another account; as long as it is the selected one, its figures are the newest.
 */
export function usePageAccount(): SelectedTradeAccount {
  const { accountDetail } = useRoute<'ApplicationRenewal'>().params;
  const selected = useAccountStore((state) => state.trsAccountDetail);
  return selected.partyCode === accountDetail.partyCode ? selected : accountDetail;
}
