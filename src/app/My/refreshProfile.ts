import { writeJson } from '@/platform/storage';
import { getUserInfoApi } from '@/services/http/api/security';
import { latestOnly } from '@/services/http/latestOnly';
import { toUserInfo, USER_INFO_STORAGE_KEY, useAppStore } from '@/stores/app';

const loadProfile = latestOnly((_: undefined, options) => getUserInfoApi(options));

/** Shows and keeps the profile as the server has it now. Without an answer everything stays as it is. */
export async function refreshProfile(): Promise<void> {
  const profile = (await loadProfile(undefined))?.data;
  if (!profile) return;
  const userInfo = toUserInfo(profile);
  useAppStore.getState().setUserInfo(userInfo);
  await writeJson(USER_INFO_STORAGE_KEY, userInfo).catch((error) => console.warn('The profile was not kept:', error));
}
