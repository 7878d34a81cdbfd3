import { getOrderListApi, type OmsOrder } from '@/services/http/api/orders';
import { mergeByKey } from '@/utils/list';
import { readDecimal } from '@/utils/number';
import type { SortChoice } from './holdingsSlice';
import { createLoaderSlot } from './loaderSlot';
import { selectedPartyCode } from './tradeAccount';
import type { SliceActions } from './types';

/** What belongs to the selected trade account and must go when another is selected. */
export const freshOrders = () => ({
  /** Today's swap orders. */
  entrustedList: [] as OmsOrder[],
  entrustedLoading: false,
  entrustedApiReady: false,
});

export const freshOrdersState = () => ({ ...freshOrders(), entrustedSortState: null as SortChoice | null });
export type OrdersState = ReturnType<typeof freshOrdersState>;

export interface OrdersActions {
  syncEntrustedListHandle: () => Promise<void>;
  /** Merges orders that the fund channel has pushed. */
  incrementUpdateEntrustedListHandle: (rows: OmsOrder[]) => void;
}

/** The server says "Canceled" even when part of the order was filled, and the customer must see that part. */
export const withShownStatus = (order: OmsOrder): OmsOrder =>
  order.orderStatus === 'Canceled' && readDecimal(order.cumQty)?.gt(0)
    ? { ...order, orderStatus: 'PartiallyCanceled' }
    : order;

export const createOrdersActions: SliceActions<OrdersActions> = (set, get) => {
  const takeTurn = createLoaderSlot(() => selectedPartyCode(get()));

  return {
    syncEntrustedListHandle: async () => {
      const turn = takeTurn();
      const partyCode = selectedPartyCode(get());
      if (!partyCode) return set({ entrustedLoading: false });

      set({ entrustedLoading: true });
      const { data } = await getOrderListApi(
        { partyCodes: [partyCode], fetchCurrentOrder: true },
        { signal: turn.signal },
      );
      if (turn.isNewest()) set({ entrustedLoading: false });
      if (!turn.isCurrent()) return;
      set({ entrustedApiReady: true });
      if (Array.isArray(data)) {
        set({ entrustedList: data.filter(({ instrumentId }) => instrumentId).map(withShownStatus) });
      }
    },

    incrementUpdateEntrustedListHandle: (rows) => {
      const partyCode = selectedPartyCode(get());
      const own = rows.filter((row) => partyCode !== '' && row.partyCode === partyCode).map(withShownStatus);
      if (own.length > 0) set({ entrustedList: mergeByKey(get().entrustedList, own, 'orderId') });
    },
  };
};
