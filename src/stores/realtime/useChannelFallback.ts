import { useId } from 'react';
import { type WebSocketType, webSocketManager } from '@/services/realtime/webSocketManager';
import { usePoll } from './usePoll';

const INTERVAL_MS = 5000;

/**
 * Polls while a live channel isn't connected, since some networks block WebSockets and the screen would silently show
 * old data. Pass a load that shows no toast.
 */
export function useChannelFallback(type: WebSocketType, load: () => unknown): void {
  usePoll({
    id: `${type} ${useId()}`,
    intervalMs: INTERVAL_MS,
    run: () => !webSocketManager.getConnectionStatus(type).isConnected && load(),
  });
}
