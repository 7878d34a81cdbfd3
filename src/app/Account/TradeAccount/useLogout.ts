import { useNavigation } from '@react-navigation/native';
import { customAlert } from '@/components/CustomAlert';
import { type Swipeable, withoutSwipeBack } from '@/navigation/leaving';
import { logoutTrs } from '@/services/session';
import { selectedPartyCode, useAccountStore } from '@/stores/account';

export function useLogout() {
  const navigation = useNavigation();
  return () => askToLogOut(navigation);
}

/**
 * Asks whether to log out of the selected trade account. Resolves to whether that was done. Always logs out the account
 * that was selected at the press, even if another one is selected while the dialog is open.
 */
export async function askToLogOut(navigation: Swipeable): Promise<boolean> {
  const partyCode = selectedPartyCode(useAccountStore.getState());
  let isLoggedOut = false;
  const logOut = async () => {
    try {
      await logoutTrs(partyCode);
      isLoggedOut = true;
    } catch (error) {
      console.error('A trade account could not be logged out:', error);
      void customAlert({ title: '错误', content: '登出操作失败，请稍后再试。' });
    }
  };
  await withoutSwipeBack(navigation, () =>
    customAlert({
      title: '退出登录',
      content: '是否退出交易账号?',
      buttons: [
        { text: '取消', style: 'cancel' },
        { text: '确定', style: 'primary', onPress: logOut },
      ],
    }),
  );
  return isLoggedOut;
}
