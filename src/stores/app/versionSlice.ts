import { ANDROID_CODE, APP_VERSION } from '@/config/buildSettings';
import { IGNORED_VERSION_STORAGE_KEY } from '@/config/storageKeys';
import { storage } from '@/platform/storage';
import { type AppVersionAnswer, getAppLatestVersionApi } from '@/services/http/api/system';
import { latestOnly } from '@/services/http/latestOnly';
import type { QuietRequest } from '@/services/http/types';
import type { AppSlice } from './types';

export type VersionItem = AppVersionAnswer;

/** The result of the check for updates; "untold" when it failed without a toast, so the caller has to tell the user. */
export type VersionCheck = 'newer' | 'latest' | 'unknown' | 'untold';

export interface VersionSlice {
  /** The newer version, kept even after the user has closed its dialog. */
  newVersionItem: VersionItem | null;
  newVersionDialogVisible: boolean;
  /**
   * Opens the dialog for a newer version. For the other results the caller shows a message if the user has asked for
   * the check.
   */
  getLatestVersionHandle: (request?: QuietRequest) => Promise<VersionCheck>;
  /** Closes the dialog for this version until the user checks for updates. */
  ignoreNewVersion: () => void;
}

const loadLatestVersion = latestOnly(({ isQuiet }: QuietRequest, options) =>
  getAppLatestVersionApi(
    { appType: 'android', appVersionCode: Number(ANDROID_CODE), appVersion: APP_VERSION },
    { ...options, isQuiet },
  ),
);

export const createVersionSlice: AppSlice<VersionSlice> = (set, get) => ({
  newVersionItem: null,
  newVersionDialogVisible: false,
  getLatestVersionHandle: async ({ isQuiet } = {}) => {
    if (!ANDROID_CODE) return 'untold';
    const result = await loadLatestVersion({ isQuiet });
    if (result?.isEmpty) return 'latest';
    if (!result?.data) return result?.success || result?.noToastShown ? 'untold' : 'unknown';
    const offered = result.data;
    if (!offered.id) return 'latest';
    set({ newVersionItem: offered });
    const speaksUp = await isWorthADialog(offered);
    if (speaksUp && get().newVersionItem === offered) set({ newVersionDialogVisible: true });
    return 'newer';
  },
  ignoreNewVersion: () => {
    const version = get().newVersionItem?.appVersion;
    set({ newVersionDialogVisible: false });
    if (!version) return;
    storage
      .setItem(IGNORED_VERSION_STORAGE_KEY, version)
      .catch((error) => console.warn('The closed version was not kept:', error));
  },
});

async function isWorthADialog({ status, appVersion }: VersionItem): Promise<boolean> {
  if (status !== 'NORMAL') return status === 'EMERGENCY';
  const ignored = await storage.getItem(IGNORED_VERSION_STORAGE_KEY).catch(() => null);
  return appVersion !== ignored;
}
