import { useState } from 'react';
import { useOnFocus } from '@/components/hooks/useOnFocus';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { checkSecondFactor } from '@/services/credentials/tradePassword';
import { getBalanceEyeJson, removeBalanceExpired } from '@/services/session';
import { useAccountStore } from '@/stores/account';
import { sleepMs } from '@/utils/sleep';

/** So long the check shows at least: an eye that flickers reads like one that has not been hit. */
const CHECK_MS = 600;

/** Hides the capital accounts' amounts, and shows them to whoever has given the trade password. */
export function useCapitalEye() {
  const isOpen = useAccountStore((state) => state.capitalEyeVisible);
  const setOpen = (value: boolean) => useAccountStore.getState().accountStoreUpdateState('capitalEyeVisible', value);
  const [isPasswordWanted, setPasswordWanted] = useState(false);

  const check = async () => {
    if (await checkSecondFactor('capital')) return setOpen(true);
    await removeBalanceExpired('capital');
    setPasswordWanted(true);
  };
  const { run, pending } = usePendingAction(() => Promise.all([check(), sleepMs(CHECK_MS)]));

  // The password may have lost its effect while the customer was elsewhere. A request that failed says nothing of that.
  useOnFocus(async () => {
    if (!isOpen || (await checkSecondFactor('capital'))) return;
    if ((await getBalanceEyeJson()).capitalVisible === false) setOpen(false);
  });

  return {
    isOpen,
    isChecking: pending,
    press: () => (isOpen ? setOpen(false) : void run()),
    /** For the dialog that asks for the password. */
    dialog: {
      from: 'balanceEye',
      title: '查看资产',
      modalVisible: isPasswordWanted,
      setModalVisible: setPasswordWanted,
      handleOk: () => setOpen(true),
    },
  };
}
