import { getCapitalToken } from '@/services/session';
import { getApiUrl } from '@/services/transport/chosenServer';
import type { Remover } from '@/utils/types';
import { socketReporter } from './socketReports';
import { globalTaskScheduler } from './taskScheduler';

const MAX_RECONNECT_ATTEMPTS = 20;
const FIRST_RECONNECT_DELAY_MS = 1000;
const LONGEST_RECONNECT_DELAY_MS = 30_000;
/** A connection that holds this long is stable. */
const STABLE_AFTER_MS = 5000;
const PING_INTERVAL_MS = 5000;
/** Timeout for a PONG, and for opening a connection. */
const TIMEOUT_MS = 20_000;
const NORMAL_CLOSURE = 1000;

/** The ready states of the WebSocket standard. */
export const ReadyState = { CONNECTING: 0, OPEN: 1, CLOSING: 2, CLOSED: 3 } as const;

interface ChannelOptions {
  /** Its name in reports. */
  channel: string;
  /** Where it is found on the server in use. */
  path: string;
  /** The older quote socket: without pings, and without an owner who opens it again after the server closed it. */
  isPlain?: boolean;
  /** A new connection has no subscription: subscribe again here. */
  onOpen(): void;
  /** Every frame but "PONG", as received. */
  onFrame(text: string): void;
  onStateChange?(): void;
  /** A connection could not even be attempted, for example for a damaged address. */
  onSetUpFailure?(failuresInARow: number): void;
}

let instances = 0;

/**
 * A WebSocket connection to one channel of the server in use. From `connect` to `close` it stays connected while a user
 * is logged in: PING and PONG detect a dead connection, and it reconnects with exponential backoff.
 */
export class ChannelWebSocketService {
  private ws: WebSocket | undefined;
  /** The owner wants a connection. */
  private isWanted = false;
  private isConnecting = false;
  /** Incremented by every release, so that an attempt still waiting for storage stops. */
  private attempt = 0;
  /** Reconnects since the last frame; after too many it gives up. */
  private reconnectAttempts = 0;
  /** Reconnects since the last stable connection; the delay grows with each. */
  private unstableReconnects = 0;
  /** In a row. Connections that were lost or refused don't count. */
  private setUpFailures = 0;
  /** Delay before the next reconnection, timeout of the present attempt, or time until the connection is stable. */
  private timer: ReturnType<typeof setTimeout> | undefined;
  private stopHeartbeat: Remover | undefined;
  private readonly taskId: string;

  constructor(private readonly options: ChannelOptions) {
    instances += 1;
    this.taskId = `ws-heartbeat-${options.channel}-${instances}`;
  }

  /** Connects at once, without waiting for a scheduled reconnect. An open connection stays. */
  connect(): void {
    this.isWanted = true;
    if (this.isConnecting || this.isConnected()) return;
    this.reconnectAttempts = 0;
    void this.tryToConnect();
  }

  /** Closes the connection and stops reconnecting. */
  close(): void {
    this.isWanted = false;
    this.unstableReconnects = 0;
    this.release();
    this.stateChanged();
  }

  /** Reconnects, also in place of a pending attempt. An open connection stays unless `evenIfConnected` says so. */
  forceReconnect(evenIfConnected = false): void {
    if (!this.isWanted || (this.isConnected() && !evenIfConnected)) return;
    this.release();
    this.unstableReconnects = 0;
    this.connect();
  }

  /** False when not connected. Nothing is queued, since each new connection subscribes again. */
  sendMessage(text: string): boolean {
    if (!this.isConnected()) return false;
    this.ws?.send(text);
    return true;
  }

  isConnected(): boolean {
    return this.ws?.readyState === ReadyState.OPEN;
  }

  getReadyState(): number {
    if (this.isConnecting) return ReadyState.CONNECTING;
    return this.ws?.readyState ?? ReadyState.CLOSED;
  }

  private async tryToConnect(): Promise<void> {
    this.release();
    const { attempt } = this;
    this.isConnecting = true;
    this.stateChanged();
    try {
      const [token, { baseUrl }] = await Promise.all([getCapitalToken(), getApiUrl()]);
      if (attempt !== this.attempt) return;
      if (token) {
        this.open(convertToWebSocketUrl(`${baseUrl}${this.options.path}`));
        this.setUpFailures = 0;
      } else {
        this.isConnecting = false;
        this.stateChanged();
      }
    } catch (error) {
      if (attempt !== this.attempt) return;
      console.error('[WebSocket] Connection error', error);
      this.reconnectLater();
      this.setUpFailures += 1;
      this.options.onSetUpFailure?.(this.setUpFailures);
    }
  }

  private open(url: string): void {
    const ws = new WebSocket(url);
    this.ws = ws;
    this.timer = setTimeout(() => {
      console.warn('[WebSocket] No connection in time');
      this.reconnectLater();
    }, TIMEOUT_MS);
    ws.onopen = () => {
      if (ws !== this.ws) {
        ws.close(NORMAL_CLOSURE); // on Android a socket may still open after `close`
        return;
      }
      clearTimeout(this.timer);
      this.timer = setTimeout(() => {
        this.unstableReconnects = 0;
      }, STABLE_AFTER_MS);
      this.isConnecting = false;
      this.startHeartbeat();
      this.options.onOpen();
      this.stateChanged();
    };
    ws.onmessage = ({ data }) => {
      if (ws !== this.ws) return;
      this.reconnectAttempts = 0; // not in `onopen`: an overloaded server may accept connections and drop them at once
      if (data === 'PONG') globalTaskScheduler.markActive(this.taskId);
      else this.options.onFrame(String(data));
    };
    ws.onerror = () => {
      if (ws !== this.ws) return;
      console.error('[WebSocket] Connection error');
      this.addBreadcrumb('ws_error', 'error');
      this.reconnectLater();
    };
    ws.onclose = ({ code }) => {
      if (ws !== this.ws) return;
      if (code === NORMAL_CLOSURE && !this.options.isPlain) {
        this.release(); // the server ended it on purpose; only the owner opens it again
        this.stateChanged();
        return;
      }
      this.addBreadcrumb('ws_close_abnormal', 'info', { close_code: code ?? 0 });
      this.reconnectLater();
    };
  }

  /** The platform reports a failure twice, as error and as close event; the second finds the connection released. */
  private reconnectLater(): void {
    this.release();
    if (this.reconnectAttempts >= MAX_RECONNECT_ATTEMPTS) this.giveUp();
    else this.scheduleReconnect();
    this.stateChanged();
  }

  private scheduleReconnect(): void {
    this.reconnectAttempts += 1;
    this.unstableReconnects += 1;
    const delay = reconnectDelay(this.unstableReconnects);
    this.addBreadcrumb('ws_reconnect_scheduled', 'info', { attempt: this.reconnectAttempts, delay_ms: delay });
    this.timer = setTimeout(() => void this.tryToConnect(), delay);
  }

  private giveUp(): void {
    console.error(`[WebSocket] Max reconnection attempts reached (${MAX_RECONNECT_ATTEMPTS}). Giving up.`);
    this.addBreadcrumb('ws_abandon_max_retries', 'error', { max_attempts: MAX_RECONNECT_ATTEMPTS });
    socketReporter.captureAbandonMaxRetries(this.options.channel);
  }

  private startHeartbeat(): void {
    if (this.options.isPlain) return;
    this.stopHeartbeat = globalTaskScheduler.addTask({
      id: this.taskId,
      checkInterval: PING_INTERVAL_MS,
      timeout: TIMEOUT_MS,
      jitterMs: 200,
      priority: 1,
      category: 'websocket',
      maxRetries: 5,
      executor: () => void this.sendMessage('PING'),
      onTimeout: () => {
        console.warn('[WebSocket] Heartbeat timeout, reconnecting...');
        this.addBreadcrumb('ws_heartbeat_timeout', 'warning');
        this.forceReconnect(true);
      },
    });
  }

  /** Closes the present connection or attempt. Its late events are ignored, since `ws` is another one by then. */
  private release(): void {
    this.attempt += 1;
    this.isConnecting = false;
    clearTimeout(this.timer);
    this.stopHeartbeat?.();
    const { ws } = this;
    this.ws = undefined;
    if (ws && ws.readyState <= ReadyState.OPEN) ws.close(NORMAL_CLOSURE, 'Normal closure');
  }

  private stateChanged(): void {
    this.options.onStateChange?.();
  }

  private addBreadcrumb(message: string, level: 'info' | 'warning' | 'error', data = {}): void {
    socketReporter.addBreadcrumb({ message, level, data: { ws_channel: this.options.channel, ...data } });
  }
}

/**
 * About 1, 2, 4, 8, 16 and then always 30 seconds. A restart of the server cuts all phones off at the same instant: the
 * random factor keeps them from coming back at the same instant, too.
 */
const reconnectDelay = (attempt: number) =>
  Math.round(
    Math.min(FIRST_RECONNECT_DELAY_MS * 2 ** (attempt - 1), LONGEST_RECONNECT_DELAY_MS) * (0.5 + Math.random()),
  );

/** The socket address of an http(s) address; a bare host name counts as http. */
export function convertToWebSocketUrl(url: string): string {
  if (/^wss?:\/\//.test(url)) return url;
  if (/^https?:\/\//.test(url)) return url.replace(/^http/, 'ws');
  return url.startsWith('/') ? `ws://localhost${url}` : `ws://${url}`;
}
