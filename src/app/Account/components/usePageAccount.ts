import { useRoute } from '@/navigation/useRoute';
import { type SelectedTradeAccount, useAccountStore } from '@/stores/account';
import { useUpToDate } from '@/stores/account/hooks';
import { isSameId } from '@/utils/id';

/**
 * The trade account for which the page was opened: another account may be selected when a login ends, and requests must
 * not go out for that one. While it is still selected, its figures are kept up to date.
 */
export const usePageAccount = (): SelectedTradeAccount => usePageAccountLoad().account;

/** The same. Once `isDetailed`, a missing field is missing in the account's detail, too, not only in the list. */
export function usePageAccountLoad() {
  const { accountDetail } = useRoute<'ApplicationRenewal'>().params;
  const selected = useAccountStore((state) => state.trsAccountDetail);
  const isSelected = isSameId(selected.partyCode, accountDetail.partyCode);
  const { isKnown } = useUpToDate('accountDetail', { isShown: isSelected });
  return { account: isSelected ? selected : accountDetail, isDetailed: isSelected && isKnown };
}
