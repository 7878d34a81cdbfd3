import { create } from 'zustand';
import { createDictionariesSlice } from './dictionariesSlice';
import { createProfileSlice } from './profileSlice';
import { createStatusSlice, initialHeartbeatStatus } from './statusSlice';
import { createSystemConfigSlice } from './systemConfigSlice';
import type { AppStore } from './types';
import { createVersionSlice } from './versionSlice';

export type { UserInfo } from './profileSlice';
export type { HeartbeatStatus } from './statusSlice';
export type { VersionCheck, VersionItem } from './versionSlice';

/** What belongs to the whole app and to no screen. Select single fields: the heartbeat changes one every few seconds. */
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
