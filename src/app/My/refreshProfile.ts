import { getUserInfoApi } from '@/services/http/api/security';
import { latestOnly } from '@/services/http/latestOnly';
import { useAppStore } from '@/stores/app';

const loadProfile = latestOnly((_: undefined, options) => getUserInfoApi(options));

/** Shows and keeps the profile as the server has it now. Without an answer everything stays as it is. */
export async function refreshProfile(): Promise<void> {
  const profile = (await loadProfile(undefined))?.data;
  if (profile) await useAppStore.getState().keepProfile(profile);
}
