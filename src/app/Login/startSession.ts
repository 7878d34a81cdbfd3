import { USERNAME_STORAGE_KEY } from '@/config/storageKeys';
import { storage } from '@/platform/storage';
import { endSession, KEPT_AT_LOGIN, startCapitalLogin } from '@/services/session';
import type { TokenInfo } from '@/services/session/types';
import { useGlobalStore } from '@/stores/global';

/** Makes the answer to a login the app's own. */
export async function startSession(answer: TokenInfo, loginName: string): Promise<void> {
  // An app that was closed while a login ended may have left something of that user.
  await endSession(KEPT_AT_LOGIN).catch((error) => console.error('What an earlier user left was not removed:', error));
  await startCapitalLogin({ ...answer, loginName });
  await storage
    .setItem(USERNAME_STORAGE_KEY, loginName)
    .catch((error) => console.warn('The login name was not kept:', error));
  useGlobalStore.getState().setLoginStatus(true); // all that the app does for a user follows from this
}
