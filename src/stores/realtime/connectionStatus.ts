/*
 * Lets components re-render with the live channels' connection status, by reading a snapshot from
 * the socket manager whenever it reports a change.
 */
import { useSyncExternalStore } from 'react';
import type { ConnectionStatus } from '@/services/realtime/channel';
import { type WebSocketType, webSocketManager } from '@/services/realtime/webSocketManager';

/** The connection status of one live channel. */
export const useWebSocketConnectionStatus = (type: WebSocketType): ConnectionStatus =>
  useSyncExternalStore(webSocketManager.onStatusChange, () => webSocketManager.getConnectionStatus(type));

/**
 * Builds a new object on every render, so depend on its fields rather than on the object itself.
 */
export const useAllWebSocketConnectionStatus = (): Record<WebSocketType, ConnectionStatus> => ({
  quotes: useWebSocketConnectionStatus('quotes'),
  fund: useWebSocketConnectionStatus('fund'),
  notification: useWebSocketConnectionStatus('notification'),
});
