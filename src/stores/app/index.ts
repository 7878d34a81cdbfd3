import { create } from 'zustand';
import { createDictionariesSlice } from './dictionariesSlice';
import { createProfileSlice } from './profileSlice';
import { createStatusSlice, initialHeartbeatStatus } from './statusSlice';
import { createSystemConfigSlice } from './systemConfigSlice';
import type { AppStore } from './types';
import { createVersionSlice } from './versionSlice';

export { bankKeyOf, bankNameOf } from './dictionariesSlice';
export { isProfileLoaded, type UserInfo } from './profileSlice';
export type { HeartbeatStatus } from './statusSlice';
export type { VersionCheck, VersionItem } from './versionSlice';

/**
 * State of the whole app, not of a screen. Select single fields: the heartbeat changes one every few seconds, which
 * would re-render every subscriber.
 */
export const useAppStore = create<AppStore>()((...api) => ({
  ...createSystemConfigSlice(...api),
  ...createProfileSlice(...api),
  ...createDictionariesSlice(...api),
  ...createVersionSlice(...api),
  ...createStatusSlice(...api),
  resetAppState: () => {
    const [set] = api;
    set({
      userInfo: {},
      bankLoading: false,
      newVersionItem: null,
      newVersionDialogVisible: false,
      heartbeatStatus: { ...initialHeartbeatStatus, lastCheckTime: Date.now() },
      showDebugByUser: false,
    });
  },
}));
