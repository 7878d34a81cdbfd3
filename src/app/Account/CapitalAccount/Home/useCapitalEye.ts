import { useOnFocus } from '@/components/hooks/useOnFocus';
import { checkSecondFactor } from '@/services/credentials/tradePassword';
import { getBalanceEyeJson } from '@/services/session';
import { useAccountStore } from '@/stores/account';

/** Whether the amounts of the capital accounts show, and the way to change that. */
export function useCapitalEye() {
  const isOpen = useAccountStore((state) => state.capitalEyeVisible);
  const setOpen = (value: boolean) => useAccountStore.getState().accountStoreUpdateState('capitalEyeVisible', value);

  // The password may have lost its effect while the customer was elsewhere. A request that failed says nothing of that.
  const hideWithoutPassword = async () => {
    if (await checkSecondFactor('capital')) return;
    if ((await getBalanceEyeJson()).capitalVisible === false) setOpen(false);
  };
  useOnFocus(() => {
    if (isOpen) void hideWithoutPassword();
  });
  return [isOpen, setOpen] as const;
}
