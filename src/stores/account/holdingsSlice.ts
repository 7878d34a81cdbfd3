import type { Currency } from '@/config/currencies';
import { getHoldingListApi } from '@/services/http/api/orders';
import type { QuietRequest } from '@/services/http/types';
import type { SortChoice } from '@/utils/rowSorting';
import { type HoldingInfo, toHoldingInfo, withPushedPositions } from './holdings';
import { createLoaderSlot } from './loaderSlot';
import { pushed } from './pushed';
import { selectedPartyCode } from './tradeAccount';
import type { SliceActions } from './types';

/** The state that belongs to the selected trade account and is reset when another is selected. */
export const freshHoldings = () => ({
  holdingInfo: { CNY: {}, USD: {}, HKD: {}, extra: {} } as HoldingInfo,
  /** A list has been loaded, so an empty one means "no positions". */
  holdingApiReady: false,
});

export const freshHoldingsState = () => ({
  ...freshHoldings(),
  holdingSortState: { CNY: null, USD: null, HKD: null } as Record<Currency, SortChoice | null>,
});
export type HoldingsState = ReturnType<typeof freshHoldingsState>;

export interface HoldingsActions {
  /** Resolves to whether it succeeded, like all loads of the store. */
  syncHoldingListHandle: (request?: QuietRequest) => Promise<boolean>;
}

export const createHoldingsActions: SliceActions<HoldingsActions> = (set, get) => {
  const takeTurn = createLoaderSlot('selectedAccount');

  return {
    syncHoldingListHandle: async (request) => {
      const turn = takeTurn();
      const partyCode = selectedPartyCode(get());
      if (!partyCode) {
        set({ holdingApiReady: true });
        return true;
      }

      const body = { options: { includeQuote: true as const }, partyCodes: [partyCode] };
      const [{ data }, newer] = await pushed.positions.during(
        getHoldingListApi(body, { ...request, signal: turn.signal }),
      );
      if (!turn.isCurrent() || !Array.isArray(data)) return false;
      set({ holdingApiReady: true, holdingInfo: withPushedPositions(toHoldingInfo(data), newer) });
      return true;
    },
  };
};
