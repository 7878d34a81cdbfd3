import { useId } from 'react';
import { type WebSocketType, webSocketManager } from '@/services/realtime/webSocketManager';
import { usePoll } from './usePoll';

const INTERVAL_MS = 5000;

/**
 * Some networks let no live channel through. What it keeps up to date then comes by requests while the screen is in front,
 * since nothing on the screen would say that it stands still. Load quietly: nobody waits for it.
 */
export function useChannelFallback(type: WebSocketType, load: () => unknown): void {
  usePoll({
    id: `${type} ${useId()}`,
    intervalMs: INTERVAL_MS,
    run: () => !webSocketManager.getConnectionStatus(type).isConnected && load(),
  });
}
