import type { FundEvent } from '@/services/realtime/frames';
import { useAppStore } from '@/stores/app';
import { useChannelFallback } from '@/stores/realtime/useChannelFallback';
import { useWebSocketSubscription } from '@/stores/realtime/useWebSocketSubscription';
import type { QuietRequest } from '../loaderSlot';
import { useAccountStore } from '../store';
import { selectedPartyCode } from '../tradeAccount';

interface FundChannel {
  /** Hears of every event once the account store has taken it in. */
  onEvent?: (event: Readonly<FundEvent>) => void;
  /**
   * Load anew what the page shows: something may have been missed. Without a live channel this is called again and again
   * while the screen is in front, and quietly.
   */
  onGap: (request: QuietRequest) => unknown;
}

/** Keeps the account store up to date with what the server pushes about the user and the selected trade account. */
export function useFundChannel({ onEvent, onGap }: FundChannel): void {
  const username = useAppStore((state) => state.userInfo.username);
  const partyCode = useAccountStore((state) => state.capitalAccountList[0]?.partyCode);
  const account = useAccountStore(selectedPartyCode);
  const applyFundEvent = useAccountStore((state) => state.applyFundEvent);
  useWebSocketSubscription({
    type: 'fund',
    params: username ? { username, partyCode, orderAccounts: account ? [account] : undefined } : undefined,
    onMessage: (event) => {
      applyFundEvent(event);
      onEvent?.(event);
    },
    onGap: () => void onGap({}),
  });
  useChannelFallback('fund', () => onGap({ isQuiet: true }));
}
