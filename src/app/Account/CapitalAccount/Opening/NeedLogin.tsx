/*
 * Offers a single button that leads to the trade password form, and returns to the account list
 * once that form reports back through its callback. Until then nothing in the store changes.
 */
import { useNavigation } from '@react-navigation/native';
import { Button } from '@/components/Button';
import { goToEditTradePasswordScreen, resetToAccountList } from '@/navigation/goTo';
import { BusinessType } from '@/services/http/api/security';
import { useAccountStore } from '@/stores/account';
import { useAppStore } from '@/stores/app';
import { AccountIntro } from '../../components/AccountIntro';
import { wayStyles } from './wayStyles';

/** Shown when the capital account is open but has no trade password yet. */
export function NeedLogin({ onRefresh }: { onRefresh: () => unknown }) {
  const navigation = useNavigation();
  const username = useAppStore((state) => state.userInfo.username);
  const setPassword = () =>
    goToEditTradePasswordScreen(navigation, {
      title: '设置交易密码',
      username,
      businessType: BusinessType.CHANGE_CAPITAL_PASSWORD,
      // The flag is cleared before the reset, so what renders afterwards no longer finds the
      // password marked as empty.
      callback: () => {
        useAccountStore.getState().accountStoreUpdateState('capitalPayPasswordEmpty', false);
        resetToAccountList(navigation, { index: 0 });
      },
    });
  return (
    <AccountIntro onRefresh={onRefresh}>
      <Button title="设置交易密码" style={wayStyles.button} onPress={setPassword} />
    </AccountIntro>
  );
}
