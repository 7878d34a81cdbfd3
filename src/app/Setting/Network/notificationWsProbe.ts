import { convertToWebSocketUrl } from '@/services/realtime/channelSocket';
import { getLoginToken } from '@/services/servers/serverProbe';
import { getTokenAndUsername } from '@/services/session';
import { getApiUrl } from '@/services/transport/chosenServer';
import { NETWORK_DIAGNOSTIC_PROBE_TIMEOUT_MS } from './constants';

const statusTexts = {
  idle: '未检测',
  connecting: '连接中…',
  disconnected: '已连通', // connected, then closed by the probe itself
  failed: '连接失败',
  no_credentials: '未登录',
  timeout: '连接超时（60s）',
};

export type NotificationWsProbeStatus = keyof typeof statusTexts;

export const formatNotificationWsProbeStatus = (status: NotificationWsProbeStatus): string => statusTexts[status];

export interface NotificationWsProbeResult {
  status: NotificationWsProbeStatus;
  isReachable: boolean;
  /** The time until the connection was open. */
  connectRttMs: number | null;
}

/**
 * Opens a WebSocket to the notification channel and closes it again. Doesn't use the app's own connection. Never
 * rejects.
 */
export function probeNotificationWebSocket(
  signal: AbortSignal,
  onStatus: (status: NotificationWsProbeStatus) => void,
): Promise<NotificationWsProbeResult> {
  return new Promise((resolve) => {
    let ws: WebSocket | undefined;
    let isSettled = false;
    const settle = (status: NotificationWsProbeStatus, connectRttMs: number | null = null) => {
      if (isSettled) return;
      isSettled = true;
      clearTimeout(timer);
      signal.removeEventListener('abort', abort);
      ws?.close(1000, 'network diagnostic probe done');
      onStatus(status);
      resolve({ status, isReachable: status === 'disconnected', connectRttMs });
    };
    const abort = () => settle('idle');
    const timer = setTimeout(() => settle('timeout'), NETWORK_DIAGNOSTIC_PROBE_TIMEOUT_MS);
    signal.addEventListener('abort', abort);

    const connect = async () => {
      const [{ username }, token, { baseUrl }] = await Promise.all([
        getTokenAndUsername(),
        getLoginToken(),
        getApiUrl(),
      ]);
      if (!token || !username) return settle('no_credentials');
      if (isSettled) return;
      const start = Date.now();
      onStatus('connecting');
      const socket = new WebSocket(convertToWebSocketUrl(`${baseUrl}/api/ws-trs-manager/v2/notification`));
      ws = socket;
      socket.onopen = () => {
        if (isSettled) return socket.close(); // on Android, `onopen` may be called after `close()`
        socket.send(JSON.stringify({ action: 'SUBSCRIBE', token, username }));
        settle('disconnected', Date.now() - start);
      };
      socket.onerror = () => settle('failed');
      socket.onclose = () => settle('failed');
    };
    connect().catch(() => settle('failed'));
  });
}
