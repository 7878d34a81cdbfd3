import type { StateCreator } from 'zustand';
import type { CapitalActions, CapitalState } from './capitalSlice';
import type { HoldingsActions, HoldingsState } from './holdingsSlice';
import type { OptionsActions, OptionsState } from './optionsSlice';
import type { OrdersActions, OrdersState } from './ordersSlice';
import type { SharedActions, SharedState } from './sharedSlice';
import type { TradeAccountsActions, TradeAccountsState } from './tradeAccountsSlice';

export type AccountStoreState = SharedState &
  CapitalState &
  TradeAccountsState &
  HoldingsState &
  OrdersState &
  OptionsState & {
    /** The trade account whose holdings, orders and options are held. */
    listsPartyCode: string;
  };

export type AccountStore = AccountStoreState &
  SharedActions &
  CapitalActions &
  TradeAccountsActions &
  HoldingsActions &
  OrdersActions &
  OptionsActions & {
    /** Puts every field back; the actions stay. */
    resetAccountState: () => void;
  };

/** The actions of one slice, which may read and write the whole store. */
export type SliceActions<Actions> = StateCreator<AccountStore, [], [], Actions>;
