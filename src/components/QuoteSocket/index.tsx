import { useEffect, useRef } from 'react';
import { useSettled } from '@/components/hooks/useSettled';
import { type AppStateStatus, currentAppState, onAppStateChange } from '@/platform/appState';
import { WebSocketService } from '@/services/realtime/webSocketService';
import { quoteBoard } from '@/stores/market/quoteBoard';
import { QuotePause } from '@/stores/market/useQuotes';

interface QuoteSocketProps {
  path: string;
  instrumentIds: readonly (string | undefined)[];
}

/** Debounces the subscription while the user scrolls. */
const SCROLL_PAUSE_MS = 100;

/**
 * Inside a list, keeps the quotes of its rows live over the older quote socket, while the app is in the foreground.
 * Renders nothing.
 */
export function QuoteSocket({ path, instrumentIds }: QuoteSocketProps) {
  const wanted = useSettled([...new Set(instrumentIds)].filter(Boolean).sort().join(), SCROLL_PAUSE_MS);
  const connection = useRef<WebSocketService>(null);
  useEffect(
    () =>
      quoteBoard.watchSource(QuotePause.TABLE, (onQuotes) => {
        const socket = new WebSocketService({ path, onQuotes });
        connection.current = socket;
        const follow = (state: AppStateStatus) => (state === 'active' ? socket.connect() : socket.close());
        follow(currentAppState());
        const stopFollowing = onAppStateChange(follow);
        return () => {
          stopFollowing();
          socket.close();
        };
      }),
    [path],
  );
  // biome-ignore lint/correctness/useExhaustiveDependencies: another path is another connection
  useEffect(() => {
    if (wanted) connection.current?.subscribe(wanted.split(','));
  }, [path, wanted]);
  return null;
}
