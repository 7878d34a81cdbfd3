import { currentAppState, onAppStateChange } from '@/platform/appState';
import { onSessionEnded, onTokenRenewed } from '@/services/session';
import { onServerChange } from '@/services/transport/chosenServer';
import { createEvent } from '@/utils/event';
import { removerOf } from '@/utils/removerOf';
import type { Remover } from '@/utils/types';
import { Channel, type ConnectionStatus, type GapCause } from './channel';
import type { ChannelFrames } from './frames';
import { reportNotificationFailure } from './socketReports';
import type { SubscriptionParams } from './subscriptionParams';

export const WebSocketType = { QUOTES: 'quotes', FUND: 'fund', NOTIFICATION: 'notification' } as const;
export type WebSocketType = keyof ChannelFrames;

export const CHANNELS: readonly WebSocketType[] = Object.values(WebSocketType);

/** Debounces the reconnection after a change of server. */
const FOLLOW_SERVER_DELAY_MS = 150;

/**
 * All live channels. They disconnect in the background, reconnect after a change of server and subscribe again after a
 * token refresh.
 */
export class WebSocketManager {
  private readonly statusChanges = createEvent();
  private readonly channels: { [Type in WebSocketType]: Channel<Type> } = {
    quotes: new Channel('quotes', this.statusChanges.emit),
    fund: new Channel('fund', this.statusChanges.emit),
    notification: new Channel('notification', this.statusChanges.emit, reportNotificationFailure),
  };
  private isManualGoBackground = false;

  /** Call it once at start-up. The remover closes everything. */
  initialize(): Remover {
    // After Android has recreated the window, the app may have returned before anything listened.
    if (currentAppState() === 'active') this.resumeAllConnections();
    let moving: ReturnType<typeof setTimeout> | undefined;
    return removerOf([
      onAppStateChange((next, previous) => {
        if (next === 'active') this.resumeAllConnections();
        else if (previous === 'active') this.pauseAllConnections();
      }),
      onServerChange(() => {
        clearTimeout(moving);
        moving = setTimeout(() => {
          for (const type of CHANNELS) this.forceReconnect(type, true);
        }, FOLLOW_SERVER_DELAY_MS);
      }),
      onSessionEnded(() => this.cleanup()), // the server serves a running subscription even after its token has expired
      // The server ignores a subscription under an expired token, for example after a night in the background.
      onTokenRenewed((owner) => {
        if (owner === 'capital') for (const type of CHANNELS) void this.channels[type].subscribeAnew('renewed');
      }),
      () => {
        clearTimeout(moving);
        this.cleanup();
      },
    ]);
  }

  subscribe<Type extends WebSocketType>(
    type: Type,
    params: SubscriptionParams,
    callback: (frame: ChannelFrames[Type]) => void,
    onGap?: (cause: GapCause) => void,
  ): Remover {
    return this.channels[type].subscribe(params, callback, onGap);
  }

  /** Reconnects a lost channel without waiting for its next attempt. */
  forceReconnect(type: WebSocketType, evenIfConnected = false): void {
    this.channels[type].forceReconnect(evenIfConnected);
  }

  pauseAllConnections(): void {
    for (const type of CHANNELS) {
      if (type !== 'notification' || !this.isManualGoBackground) this.channels[type].pause();
    }
  }

  resumeAllConnections(): void {
    for (const type of CHANNELS) this.channels[type].resume();
  }

  /** Set while the user is in a picker or the camera, which looks like the background: notifications keep coming. */
  setIsManualGoBackground(isManual: boolean): void {
    this.isManualGoBackground = isManual;
  }

  getConnectionStatus(type: WebSocketType): ConnectionStatus {
    return this.channels[type].status;
  }

  /** Subscribes to changes of any channel's status. */
  readonly onStatusChange = this.statusChanges.on;

  /** Closes all channels and drops their subscriptions, at the end of a login. */
  cleanup(): void {
    for (const type of CHANNELS) this.channels[type].unsubscribeAll();
  }
}

export const webSocketManager = new WebSocketManager();
