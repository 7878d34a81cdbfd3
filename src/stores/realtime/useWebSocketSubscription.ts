import { useEffect, useEffectEvent } from 'react';
import type { ChannelFrames } from '@/services/realtime/frames';
import type { SubscriptionParams } from '@/services/realtime/subscriptionParams';
import { type WebSocketType, webSocketManager } from '@/services/realtime/webSocketManager';

interface LiveSubscription<Type extends WebSocketType> {
  type: Type;
  /** The present subscription; undefined for none, for example while the screen is hidden. */
  params: SubscriptionParams | undefined;
  /**
   * Called for every frame of the channel, even those that only other screens have subscribed to. All subscribers share
   * the frame object: don't mutate it.
   */
  onMessage: (frame: ChannelFrames[Type]) => void;
  /** Called after each connect, since frames may have been missed: reload the data that they keep up to date. */
  onGap?: () => void;
}

/** Subscribes to a live channel while the component is mounted, across reconnects. */
export function useWebSocketSubscription<Type extends WebSocketType>({
  type,
  params,
  onMessage,
  onGap,
}: LiveSubscription<Type>): void {
  const deliver = useEffectEvent(onMessage);
  const tellOfGap = useEffectEvent(() => onGap?.());
  const wanted = params && JSON.stringify(params); // compared as text, since each render creates a new object
  useEffect(() => {
    if (!wanted) return undefined;
    return webSocketManager.subscribe(
      type,
      JSON.parse(wanted),
      (frame) => deliver(frame),
      () => tellOfGap(),
    );
  }, [type, wanted]);
}
