import { getCapitalToken } from '@/services/session';
import type { Remover } from '@/utils/types';
import { ChannelWebSocketService, ReadyState } from './channelSocket';
import { type ChannelFrames, readFrame } from './frames';
import { mergeSubscriptionParams, type SubscriptionParams } from './subscriptionParams';

export interface ConnectionStatus {
  isConnected: boolean;
  /** One of `ReadyState`. */
  readyState: number;
  subscriptionCount: number;
}

/** Why frames may have been missed. "renewed": the subscription was sent again with a new token. */
export type GapCause = 'connected' | 'reconnected' | 'renewed';

interface Subscription<Frame> {
  params: SubscriptionParams;
  callback(frame: Frame): void;
  onGap?(cause: GapCause): void;
}

/**
 * One WebSocket channel for all screens, open while it has subscribers. The server keeps one subscription per
 * connection and replaces it with every frame it gets, so each frame holds the merged wishes of all subscribers.
 */
export class Channel<Name extends keyof ChannelFrames = keyof ChannelFrames> {
  /** Replaced only when something changes, since React compares it by identity. */
  status: ConnectionStatus = { isConnected: false, readyState: ReadyState.CLOSED, subscriptionCount: 0 };
  private readonly subscriptions = new Set<Subscription<ChannelFrames[Name]>>();
  private readonly socket: ChannelWebSocketService;
  private isPaused = false;
  private isUpdateDue = false;
  private wasConnected = false;

  constructor(
    private readonly name: Name,
    private readonly onStatusChange: () => void,
    onSetUpFailure?: (failuresInARow: number) => void,
  ) {
    this.socket = new ChannelWebSocketService({
      channel: name,
      path: `/api/ws-trs-manager/v2/${name}`,
      onOpen: () => {
        void this.subscribeAnew(this.wasConnected ? 'reconnected' : 'connected');
        this.wasConnected = true;
      },
      onFrame: (text) => this.deliver(text),
      onStateChange: () => this.updateStatus(),
      onSetUpFailure,
    });
  }

  /**
   * Subscribes until the remover is called, across reconnects. `onGap` is called after each (re)connect and token
   * refresh: frames may have been missed and the server doesn't repeat them, so load the data again.
   */
  subscribe(
    params: SubscriptionParams,
    callback: (frame: ChannelFrames[Name]) => void,
    onGap?: (cause: GapCause) => void,
  ): Remover {
    const subscription = { params, callback, onGap };
    this.subscriptions.add(subscription);
    this.subscriptionsChanged();
    return () => {
      if (this.subscriptions.delete(subscription)) this.subscriptionsChanged();
    };
  }

  unsubscribeAll(): void {
    this.subscriptions.clear();
    this.wasConnected = false;
    this.socket.close();
    this.updateStatus();
  }

  pause(): void {
    this.isPaused = true;
    this.socket.close();
  }

  resume(): void {
    this.isPaused = false;
    if (this.subscriptions.size > 0) this.socket.connect();
  }

  forceReconnect(evenIfConnected = false): void {
    this.socket.forceReconnect(evenIfConnected);
  }

  /** After each connect, and after a token refresh, since the server ignores a subscription under an expired token. */
  async subscribeAnew(cause: GapCause): Promise<void> {
    await this.sendSubscription();
    if (this.socket.isConnected()) this.tellAll(({ onGap }) => onGap?.(cause));
  }

  private async sendSubscription(): Promise<void> {
    const token = await getCapitalToken();
    if (!token || this.subscriptions.size === 0) return;
    const params = mergeSubscriptionParams([...this.subscriptions].map((subscription) => subscription.params));
    if (this.name !== 'quotes' && !params.username) return;
    const depth = this.name === 'quotes' && { subscribeDOM: true };
    this.socket.sendMessage(JSON.stringify({ token, action: 'SUBSCRIBE', ...params, ...depth }));
  }

  /**
   * Deferred by a timer: changes at the same time make one frame, and the channel stays open from one screen to the
   * next.
   */
  private subscriptionsChanged(): void {
    this.updateStatus();
    if (this.isUpdateDue) return;
    this.isUpdateDue = true;
    setTimeout(() => {
      this.isUpdateDue = false;
      if (this.subscriptions.size === 0) this.socket.close();
      else if (this.socket.isConnected()) void this.sendSubscription();
      else if (!this.isPaused) this.socket.connect();
    });
  }

  /** Parses each frame once for all subscribers. */
  private deliver(text: string): void {
    if (this.subscriptions.size === 0) return;
    const frame = readFrame[this.name](text);
    if (frame === undefined) return;
    this.tellAll(({ callback }) => callback(frame));
  }

  private tellAll(tell: (subscription: Subscription<ChannelFrames[Name]>) => void): void {
    for (const subscription of this.subscriptions) {
      try {
        tell(subscription);
      } catch (error) {
        console.error('[WebSocket] A subscriber failed:', error);
      }
    }
  }

  private updateStatus(): void {
    const { isConnected, readyState, subscriptionCount } = this.status;
    const next = {
      isConnected: this.socket.isConnected(),
      readyState: this.socket.getReadyState(),
      subscriptionCount: this.subscriptions.size,
    };
    const isSame =
      isConnected === next.isConnected &&
      readyState === next.readyState &&
      subscriptionCount === next.subscriptionCount;
    if (isSame) return;
    this.status = next;
    this.onStatusChange();
  }
}
