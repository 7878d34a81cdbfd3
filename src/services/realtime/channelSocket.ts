import { getApiUrl } from '@/services/servers/chosenServer';
import { getCapitalToken } from '@/services/session';
import type { Remover } from '@/utils/types';
import { socketReporter } from './socketReports';
import { globalTaskScheduler } from './taskScheduler';

const MAX_RECONNECT_ATTEMPTS = 20;
const FIRST_RECONNECT_DELAY_MS = 1000;
const LONGEST_RECONNECT_DELAY_MS = 30_000;
const PING_INTERVAL_MS = 5000;
const SILENCE_LIMIT_MS = 20_000;
const NORMAL_CLOSURE = 1000;

/** The ready states of the WebSocket standard. */
export const ReadyState = { CONNECTING: 0, OPEN: 1, CLOSING: 2, CLOSED: 3 } as const;

export interface ChannelHandlers {
  /** Every open starts a connection that knows nothing of earlier ones: subscribe anew here. */
  onOpen(): void;
  /** Every frame but "PONG", as received. */
  onFrame(text: string): void;
  onStateChange?(): void;
}

let instances = 0;

/**
 * One text WebSocket to one channel of the server in use. It opens only while a user is logged in, keeps itself
 * alive, and reconnects with growing delays until its owner closes it.
 */
export class ChannelWebSocketService {
  private ws: WebSocket | undefined;
  private path: string | undefined;
  private isConnecting = false;
  /** Raised by every connect, close and drop: an attempt that waited for storage gives up when it changed. */
  private attempt = 0;
  private reconnectAttempts = 0;
  private reconnectTimer: ReturnType<typeof setTimeout> | undefined;
  private isAbandonReported = false;
  private stopHeartbeat: Remover | undefined;
  private waiters = new Set<() => void>();
  private readonly taskId: string;

  constructor(
    private readonly channel: string,
    private readonly handlers: ChannelHandlers,
  ) {
    instances += 1;
    this.taskId = `ws-heartbeat-${channel}-${instances}`;
  }

  /** Does nothing while a connection is open or on its way, and without a login. */
  async connect(path: string): Promise<void> {
    if (this.isConnecting || this.isConnected()) return;
    this.release();
    const attempt = this.attempt;
    this.isConnecting = true;
    try {
      const token = await getCapitalToken();
      if (attempt !== this.attempt) return;
      if (!token) {
        this.isConnecting = false;
        this.stateChanged();
        return;
      }
      this.path = path;
      const { baseUrl } = await getApiUrl();
      if (attempt !== this.attempt) return;
      this.open(convertToWebSocketUrl(`${baseUrl}${path}`));
    } catch (error) {
      if (attempt !== this.attempt) return;
      console.error('[WebSocket] Connection error', error);
      this.isConnecting = false;
      this.tryReconnect();
    }
  }

  private open(url: string) {
    const ws = new WebSocket(url);
    this.ws = ws;
    let hasFailed = false;
    // The platform reports a failed connection twice, as an error and as a close: it counts once.
    const fail = () => {
      if (hasFailed || ws !== this.ws) return;
      hasFailed = true;
      this.stopHeartbeat?.();
      this.isConnecting = false;
      this.tryReconnect();
    };
    ws.onopen = () => {
      if (ws !== this.ws) return;
      this.isConnecting = false;
      this.resetReconnectState();
      this.startHeartbeat();
      this.handlers.onOpen();
      this.stateChanged();
    };
    ws.onmessage = ({ data }) => {
      if (ws !== this.ws) return;
      if (data === 'PONG') globalTaskScheduler.markActive(this.taskId);
      else this.handlers.onFrame(String(data));
    };
    ws.onerror = () => {
      if (ws !== this.ws) return;
      console.error('[WebSocket] Connection error');
      this.addBreadcrumb('ws_error', 'error');
      fail();
    };
    ws.onclose = ({ code }) => {
      if (ws !== this.ws) return;
      if (code !== NORMAL_CLOSURE) {
        this.addBreadcrumb('ws_close_abnormal', 'info', { close_code: code ?? 0 });
        fail();
        return;
      }
      // The server ended it on purpose; only the owner opens it again.
      this.drop();
    };
  }

  /** Reconnects at once. An open socket is left alone unless `evenIfConnected` says so. */
  forceReconnect(evenIfConnected = false) {
    if (!this.path) return;
    this.resetReconnectState();
    if (this.isConnected() && !evenIfConnected) return;
    if (this.isConnected()) this.release();
    this.tryReconnect(true);
  }

  private tryReconnect(force = false) {
    clearTimeout(this.reconnectTimer);
    this.reconnectTimer = undefined;
    if (this.isConnecting) return; // it will itself end in an open or a failure
    const { path } = this;
    if (!path) return;
    if (!force && this.reconnectAttempts >= MAX_RECONNECT_ATTEMPTS) {
      this.giveUp();
      return;
    }
    this.reconnectAttempts += 1;
    const delay = force ? 0 : reconnectDelay(this.reconnectAttempts);
    this.addBreadcrumb('ws_reconnect_scheduled', 'info', { attempt: this.reconnectAttempts, delay_ms: delay });
    this.reconnectTimer = setTimeout(() => {
      this.reconnectTimer = undefined;
      void this.connect(path);
    }, delay);
    this.stateChanged();
  }

  private giveUp() {
    console.error(`[WebSocket] Max reconnection attempts reached (${MAX_RECONNECT_ATTEMPTS}). Giving up.`);
    this.addBreadcrumb('ws_abandon_max_retries', 'error', { max_attempts: MAX_RECONNECT_ATTEMPTS });
    if (!this.isAbandonReported) socketReporter.captureAbandonMaxRetries(this.channel);
    this.isAbandonReported = true;
    this.stateChanged();
  }

  private startHeartbeat() {
    this.stopHeartbeat = globalTaskScheduler.addTask({
      id: this.taskId,
      checkInterval: PING_INTERVAL_MS,
      timeout: SILENCE_LIMIT_MS,
      jitterMs: 200,
      priority: 1,
      category: 'websocket',
      maxRetries: 5,
      executor: () => void this.sendMessage('PING'),
      onTimeout: () => {
        console.warn('[WebSocket] Heartbeat timeout, reconnecting...');
        this.addBreadcrumb('ws_heartbeat_timeout', 'warning');
        this.release();
        this.tryReconnect(true);
      },
    });
  }

  /** False when the socket is not open: nothing is kept for later, since every open subscribes anew. */
  sendMessage(text: string): boolean {
    if (!this.isConnected()) return false;
    this.ws?.send(text);
    return true;
  }

  /** Resolves when the socket is open; rejects when nothing tries to open it any more, or after `timeoutMs`. */
  waitUntilOpen(timeoutMs: number): Promise<void> {
    return new Promise((resolve, reject) => {
      const settle = (end: () => void) => {
        clearTimeout(timer);
        this.waiters.delete(check);
        end();
      };
      const timer = setTimeout(
        () => settle(() => reject(new Error(`Connection timeout for ${this.channel}`))),
        timeoutMs,
      );
      const check = () => {
        if (this.isConnected()) settle(resolve);
        else if (this.isIdle()) settle(() => reject(new Error(`Connection closed for ${this.channel}`)));
      };
      this.waiters.add(check);
      check();
    });
  }

  /** Ends the connection and every attempt at one. */
  close() {
    this.path = undefined;
    this.resetReconnectState();
    this.drop();
  }

  private drop() {
    this.release();
    this.stateChanged();
  }

  /** Lets go of the present socket or attempt without a word: the caller goes on to the next one. */
  private release() {
    this.attempt += 1;
    this.isConnecting = false;
    clearTimeout(this.reconnectTimer);
    this.reconnectTimer = undefined;
    this.stopHeartbeat?.();
    const { ws } = this;
    this.ws = undefined; // first, so that its last events find another socket
    if (ws && ws.readyState <= ReadyState.OPEN) ws.close(NORMAL_CLOSURE, 'Normal closure');
  }

  private resetReconnectState() {
    this.reconnectAttempts = 0;
    this.isAbandonReported = false;
  }

  getReadyState(): number {
    if (this.isConnecting) return ReadyState.CONNECTING;
    return this.ws?.readyState ?? ReadyState.CLOSED;
  }

  isConnected(): boolean {
    return this.ws?.readyState === ReadyState.OPEN;
  }

  private isIdle(): boolean {
    return !this.isConnecting && !this.isConnected() && this.reconnectTimer === undefined;
  }

  private stateChanged() {
    for (const check of [...this.waiters]) check();
    this.handlers.onStateChange?.();
  }

  private addBreadcrumb(message: string, level: 'info' | 'warning' | 'error', data = {}) {
    socketReporter.addBreadcrumb({ message, level, data: { ws_channel: this.channel, ...data } });
  }
}

/** 1, 2, 4, 8, 16 and then always 30 seconds. */
const reconnectDelay = (attempt: number) =>
  Math.min(FIRST_RECONNECT_DELAY_MS * 2 ** (attempt - 1), LONGEST_RECONNECT_DELAY_MS);

/** The socket address of an http(s) address; a bare host name counts as http. */
export function convertToWebSocketUrl(url: string): string {
  if (/^wss?:\/\//.test(url)) return url;
  if (/^https?:\/\//.test(url)) return url.replace(/^http/, 'ws');
  return url.startsWith('/') ? `ws://localhost${url}` : `ws://${url}`;
}
