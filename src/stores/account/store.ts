import { create } from 'zustand';
import { type PersistStorage, persist } from 'zustand/middleware';
import { storage, writeJson } from '@/platform/storage';
import { onSessionEnded, setCurrentTradeAccount } from '@/services/session';
import { createCapitalActions, freshCapitalState } from './capitalSlice';
import { createHoldingsActions, freshHoldings, freshHoldingsState } from './holdingsSlice';
import { abortLoaders } from './loaderSlot';
import { createOptionsActions, freshOptionsState } from './optionsSlice';
import { createOrdersActions, freshOrders, freshOrdersState } from './ordersSlice';
import { createSharedActions, freshSharedState } from './sharedSlice';
import { selectedPartyCode } from './tradeAccount';
import { createTradeAccountsActions, freshTradeAccountsState } from './tradeAccountsSlice';
import type { AccountStore, AccountStoreState } from './types';

const STORAGE_KEY = 'account-storage';

/** Every call makes all lists and records anew: a fresh state shares nothing with an earlier one. */
export const createFreshAccountState = (): AccountStoreState => ({
  ...freshSharedState(),
  ...freshCapitalState(),
  ...freshTradeAccountsState(),
  ...freshHoldingsState(),
  ...freshOrdersState(),
  ...freshOptionsState(),
  listsPartyCode: '',
});

/** What the next start shows before any answer has come. */
const keptFields = (state: AccountStoreState) => ({
  capitalAccountStatusInfo: state.capitalAccountStatusInfo,
  capitalPayPasswordEmpty: state.capitalPayPasswordEmpty,
  capitalAccountList: state.capitalAccountList,
  trsAccountList: state.trsAccountList,
  enquiryList: state.enquiryList,
  outstandingList: state.outstandingList,
  allOutstandingList: state.allOutstandingList,
  orderList: state.orderList,
  listsPartyCode: state.listsPartyCode,
});
type KeptFields = ReturnType<typeof keptFields>;

let written: KeptFields | undefined;

/** Writes only when a kept field has changed; most changes of the store are pushed positions and orders. */
const keptFieldsStorage: PersistStorage<KeptFields> = {
  getItem: async (key) => JSON.parse((await storage.getItem(key)) ?? 'null'),
  setItem: async (key, value) => {
    const changed = Object.entries(value.state).some(([field, held]) => held !== written?.[field as keyof KeptFields]);
    if (!changed) return;
    written = value.state;
    await writeJson(key, value).catch((error) => console.error('[Account Store] The state was not kept:', error));
  },
  removeItem: () => {}, // a logout removes the copy itself, and waits for that
};

export const useAccountStore = create<AccountStore>()(
  persist<AccountStore, [], [], KeptFields>(
    (set, get, api) => ({
      ...createFreshAccountState(),
      ...createSharedActions(set, get, api),
      ...createCapitalActions(set, get, api),
      ...createTradeAccountsActions(set, get, api),
      ...createHoldingsActions(set, get, api),
      ...createOrdersActions(set, get, api),
      ...createOptionsActions(set, get, api),
      resetAccountState: () => {
        abortLoaders();
        set(createFreshAccountState());
      },
    }),
    {
      name: STORAGE_KEY,
      storage: keptFieldsStorage,
      partialize: keptFields,
      onRehydrateStorage: () => (state, error) => {
        if (error) console.error('rehydration error', error);
        else void state?.getHasLoginTradeAccountsHandle();
      },
    },
  ),
);

useAccountStore.subscribe((state, previous) => {
  if (state.trsAccountDetail !== previous.trsAccountDetail) followSelection(state);
});

/**
 * The session sends the selected account's second factor, so it must hear of every selection. What was loaded for one
 * account goes as soon as another is selected, or none; what a restart has brought back of the same account stays.
 */
function followSelection(state: AccountStore) {
  const partyCode = selectedPartyCode(state);
  if (partyCode) void setCurrentTradeAccount(state.trsAccountDetail);
  if (partyCode !== state.listsPartyCode) {
    useAccountStore.setState({
      ...freshHoldings(),
      ...freshOrders(),
      ...freshOptionsState(),
      listsPartyCode: partyCode,
    });
  }
}

/** Empties the store and what is kept of it. */
export async function clearAccountStoreOnLogout(): Promise<void> {
  useAccountStore.getState().resetAccountState();
  useAccountStore.persist.clearStorage(); // ends a restore that is under way
  written = undefined;
  await storage.removeItem(STORAGE_KEY);
}

onSessionEnded(clearAccountStoreOnLogout);
