import { USERNAME_STORAGE_KEY } from '@/config/storageKeys';
import { storage } from '@/platform/storage';
import { endSession, KEPT_AT_LOGIN, startCapitalLogin } from '@/services/session';
import type { TokenInfo } from '@/services/session/types';
import { useGlobalStore } from '@/stores/global';

/** Starts the app's login with the tokens from the server. */
export async function startSession(answer: TokenInfo, loginName: string): Promise<void> {
  // Data of the earlier user may be left if the app was closed during a logout.
  await endSession(KEPT_AT_LOGIN).catch((error) => console.error('What an earlier user left was not removed:', error));
  await startCapitalLogin({ ...answer, loginName });
  await storage
    .setItem(USERNAME_STORAGE_KEY, loginName)
    .catch((error) => console.warn('The login name was not kept:', error));
  useGlobalStore.getState().setLoginStatus(true); // starts everything that depends on a login
}
