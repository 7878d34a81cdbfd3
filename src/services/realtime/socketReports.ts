import type { Remover } from '@/utils/types';

/** Callbacks for error tracking, which registers them at start-up. */
export interface SocketReporter {
  addBreadcrumb(breadcrumb: {
    message: string;
    level: 'info' | 'warning' | 'error';
    category?: string;
    data?: Record<string, string | number>;
  }): void;
  /** Reported at most once in a while for each `dedupeKey`. */
  captureException(
    error: Error,
    options: { dedupeKey: string; fingerprint: string[]; tags: Record<string, string> },
  ): void;
  /** The socket gave up after its last reconnection. */
  captureAbandonMaxRetries(channel: string): void;
}

const silent: SocketReporter = {
  addBreadcrumb: () => {},
  captureException: () => {},
  captureAbandonMaxRetries: () => {},
};

export let socketReporter = silent;

export function setSocketReporter(reporter: SocketReporter): Remover {
  socketReporter = reporter;
  return () => {
    socketReporter = silent;
  };
}

/** Every fifth failure in a row is reported. Without a report nobody would notice that no notifications come. */
export function reportNotificationFailure(failuresInARow: number): void {
  const data = { ws_channel: 'notification', streak: failuresInARow };
  socketReporter.addBreadcrumb({ message: '通知 WebSocket 连接失败', level: 'error', data });
  if (failuresInARow % 5 !== 0) return;
  socketReporter.captureException(new Error('通知 WebSocket 多次连接失败'), {
    dedupeKey: 'notification:connect_fail_repeated',
    fingerprint: ['ws', 'notification', 'connect_fail_repeated'],
    tags: { ws_channel: 'notification', notification_ws: 'connect' },
  });
}
