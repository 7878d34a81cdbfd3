import type { FundEvent } from '@/services/realtime/frames';
import { useAppStore } from '@/stores/app';
import { useChannelFallback } from '@/stores/realtime/useChannelFallback';
import { useWebSocketSubscription } from '@/stores/realtime/useWebSocketSubscription';
import { useAccountStore } from '../store';
import { selectedPartyCode } from '../tradeAccount';

interface FundChannel {
  /** Called for every event after the account store has applied it. */
  onEvent?: (event: Readonly<FundEvent>) => void;
  /** Events may have been missed: quietly reload everything that the page shows. */
  onGap: () => unknown;
  /**
   * Called every few seconds while there is no connection and the screen has the focus: poll what the events keep up to
   * date.
   */
  onPoll: () => unknown;
}

/** Subscribes to the fund channel and keeps the account store up to date. */
export function useFundChannel({ onEvent, onGap, onPoll }: FundChannel): void {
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
    onGap: () => void onGap(),
  });
  useChannelFallback('fund', onPoll);
}
