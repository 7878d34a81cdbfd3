import { onAppStateChange } from '@/platform/appState';
import { getCapitalToken } from '@/services/session';
import type { Remover } from '@/utils/types';
import { ChannelWebSocketService, ReadyState } from './channelSocket';
import { mergeSubscriptionParams, type SubscriptionParams } from './subscriptionParams';

export const WebSocketType = { QUOTES: 'quotes', FUND: 'fund' } as const;
export type WebSocketType = (typeof WebSocketType)[keyof typeof WebSocketType];

export const CHANNELS: readonly WebSocketType[] = Object.values(WebSocketType);

const PATHS: Record<WebSocketType, string> = {
  quotes: '/api/ws-trs-manager/v2/quotes',
  fund: '/api/ws-trs-manager/v2/fund',
};
const OPEN_TIMEOUT_MS = 10_000;

export interface ConnectionStatus {
  isConnected: boolean;
  readyState: number;
  subscriptionCount: number;
}

/** Receives each frame as text; several subscriptions may share one. */
export type FrameHandler = (text: string) => void;
type StatusListener = (type: WebSocketType, status: ConnectionStatus) => void;

interface SubscriptionEntry {
  id: string;
  type: WebSocketType;
  params: SubscriptionParams;
  callback: FrameHandler;
}

let subscriptionNumber = 0;

/**
 * The two shared live channels. The server keeps one subscription per socket and replaces it with each frame, so
 * every frame carries what all subscribers of the channel want together.
 */
export class WebSocketManager {
  private connections = new Map<WebSocketType, ChannelWebSocketService>();
  private subscriptions = new Map<string, SubscriptionEntry>();
  private statusListeners = new Set<StatusListener>();
  private lastStatus = new Map<WebSocketType, ConnectionStatus>();
  private appStateHolders = new Set<object>();
  private removeAppStateListener: Remover | undefined;

  /** Resolves to the subscription's id once the channel is open; a channel that can't be opened rejects. */
  async subscribe(type: WebSocketType, params: SubscriptionParams, callback: FrameHandler, id?: string) {
    subscriptionNumber += 1;
    const entryId = id ?? `${type}_${subscriptionNumber}`;
    await this.openChannel(type);
    this.subscriptions.set(entryId, { id: entryId, type, params, callback });
    this.sendSubscription(type);
    this.publishStatus();
    return entryId;
  }

  /** Nothing is sent; the channel closes with its last subscription. */
  unsubscribe(id: string) {
    const entry = this.subscriptions.get(id);
    if (!entry) return;
    this.subscriptions.delete(id);
    if (this.entriesOf(entry.type).length === 0) {
      this.connections.get(entry.type)?.close();
      this.connections.delete(entry.type);
    }
    this.publishStatus();
  }

  updateSubscription(id: string, params: SubscriptionParams) {
    const entry = this.subscriptions.get(id);
    if (!entry) return;
    entry.params = params;
    this.sendSubscription(entry.type);
  }

  /** Another server is in use: the channel moves there with all it had. */
  async reconnectAfterDomainChange(type: WebSocketType) {
    this.connections.get(type)?.close();
    await this.restore(type);
  }

  forceReconnect(type: WebSocketType, evenIfConnected = false) {
    this.connections.get(type)?.forceReconnect(evenIfConnected);
  }

  pauseAllConnections() {
    for (const connection of this.connections.values()) connection.close();
  }

  async resumeAllConnections() {
    await Promise.all(CHANNELS.map((type) => this.restore(type)));
  }

  /** While anybody holds this, the channels close in the background and come back with the app. */
  registerAppStateListener(): Remover {
    const holder = {};
    this.appStateHolders.add(holder);
    this.removeAppStateListener ??= onAppStateChange((next, previous) => {
      if (next === 'active') void this.resumeAllConnections();
      else if (previous === 'active') this.pauseAllConnections();
    });
    return () => {
      if (!this.appStateHolders.delete(holder) || this.appStateHolders.size > 0) return;
      this.removeAppStateListener?.();
      this.removeAppStateListener = undefined;
    };
  }

  getConnectionStatus(type: WebSocketType): ConnectionStatus {
    const connection = this.connections.get(type);
    return {
      isConnected: connection?.isConnected() ?? false,
      readyState: connection?.getReadyState() ?? ReadyState.CLOSED,
      subscriptionCount: this.entriesOf(type).length,
    };
  }

  getAllConnectionStatus(): Record<WebSocketType, ConnectionStatus> {
    return { quotes: this.getConnectionStatus('quotes'), fund: this.getConnectionStatus('fund') };
  }

  /** Told at once, and then at every change of the channel's status. */
  registerStatusListener(type: WebSocketType, listener: (status: ConnectionStatus) => void): Remover {
    const onChange: StatusListener = (changed, status) => {
      if (changed === type) listener(status);
    };
    this.statusListeners.add(onChange);
    listener(this.getConnectionStatus(type));
    return () => void this.statusListeners.delete(onChange);
  }

  /** Ends everything of a login. Listeners of status and app state stay: they belong to screens that go on. */
  cleanup() {
    for (const connection of this.connections.values()) connection.close();
    this.connections.clear();
    this.subscriptions.clear();
    this.publishStatus();
  }

  private async openChannel(type: WebSocketType) {
    const connection = this.connectionOf(type);
    if (connection.isConnected()) return;
    void connection.connect(PATHS[type]);
    await connection.waitUntilOpen(OPEN_TIMEOUT_MS);
  }

  /** Opens a channel that somebody uses; the subscription goes out when it opens. */
  private async restore(type: WebSocketType) {
    if (this.entriesOf(type).length === 0) return;
    try {
      const connection = this.connectionOf(type);
      if (connection.isConnected()) this.sendSubscription(type);
      else await this.openChannel(type);
    } catch {
      // the socket goes on trying by itself
    }
  }

  private connectionOf(type: WebSocketType) {
    const present = this.connections.get(type);
    if (present) return present;
    const connection = new ChannelWebSocketService(type, {
      onOpen: () => this.sendSubscription(type),
      onFrame: (text) => this.deliver(type, text),
      onStateChange: () => this.publishStatus(),
    });
    this.connections.set(type, connection);
    return connection;
  }

  private deliver(type: WebSocketType, text: string) {
    for (const callback of new Set(this.entriesOf(type).map((entry) => entry.callback))) {
      try {
        callback(text);
      } catch (error) {
        console.error('[WebSocket] A subscriber failed:', error);
      }
    }
  }

  private entriesOf(type: WebSocketType) {
    return [...this.subscriptions.values()].filter((entry) => entry.type === type);
  }

  private async sendSubscription(type: WebSocketType) {
    const token = await getCapitalToken();
    const params = mergeSubscriptionParams(type, this.entriesOf(type)); // after the wait: they may have changed
    if (!token || Object.keys(params).length === 0) return;
    if (type === WebSocketType.FUND && !params.username) return;
    const frame = {
      token,
      action: 'SUBSCRIBE',
      ...params,
      ...(type === WebSocketType.QUOTES && { subscribeDOM: true }),
    };
    this.connections.get(type)?.sendMessage(JSON.stringify(frame));
  }

  private publishStatus() {
    for (const type of CHANNELS) {
      const status = this.getConnectionStatus(type);
      const last = this.lastStatus.get(type);
      if (last && isSameStatus(last, status)) continue;
      this.lastStatus.set(type, status);
      for (const listener of [...this.statusListeners]) listener(type, status);
    }
  }
}

const isSameStatus = (a: ConnectionStatus, b: ConnectionStatus) =>
  a.isConnected === b.isConnected && a.readyState === b.readyState && a.subscriptionCount === b.subscriptionCount;

export const webSocketManager = new WebSocketManager();
