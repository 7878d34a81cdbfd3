import { useEffect, useRef } from 'react';
import { type AppStateStatus, currentAppState, onAppStateChange } from '@/platform/appState';
import { WebSocketService } from '@/services/realtime/webSocketService';
import { quoteBoard } from '@/stores/market/quoteBoard';
import { QuotePause } from '@/stores/market/useQuotes';
import { useSettled } from './useSettled';

/** Debounces the subscription while the user scrolls. */
const SCROLL_PAUSE_MS = 100;

/**
 * Keeps the quotes of a list live over the older quote socket, while the app is in the foreground. Without a path it does
 * nothing; other pages use `useLiveQuotes`.
 */
export function useQuoteSocket(path: string | undefined, instrumentIds: readonly (string | undefined)[]): void {
  const wanted = useSettled([...new Set(instrumentIds)].filter(Boolean).sort().join(), SCROLL_PAUSE_MS);
  const connection = useRef<WebSocketService>(null);
  useEffect(() => {
    if (!path) return undefined;
    return quoteBoard.watchSource(QuotePause.TABLE, (onQuotes) => {
      const socket = new WebSocketService({ path, onQuotes });
      connection.current = socket;
      const follow = (state: AppStateStatus) => (state === 'active' ? socket.connect() : socket.close());
      follow(currentAppState());
      const stopFollowing = onAppStateChange(follow);
      return () => {
        stopFollowing();
        socket.close();
      };
    });
  }, [path]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another path is another connection
  useEffect(() => {
    if (wanted) connection.current?.subscribe(wanted.split(','));
  }, [path, wanted]);
}
