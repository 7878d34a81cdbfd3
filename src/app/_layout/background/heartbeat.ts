/*
 * Hands the store's update function to the heartbeat and the slow-network service before starting
 * the heartbeat, so its first result already has a receiver; the returned remover comes from
 * `setupHeartbeat`.
 */
import { setGlobalHeartbeatUpdater, setupHeartbeat } from '@/services/realtime/heartbeat';
import { registerNetworkBannerUpdater } from '@/services/servers/slowNetwork';
import { useAppStore } from '@/stores/app';
import type { Remover } from '@/utils/types';

/** Keeps the app's view of its connection up to date. */
export function followHeartbeat(): Remover {
  const { updateHeartbeatStatus } = useAppStore.getState();
  setGlobalHeartbeatUpdater(updateHeartbeatStatus);
  registerNetworkBannerUpdater(updateHeartbeatStatus);
  return setupHeartbeat();
}
