import { useRoute } from '@/navigation/useRoute';
import { type SelectedTradeAccount, useAccountStore } from '@/stores/account';
import { useUpToDate } from '@/stores/account/hooks';
import { isSameId } from '@/utils/id';

/**
 * The trade account for which the page was opened: another account may be selected when a login ends, and requests must
 * not go out for that one. While it is still selected, its figures are kept up to date.
 */
export function usePageAccount(): SelectedTradeAccount {
  const { accountDetail } = useRoute<'ApplicationRenewal'>().params;
  const selected = useAccountStore((state) => state.trsAccountDetail);
  const isSelected = isSameId(selected.partyCode, accountDetail.partyCode);
  useUpToDate('accountDetail', { isShown: isSelected });
  return isSelected ? selected : accountDetail;
}
