import { goToLogin } from '@/app/_layout/navigationRef';
import { storage } from '@/platform/storage';
import { logoutApi } from '@/services/http/api/authentication';
import { endSession, getCapitalToken, KEPT_AT_SETTINGS_LOGOUT } from '@/services/session';
import { useAppStore } from '@/stores/app';

const USERNAME_STORAGE_KEY = 'username';

/**
 * Ends the login here whatever happens: a server that can't be reached or a store that refuses leaves nobody logged in.
 * The server is told with the token itself, because from the next line on nobody finds a login to renew or to revive.
 */
export async function performLogout(): Promise<void> {
  const token = await getCapitalToken();
  if (token) void logoutApi({ headers: { Authorization: `Bearer ${token}` }, isQuiet: true });
  const { phoneNumber, fullMobilePhone } = useAppStore.getState().userInfo;
  const username = phoneNumber && (fullMobilePhone || phoneNumber);
  try {
    const ended = endSession(username ? [...KEPT_AT_SETTINGS_LOGOUT, USERNAME_STORAGE_KEY] : KEPT_AT_SETTINGS_LOGOUT);
    await Promise.all([ended, username && storage.setItem(USERNAME_STORAGE_KEY, username)]);
  } catch (error) {
    console.error('[handleClear] 清理存储失败:', error);
  }
  goToLogin();
}
