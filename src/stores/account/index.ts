export type { CapitalAccountRecord } from './capitalSlice';
export { withAsset } from './capitalSlice';
export type { HoldingInfo } from './holdings';
export type { SortChoice } from './holdingsSlice';
export type { EnquirySubOrder } from './optionsSlice';
export { clearAccountStoreOnLogout, createFreshAccountState, useAccountStore } from './store';
export type { SelectedTradeAccount } from './tradeAccount';
export { selectedPartyCode } from './tradeAccount';
export type { AccountStoreState } from './types';
