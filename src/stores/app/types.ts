import type { StateCreator } from 'zustand';
import type { DictionariesSlice } from './dictionariesSlice';
import type { ProfileSlice } from './profileSlice';
import type { StatusSlice } from './statusSlice';
import type { SystemConfigSlice } from './systemConfigSlice';
import type { VersionSlice } from './versionSlice';

export type AppStore = SystemConfigSlice &
  ProfileSlice &
  DictionariesSlice &
  VersionSlice &
  StatusSlice & {
    /** Resets the user's data. Configuration and dictionaries are the same for all users and stay. */
    resetAppState: () => void;
  };

/** One slice, which may read and write the whole store. */
export type AppSlice<Slice> = StateCreator<AppStore, [], [], Slice>;
