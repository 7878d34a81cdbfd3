import { USERNAME_STORAGE_KEY } from '@/config/storageKeys';
import { storage } from '@/platform/storage';
import { getUserInfoApi } from '@/services/http/api/security';
import { startCapitalLogin } from '@/services/session';
import type { TokenInfo } from '@/services/session/types';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';

/** Makes the answer to a login the app's own. Without a profile the user still gets in; it is asked for again later. */
export async function startSession(answer: TokenInfo, loginName: string): Promise<void> {
  useAppStore.getState().resetAppState();
  await storage
    .setItem(USERNAME_STORAGE_KEY, loginName)
    .catch((error) => console.warn('The login name was not kept:', error));
  await startCapitalLogin(answer);

  const { data } = await getUserInfoApi();
  await useAppStore.getState().keepProfile(data ?? { username: '' });
  useGlobalStore.getState().setLoginStatus(true); // all that the app loads for a user follows from this
}
