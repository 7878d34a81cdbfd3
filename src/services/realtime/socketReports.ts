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
