import { useAccountStore } from '@/stores/account';
import { useFundChannel } from '@/stores/account/hooks';

/** Keeps status and funds of the selected trade account up to date on a page that covers the account tab. */
export function useLiveAccount(): void {
  useFundChannel({
    onGap: () => void useAccountStore.getState().getTradeAccountDetailHandle({ needLoading: false }),
  });
}
