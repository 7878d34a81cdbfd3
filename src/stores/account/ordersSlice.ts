/*
 * Loads today's swap orders of the selected trade account into the account store. Orders pushed
 * during the request are collected by `pushed.orders` and merged over the response before both are
 * stored in one step, so an older response can't undo them.
 */
import { getOrderListApi, type OmsOrder } from '@/services/http/api/orders';
import type { QuietRequest } from '@/services/http/types';
import type { SortChoice } from '@/utils/rowSorting';
import { createLoaderSlot } from './loaderSlot';
import { toShownOrders, withPushedOrders } from './orders';
import { pushed } from './pushed';
import { selectedPartyCode } from './tradeAccount';
import type { SliceActions } from './types';

/** The state that belongs to the selected trade account and is reset when another is selected. */
export const freshOrders = () => ({
  /** Today's swap orders. */
  entrustedList: [] as OmsOrder[],
  /** Like `holdingApiReady`. */
  entrustedApiReady: false,
});

/**
 * The sort choice stays outside `freshOrders`, so selecting another account doesn't reset it.
 */
export const freshOrdersState = () => ({ ...freshOrders(), entrustedSortState: null as SortChoice | null });
export type OrdersState = ReturnType<typeof freshOrdersState>;

export interface OrdersActions {
  /** Resolves to whether it succeeded, like all loads of the store. */
  syncEntrustedListHandle: (request?: QuietRequest) => Promise<boolean>;
}

export const createOrdersActions: SliceActions<OrdersActions> = (set, get) => {
  const takeTurn = createLoaderSlot('selectedAccount');

  return {
    syncEntrustedListHandle: async (request) => {
      const turn = takeTurn();
      const partyCode = selectedPartyCode(get());
      // Without an account there is nothing to wait for: the list counts as ready and the load as
      // a success.
      if (!partyCode) {
        set({ entrustedApiReady: true });
        return true;
      }

      const body = { partyCodes: [partyCode], fetchCurrentOrder: true as const };
      const [{ data, isEmpty }, newer] = await pushed.orders.during(
        getOrderListApi(body, { ...request, signal: turn.signal }),
      );
      // An outdated turn or an answer that is neither empty nor a list changes nothing, not even
      // the ready flag.
      if (!turn.isCurrent() || !(isEmpty || Array.isArray(data))) return false;
      // An empty answer keeps the held orders, and the pushed ones are still merged into them.
      const orders = data ? toShownOrders(data) : get().entrustedList;
      set({ entrustedApiReady: true, entrustedList: withPushedOrders(orders, newer) });
      return true;
    },
  };
};
