import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useState } from 'react';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { askTradePassword } from '@/features/tradePassword/askTradePassword';
import { onAppStateChange } from '@/platform/appState';
import type { Id } from '@/utils/id';
import { usePasswordCheck } from './usePasswordCheck';

/**
 * Whether the full number of a card is shown: only after the trade password, and until the customer leaves the page or
 * the app. `partyCode` is the capital accounts' and appears in the password dialog.
 */
export function useCardNumber(partyCode?: Id) {
  const [isShown, setShown] = useState(false);
  const hasPassword = usePasswordCheck();
  const { run, pending } = usePendingAction(async () => {
    if (await hasPassword()) void askPassword();
  });
  const askPassword = async () =>
    setShown(
      await askTradePassword({
        account: 'capital',
        title: '查看卡号',
        desc: '请输入六位密码',
        capitalName: partyCode,
      }),
    );
  useFocusEffect(
    useCallback(() => {
      const stop = onAppStateChange((next) => next !== 'active' && setShown(false));
      return () => {
        stop();
        setShown(false);
      };
    }, []),
  );
  return { isShown, pending, show: () => void run(), hide: () => setShown(false) };
}
