import { setGlobalHeartbeatUpdater } from '@/services/realtime/heartbeat';
import { registerNetworkBannerUpdater } from '@/services/servers/slowNetwork';
import { useAppStore } from '@/stores/app';
import type { Remover } from '@/utils/types';

/** Lets heartbeat and speed test tell the app how the server answers. */
export function showConnectionStatus(): Remover {
  const { updateHeartbeatStatus } = useAppStore.getState();
  setGlobalHeartbeatUpdater(updateHeartbeatStatus);
  registerNetworkBannerUpdater(updateHeartbeatStatus);
  return () => registerNetworkBannerUpdater(null);
}
