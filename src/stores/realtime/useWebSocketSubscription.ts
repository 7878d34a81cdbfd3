import { useEffect, useEffectEvent } from 'react';
import type { ChannelFrames } from '@/services/realtime/frames';
import type { SubscriptionParams } from '@/services/realtime/subscriptionParams';
import { type WebSocketType, webSocketManager } from '@/services/realtime/webSocketManager';

interface LiveSubscription<Type extends WebSocketType> {
  type: Type;
  /** What the screen wants at present; undefined for nothing, as while it is hidden or has no instrument yet. */
  params: SubscriptionParams | undefined;
  /**
   * Receives every frame of the channel, also what only other screens asked for. All of them share the frame: don't
   * change it.
   */
  onMessage: (frame: ChannelFrames[Type]) => void;
  /** The channel may have missed something, as at every opening: load anew what its frames keep up to date. */
  onGap?: () => void;
}

/**
 * Takes part in a live channel while the component is mounted. Whatever happens to the connection, the subscription
 * comes back with it; there is nothing to send or to clean up.
 */
export function useWebSocketSubscription<Type extends WebSocketType>({
  type,
  params,
  onMessage,
  onGap,
}: LiveSubscription<Type>): void {
  const deliver = useEffectEvent(onMessage);
  const tellOfGap = useEffectEvent(() => onGap?.());
  const wanted = params && JSON.stringify(params); // equal wishes are the same wish, though each render makes a new one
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
