import { create } from 'zustand';
import { type PersistStorage, persist } from 'zustand/middleware';
import { storage, writeJson } from '@/platform/storage';
import { isLoggedOut, onSessionEnded, onTradeLoginsChanged } from '@/services/session';
import { withoutNulls } from '@/utils/withoutNulls';
import { createCapitalActions, freshCapitalState } from './capitalSlice';
import { createFundActions } from './fundSlice';
import { createHoldingsActions, freshHoldingsState } from './holdingsSlice';
import { abortLoaders } from './loaderSlot';
import { freshOptionListsState, isWorthKeeping } from './optionLists';
import { createOrdersActions, freshOrdersState } from './ordersSlice';
import { createSharedActions, freshSharedState } from './sharedSlice';
import { createTradeAccountsActions, freshTradeAccountsState } from './tradeAccountsSlice';
import type { AccountStore, AccountStoreState } from './types';

const STORAGE_KEY = 'account-storage';

/** New lists and records at each call, so that a reset state shares no object with the old one. */
export const createFreshAccountState = (): AccountStoreState => ({
  ...freshSharedState(),
  ...freshCapitalState(),
  ...freshTradeAccountsState(),
  ...freshHoldingsState(),
  ...freshOrdersState(),
  ...freshOptionListsState(),
});

/** The fields that are stored, for the next start to show before the first response. */
const keptFields = (state: AccountStoreState) => ({
  capitalAccountStatusInfo: state.capitalAccountStatusInfo,
  capitalPayPasswordEmpty: state.capitalPayPasswordEmpty,
  capitalAccountList: state.capitalAccountList,
  trsAccountList: state.trsAccountList,
  optionRows: state.optionRows,
});
type KeptFields = ReturnType<typeof keptFields>;

/** Android can't read back a value of more than 2 MB, and all other fields would be lost with it. */
const MAX_KEPT_ROWS = 200;
const keptLists = (lists: KeptFields['optionRows']) =>
  Object.fromEntries(
    Object.entries(lists).filter(([key, rows]) => rows.length <= MAX_KEPT_ROWS && isWorthKeeping(key)),
  );

let written: KeptFields | undefined;

/** Writes only when a stored field has changed; most changes of the store are pushed positions and orders. */
const keptFieldsStorage: PersistStorage<KeptFields> = {
  getItem: async (key) => {
    const [text, isLeftBehind] = await Promise.all([storage.getItem(key), isLoggedOut()]);
    if (isLeftBehind) {
      await storage.removeItem(key); // after a logout, another tab may have written it once more before it reloaded
      return null;
    }
    const kept = JSON.parse(text ?? 'null');
    // A stored null would replace a list and break this and every later start.
    return kept && { ...kept, state: withoutNulls(kept.state ?? {}) };
  },
  setItem: async (key, value) => {
    const changed = Object.entries(value.state).some(([field, held]) => held !== written?.[field as keyof KeptFields]);
    if (!changed) return;
    written = value.state;
    const kept = { ...value, state: { ...value.state, optionRows: keptLists(value.state.optionRows) } };
    await writeJson(key, kept).catch((error) => console.error('[Account Store] The state was not kept:', error));
  },
  removeItem: () => {}, // `clearAccountStoreOnLogout` removes the stored copy itself and awaits that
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
      ...createFundActions(set, get, api),
      resetAccountState: () => {
        abortLoaders('user');
        abortLoaders('selectedAccount');
        useAccountStore.persist.clearStorage(); // removes nothing, but cancels a restore that is still running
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

onTradeLoginsChanged(() => void useAccountStore.getState().getHasLoginTradeAccountsHandle());

/** Clears the store and its stored copy. */
export async function clearAccountStoreOnLogout(): Promise<void> {
  useAccountStore.getState().resetAccountState();
  written = undefined;
  await storage.removeItem(STORAGE_KEY);
}

onSessionEnded(clearAccountStoreOnLogout);
