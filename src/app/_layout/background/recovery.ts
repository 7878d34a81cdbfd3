import { socketReporter } from '@/services/realtime/socketReports';
import { CHANNELS, webSocketManager } from '@/services/realtime/webSocketManager';
import { useAppStore } from '@/stores/app';
import type { Remover } from '@/utils/types';

/** When the server answers again, reconnects the WebSockets at once instead of waiting for their backoff. */
export const followRecovery = (): Remover =>
  useAppStore.subscribe(({ heartbeatStatus }, previous) => {
    if (!heartbeatStatus.isOnline || previous.heartbeatStatus.isOnline) return;
    socketReporter.addBreadcrumb({
      category: 'network',
      message: 'ws_force_reconnect_batch_on_network_recover',
      level: 'info',
    });
    for (const channel of CHANNELS) webSocketManager.forceReconnect(channel);
  });
