/**
 * Every login, token and second factor of the app. Nothing else reads or writes them.
 * The HTTP client, which decides with them on each request, uses the single files; everyone else imports from here.
 */
export { getBalanceEyeJson, removeBalanceExpired, setBalanceEyeInfo } from './balanceEye';
export { getCapitalToken, hasCapitalLogin, isLoggedOut, startCapitalLogin } from './capital';
export { getCurrentTradeAccount, getTrsPartyCode, setCurrentTradeAccount } from './currentTradeAccount';
export { clearStorage, endingFinished, endSession, expiriesTold, onLoginExpired, onSessionEnded } from './ending';
export { KEPT_AT_FORCED_LOGOUT, KEPT_AT_LOGIN, KEPT_AT_SETTINGS_LOGOUT } from './keepLists';
export { forcedLogout, LOGIN_PAGES, loginFlags, raiseForcedLogout, readForcedLogout } from './loginFlags';
export { isSameCustomer, removeStoredSecret, sessionNumber } from './logins';
export { followOtherTabs } from './otherTabs';
export { refresh } from './refresh';
export {
  getDefaultTfaToken,
  getTrsTfaToken,
  removeTrsTfaToken,
  setDefaultTfaToken,
  setTrsTfaToken,
} from './secondFactors';
export { getTokenAndUsername } from './tokenAndUsername';
export { onTokenRenewed } from './tokenExchange';
export {
  filterHasLoggedInTradeAccounts,
  getTrsToken,
  logoutTrs,
  onTradeLoginsChanged,
  startTradeLogin,
  tradeAccountHasLogin,
} from './tradeAccounts';
export { renewTradeLogins } from './tradeUpkeep';
export type * from './types';
export { secretKeys } from './vault';
