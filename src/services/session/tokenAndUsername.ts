import { USER_INFO_STORAGE_KEY } from '@/config/storageKeys';
import { readJson } from '@/platform/storage';
import { getCapitalToken } from './capital';

/** What the notification channel subscribes with. The user name is missing until the profile has been loaded once. */
export async function getTokenAndUsername(): Promise<{ token: string | null; username?: string }> {
  const [token, profile] = await Promise.all([
    getCapitalToken(),
    readJson<{ username?: string }>(USER_INFO_STORAGE_KEY, {}),
  ]);
  return { token: token || null, username: profile.username };
}
