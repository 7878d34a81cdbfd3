/** What the sockets tell error tracking; the observability side registers itself at start-up. */
export interface SocketReporter {
  addBreadcrumb(breadcrumb: {
    message: string;
    level: 'info' | 'warning' | 'error';
    data: Record<string, string | number>;
  }): void;
  /** The socket gave up after its last reconnection. */
  captureAbandonMaxRetries(channel: string): void;
}

const silent: SocketReporter = { addBreadcrumb: () => {}, captureAbandonMaxRetries: () => {} };

export let socketReporter = silent;

export function setSocketReporter(reporter: SocketReporter) {
  socketReporter = reporter;
}
