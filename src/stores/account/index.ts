export { assetOf, type CapitalAccountRecord } from './capitalFunds';
export { firstCapitalAccount } from './firstCapitalAccount';
export type { HoldingInfo } from './holdings';
export type { EnquirySubOrder, OptionQuery } from './optionLists';
export { isSameLoggedOrder, loggedOrderKey, orderKey, toShownOrders, withShownStatus } from './orders';
export { clearAccountStoreOnLogout, createFreshAccountState, useAccountStore } from './store';
export type { SelectedTradeAccount } from './tradeAccount';
export {
  accountTitle,
  selectedParty,
  selectedPartyCode,
  supportedCurrenciesOf,
  titleOfParty,
  withListedIds,
  withNewerFields,
} from './tradeAccount';
export type { AccountStoreState } from './types';
