import { setGlobalHeartbeatUpdater } from '@/services/realtime/heartbeat';
import { registerNetworkBannerUpdater } from '@/services/servers/slowNetwork';
import { useAppStore } from '@/stores/app';
import type { Remover } from '@/utils/types';

/** Passes the results of heartbeat and speed test to the app store. */
export function showConnectionStatus(): Remover {
  const { updateHeartbeatStatus } = useAppStore.getState();
  setGlobalHeartbeatUpdater(updateHeartbeatStatus);
  registerNetworkBannerUpdater(updateHeartbeatStatus);
  return () => registerNetworkBannerUpdater(null);
}
