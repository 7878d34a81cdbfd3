import type { QuietRequest } from '@/services/http/types';
import type { FundEvent } from '@/services/realtime/frames';
import { useAppStore } from '@/stores/app';
import { useChannelFallback } from '@/stores/realtime/useChannelFallback';
import { useWebSocketSubscription } from '@/stores/realtime/useWebSocketSubscription';
import { useAccountStore } from '../store';
import { selectedPartyCode } from '../tradeAccount';

interface FundChannel {
  /** Called for every event after the account store has applied it. */
  onEvent?: (event: Readonly<FundEvent>) => void;
  /**
   * Reload what the page shows, since events may have been missed. Without a connection it is called every few seconds
   * while the screen has the focus, with `isQuiet`.
   */
  onGap: (request: QuietRequest) => unknown;
}

/** Subscribes to the fund channel and keeps the account store up to date. */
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
