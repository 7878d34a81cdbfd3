/*
 * Joins the state and actions of the slices into the one type of the account store. The slices
 * import `SliceActions` from here in turn, which is harmless because type imports are gone at run
 * time.
 */
import type { StateCreator } from 'zustand';
import type { CapitalActions, CapitalState } from './capitalSlice';
import type { FundActions } from './fundSlice';
import type { HoldingsActions, HoldingsState } from './holdingsSlice';
import type { OptionListsState } from './optionLists';
import type { OrdersActions, OrdersState } from './ordersSlice';
import type { SharedActions, SharedState } from './sharedSlice';
import type { TradeAccountsActions, TradeAccountsState } from './tradeAccountsSlice';

/**
 * Field names must differ between slices, since their fresh states are spread into one object and
 * the last would win.
 */
export type AccountStoreState = SharedState &
  CapitalState &
  TradeAccountsState &
  HoldingsState &
  OrdersState &
  OptionListsState;

export type AccountStore = AccountStoreState &
  SharedActions &
  CapitalActions &
  TradeAccountsActions &
  HoldingsActions &
  OrdersActions &
  FundActions & {
    /** Resets all fields. */
    resetAccountState: () => void;
  };

/** The actions of one slice, which may read and write the whole store. */
export type SliceActions<Actions> = StateCreator<AccountStore, [], [], Actions>;
