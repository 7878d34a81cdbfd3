import type { HeartbeatStatus as HeartbeatResult } from '@/services/realtime/heartbeat';
import type { AppSlice } from './types';

/** How the server answers at present. Changes every few seconds. */
export interface HeartbeatStatus extends HeartbeatResult {
  /** No server of the list answers fast enough. */
  isNetworkSlow?: boolean;
}

export interface StatusSlice {
  heartbeatStatus: HeartbeatStatus;
  updateHeartbeatStatus: (changes: Partial<HeartbeatStatus>) => void;
  /** A customer's phone shows the debug console after its hidden switch was found, until the next login or logout. */
  showDebugByUser: boolean;
  setShowDebugByUser: (showDebugByUser: boolean) => void;
}

/** Trouble has to be found first. */
export const initialHeartbeatStatus: HeartbeatStatus = {
  isOnline: true,
  lastCheckTime: 0,
  consecutiveFailures: 0,
  isNetworkSlow: false,
};

export const createStatusSlice: AppSlice<StatusSlice> = (set, get) => ({
  heartbeatStatus: initialHeartbeatStatus,
  updateHeartbeatStatus: (changes) => set({ heartbeatStatus: { ...get().heartbeatStatus, ...changes } }),
  showDebugByUser: false,
  setShowDebugByUser: (showDebugByUser) => set({ showDebugByUser }),
});
