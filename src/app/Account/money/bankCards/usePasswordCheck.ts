import { useNavigation } from '@react-navigation/native';
import { Toast } from '@/components/Toast';
import { goToEditTradePasswordScreen } from '@/navigation/goTo';
import { leaveLater } from '@/navigation/leaving';
import { checkTradePassword } from '@/services/credentials/tradePassword';
import { useAppStore } from '@/stores/app';

/** Time to read the toast before the password page opens. */
const READING_MS = 800;

/**
 * Checks whether the capital accounts have a trade password. Without one, the page to set it opens, which returns here.
 */
export function usePasswordCheck() {
  const navigation = useNavigation();
  return async (): Promise<boolean> => {
    const check = await checkTradePassword('capital');
    if (!navigation.isFocused()) return false;
    if (check.state === 'exists') return true;
    Toast.info(check.message);
    if (check.state === 'missing') await leaveLater(navigation, setPassword, READING_MS);
    return false;
  };

  function setPassword() {
    goToEditTradePasswordScreen(navigation, {
      businessType: 'CHANGE_CAPITAL_PASSWORD',
      username: useAppStore.getState().userInfo.username,
      callback: () => navigation.goBack(),
    });
  }
}
