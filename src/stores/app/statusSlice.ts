import type { HeartbeatStatus as HeartbeatResult } from '@/services/realtime/heartbeat';
import type { AppSlice } from './types';

/** The connection to the server. Changes every few seconds. */
export interface HeartbeatStatus extends HeartbeatResult {
  /** No server of the list responds fast enough. */
  isNetworkSlow?: boolean;
}

export interface StatusSlice {
  heartbeatStatus: HeartbeatStatus;
  updateHeartbeatStatus: (changes: Partial<HeartbeatStatus>) => void;
  /**
   * Shows the debug console on a customer's phone after the hidden switch was pressed, until the next login or logout.
   */
  showDebugByUser: boolean;
  setShowDebugByUser: (showDebugByUser: boolean) => void;
}

/** Online until a heartbeat fails. */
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
