import { goToLogin } from '@/app/_layout/navigationRef';
import { USERNAME_STORAGE_KEY } from '@/config/storageKeys';
import { storage } from '@/platform/storage';
import { logoutApi } from '@/services/http/api/authentication';
import { endSession, getCapitalToken, KEPT_AT_SETTINGS_LOGOUT } from '@/services/session';
import { getApiUrl } from '@/services/transport/chosenServer';
import { useAppStore } from '@/stores/app';

/** Logs out on this phone even if the server doesn't answer or the storage fails. */
export async function performLogout(): Promise<void> {
  const [token, server] = await Promise.all([getCapitalToken(), getApiUrl().catch(() => undefined)]);
  const { phoneNumber, fullMobilePhone } = useAppStore.getState().userInfo;
  const username = phoneNumber && (fullMobilePhone || phoneNumber);
  const ended = endSession(username ? [...KEPT_AT_SETTINGS_LOGOUT, USERNAME_STORAGE_KEY] : KEPT_AT_SETTINGS_LOGOUT);
  // Only after `endSession`: with a login in place, this request could refresh its tokens and so restore it.
  if (token) void logoutApi({ baseUrl: server?.baseUrl, endedLoginToken: token, isQuiet: true });
  try {
    await Promise.all([ended, username && storage.setItem(USERNAME_STORAGE_KEY, username)]);
  } catch (error) {
    console.error('[handleClear] 清理存储失败:', error);
  }
  goToLogin();
}
