import { useNavigation } from '@react-navigation/native';
import { customAlert } from '@/components/CustomAlert';
import { allowSwipeBack } from '@/navigation/leaving';
import { logoutTrs } from '@/services/session';
import { selectedPartyCode, useAccountStore } from '@/stores/account';

/**
 * Asks whether to log the selected trade account out, and resolves to whether that was done. The account is the one that
 * was selected at the press: while the question is open, another may have taken its place.
 */
export function useLogout() {
  const navigation = useNavigation();
  return async (): Promise<boolean> => {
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
    allowSwipeBack(navigation, false);
    await customAlert({
      title: '退出登录',
      content: '是否退出交易账号?',
      buttons: [
        { text: '取消', style: 'cancel' },
        { text: '确定', style: 'primary', onPress: logOut },
      ],
    });
    allowSwipeBack(navigation, true);
    return isLoggedOut;
  };
}
