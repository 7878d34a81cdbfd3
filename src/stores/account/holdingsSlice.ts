import type { Currency } from '@/config/currencies';
import { getHoldingListApi, type OmsPosition } from '@/services/http/api/orders';
import { type HoldingInfo, mergePositions, toHoldingInfo } from './holdings';
import { createLoaderSlot } from './loaderSlot';
import { selectedPartyCode } from './tradeAccount';
import type { SliceActions } from './types';

/** By which field of its rows a table is sorted. */
export interface SortChoice {
  key: string;
  value: 'asc' | 'desc';
}

/** What belongs to the selected trade account and must go when another is selected. */
export const freshHoldings = () => ({
  holdingInfo: { CNY: {}, USD: {}, HKD: {}, extra: {} } as HoldingInfo,
  holdingLoading: false,
  /** A load has finished, so that an empty list means "no positions". */
  holdingApiReady: false,
});

export const freshHoldingsState = () => ({
  ...freshHoldings(),
  holdingSortState: { CNY: null, USD: null, HKD: null } as Record<Currency, SortChoice | null>,
});
export type HoldingsState = ReturnType<typeof freshHoldingsState>;

export interface HoldingsActions {
  syncHoldingListHandle: () => Promise<void>;
  /** Merges positions that the fund channel has pushed. */
  incrementUpdateHoldingListHandle: (rows: OmsPosition[]) => void;
}

export const createHoldingsActions: SliceActions<HoldingsActions> = (set, get) => {
  const takeTurn = createLoaderSlot(() => selectedPartyCode(get()));

  return {
    syncHoldingListHandle: async () => {
      const turn = takeTurn();
      const partyCode = selectedPartyCode(get());
      if (!partyCode) return set({ holdingApiReady: true, holdingLoading: false });

      set({ holdingLoading: true });
      const { data } = await getHoldingListApi(
        { options: { includeQuote: true }, partyCodes: [partyCode] },
        { signal: turn.signal },
      );
      if (turn.isNewest()) set({ holdingLoading: false });
      if (!turn.isCurrent()) return;
      set({ holdingApiReady: true });
      if (Array.isArray(data)) set({ holdingInfo: toHoldingInfo(data) });
    },

    incrementUpdateHoldingListHandle: (rows) => {
      const partyCode = selectedPartyCode(get());
      const own = rows.filter((row) => partyCode !== '' && row.partyCode === partyCode);
      if (own.length > 0) set({ holdingInfo: mergePositions(own, get().holdingInfo) });
    },
  };
};
