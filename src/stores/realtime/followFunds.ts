/*
 * Derives one subscription from three stores and replaces it when its content changes. Pushed
 * events go into the account store and then out as news, while connection changes become news
 * without data. The returned remover ends both the store listeners and the current subscription.
 */
import type { SubscriptionParams } from '@/services/realtime/subscriptionParams';
import { webSocketManager } from '@/services/realtime/webSocketManager';
import { selectedPartyCode, useAccountStore } from '@/stores/account';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import { removerOf } from '@/utils/removerOf';
import type { Remover } from '@/utils/types';
import { news } from './news';

const GAP_NEWS = { connected: 'START', reconnected: 'GAP', renewed: 'START' } as const;

/** Keeps the account store up to date while a customer is logged in, and tells the pages what was pushed or missed. */
export function followFunds(): Remover {
  // Only the step from connected to not connected is news; failed attempts before the first
  // connection are not.
  let wasConnected = false;
  return removerOf([
    subscribeToFunds(),
    webSocketManager.onStatusChange(() => {
      const { isConnected } = webSocketManager.getConnectionStatus('fund');
      if (wasConnected && !isConnected) news.emit({ topic: 'LATER' }); // and then more often
      wasConnected = isConnected;
    }),
  ]);
}

/** Subscribes to the fund channel for the customer and the selected trade account. */
function subscribeToFunds(): Remover {
  let subscribed: string | undefined;
  let unsubscribe: Remover | undefined;
  const update = () => {
    const params = subscription();
    const wanted = params && JSON.stringify(params);
    // The stores also report unrelated changes, and the parameters are a new object each time, so
    // their JSON is compared. Selecting account A adds "orderAccounts":["A"] and leads to a new
    // subscription; a logout gives undefined.
    if (wanted === subscribed) return;
    subscribed = wanted;
    const leave = unsubscribe;
    unsubscribe =
      params &&
      webSocketManager.subscribe(
        'fund',
        params,
        (event) => {
          // The store comes first, because pages may read it as soon as they get the news.
          useAccountStore.getState().applyFundEvent(event);
          news.emit(event);
        },
        (cause) => news.emit({ topic: GAP_NEWS[cause] }),
      );
    // Left only after the new subscription exists, so that a switch of accounts doesn't leave the
    // channel without a subscriber in between.
    leave?.();
  };
  update();
  const stores = [useGlobalStore, useAppStore, useAccountStore];
  // Wrapped in a function to end the subscription current at removal, not the one present now.
  return removerOf([...stores.map((store) => store.subscribe(update)), () => unsubscribe?.()]);
}

function subscription(): SubscriptionParams | undefined {
  const { username } = useAppStore.getState().userInfo;
  if (!useGlobalStore.getState().loginStatus || !username) return undefined;
  const state = useAccountStore.getState();
  const account = selectedPartyCode(state);
  return {
    username,
    partyCode: state.capitalAccountList[0]?.partyCode,
    orderAccounts: account ? [account] : undefined,
  };
}
