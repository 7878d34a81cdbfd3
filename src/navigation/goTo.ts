/*
 * Makes the functions with which pages open one another, each tied to one route name and typed by
 * that route's parameters. Ordinary pages go through `openPage`, which chooses between replacing,
 * returning to an open page and pushing a new one. The tabs are reached by actions on "Main"
 * instead, since they lie below all other pages. Without a navigation handle nothing is
 * dispatched.
 */
import { CommonActions } from '@react-navigation/native';
import { type Navigation, openPage } from './openPage';
import { handOverSecrets, type RouteSecrets } from './routeSecrets';
import { type RouteName, type Routes, TAB_NAMES, type TabRoutes } from './routes';

/** Parameters may be left out where the page needs none. With `isReplace` the new page takes the place of this one. */
type Opening<Params> = undefined extends Params
  ? [params?: undefined, isReplace?: boolean]
  : Partial<Params> extends Params
    ? [params?: Params, isReplace?: boolean]
    : [params: Params, isReplace?: boolean];

/**
 * The name is fixed first, so that TypeScript can derive the remaining arguments from it:
 * `goToHelpScreen(navigation)` is enough, while `goToWebViewScreen` insists on `url` and `title`.
 * To replace a page with one that takes no parameters, pass `undefined` before the flag:
 * `goToHelpScreen(navigation, undefined, true)`.
 */
const opener =
  <Name extends RouteName>(name: Name) =>
  (navigation: Navigation, ...[params, isReplace]: Opening<Routes[Name]>): void =>
    openPage(navigation, { name, params }, isReplace);

/** For a page that gets a password: it is passed outside the route's parameters (see `handOverSecrets`). */
const secretKeeper =
  <Name extends RouteName>(name: Name) =>
  (navigation: Navigation, params: Routes[Name] & RouteSecrets, isReplace?: boolean): void =>
    openPage(navigation, { name, params: handOverSecrets(params) }, isReplace);

// login and passwords
export const goToRegisterScreen = opener('RegisteredScreen');
export const goToForgotPasswordScreen = opener('ForgotPassword');
export const goToLoginAccountScreen = opener('LoginTrsAccount');
export const goToAccountSafetyScreen = opener('AccountSafety');
export const goToEditPasswordScreen = opener('EditPasswordScreen');
/**
 * `loginPassword` waits in a module variable until the page calls `useRouteSecrets`; only the
 * other parameters enter the route. Each call overwrites what the one before it handed over, even
 * when it brings no password.
 */
export const goToEditTradePasswordScreen = secretKeeper('EditTradePasswordScreen');
export const goToGesturePasswordLockScreen = opener('GesturePasswordLock');

// settings, messages and pages that show what they are given
export const goToSettingScreen = opener('SettingScreen');
export const goToHelpScreen = opener('HelpScreen');
export const goToNotificationScreen = opener('Notification');
/**
 * Has no entry in `pageIds`, so a focused page can push one common page above another, each with
 * its own content.
 */
export const goToCommonScreen = opener('CommonPage');
export const goToWebViewScreen = opener('WebView');
export const goToPdfScreen = opener('Pdf');
/**
 * The choice comes back through the required `onSelect`, not through a route parameter of the
 * calling page.
 */
export const goToBankSelectorScreen = opener('BankSelector');

// market and stock
export const goToStockSearchScreen = opener('SearchContent');
export const goToAllStocksScreen = opener('AllStocksScreen');
export const goToStockFullScreen = opener('StockFullScreen');

// swap orders
export const goToBuyOrSellScreen = opener('BuyOrSellScreen');
export const goToTradeLogScreen = opener('TradeLogScreen');

// trade accounts and contracts
export const goToApplyForLimitAdjustmentScreen = opener('ApplyForLimitAdjustment');
export const goToApplyForCreditLimitScreen = opener('ApplyForCreditLimit');
export const goToOptionCreditLineScreen = opener('OptionCreditLineScreen');
export const goToApplicationRecordsScreen = opener('ApplicationRecords');
export const goToApplicationRenewalScreen = opener('ApplicationRenewal');
export const goToContractManagementScreen = opener('ContractManagementScreen');
export const goToMoreFunctionScreen = opener('MoreFunctionScreen');
export const goToEarlyTerminationScreen = opener('EarlyTermination');
export const goToTrsFlowLogScreen = opener('TrsFlowLog');

// options
export const goToOptionOutstandingListScreen = opener('OptionOutstandingListScreen');
export const goToOptionPlaceOrderListScreen = opener('OptionPlaceOrderListScreen');
export const goToOptionEnquiryListScreen = opener('OptionEnquiryListScreen');
export const goToOptionQuickEnquiryScreen = opener('OptionQuickEnquiryScreen');
/**
 * Needs the trade account and either a `line` to order on or an `order` to change.
 */
export const goToOptionSubmitOrderScreen = opener('OptionSubmitOrderScreen');
export const goToOutstandingSubmitOrderScreen = opener('OutstandingSubmitOrderScreen');

// funds and bank cards
export const goToSaveCapitalScreen = opener('SaveCapital');
export const goToSaveCapitalTypeScreen = opener('SaveCapitalType');
export const goToCollectionBankScreen = opener('CollectionBank');
export const goToSaveScreen = opener('SaveScreen');
export const goToSaveCapitalLogScreen = opener('SaveCapitalLog');
export const goToDrawAccountCapitalScreen = opener('DrawAccountCapital');
export const goToDrawOrSaveCapitalLogScreen = opener('DrawOrSaveCapitalLogScreen');
export const goToDrawAccountCapitalLogScreen = opener('DrawAccountCapitalLog');
export const goToCapitalLogScreen = opener('CapitalLog');
export const goToExchangeScreen = opener('ExchangeScreen');
export const goToExchangeLogScreen = opener('ExchangeLogScreen');
export const goToTrsExchangeScreen = opener('TrsExchangeScreen');
export const goToCapitalTransferScreen = opener('CapitalTransferScreen');
export const goToSubAccountTransferScreen = opener('SubAccountTransferScreen');
export const goToCapitalTransferLogScreen = opener('CapitalTransferLog');
export const goToDrawCapitalScreen = opener('DrawCapital');
export const goToDrawCapitalLogScreen = opener('DrawCapitalLogScreen');
/**
 * `linkName` is itself a route name, so a new target for the link must be listed in `Routes`
 * first.
 */
export const goToCompleteApplicationScreen = opener('CompleteApplication');
export const goToBankListScreen = opener('BankList');
export const goToBankManagementScreen = opener('BankManagement');
export const goToAddBankScreen = opener('AddBank');

// account opening
export const goToAccountOpeningScreen = opener('Account');
/**
 * Unlike the account form above, this page has no id: from a focused page each call pushes another
 * copy, even for a step that is already open.
 */
export const goToRiskAssessmentScreen = opener('RiskAssessment');

/**
 * Goes back to the tabs below the open pages. Without `pop`, a second set of tabs would open on top, with polls of its
 * own.
 */
const tabOpener =
  <Name extends keyof TabRoutes>(screen: Name) =>
  (navigation: Navigation, ...[params]: Opening<TabRoutes[Name]>): void =>
    navigation?.dispatch(CommonActions.navigate('Main', { screen, params: params ?? {} }, { pop: true }));

/**
 * With `{ index: 1 }` this navigates to "Main" with `{ screen: 'AccountList', params: { index: 1 }
 * }`, and `pop` removes the pages above it. There is no `isReplace`, as the tabs are never put on
 * top.
 */
export const goToAccountScreen = tabOpener('AccountList');
export const goToStockScreen = tabOpener('StockScreen');

/** Closes all pages and shows the account centre, with no way back to them. */
export function resetToAccountList(navigation: Navigation, params: TabRoutes['AccountList'] = {}): void {
  // The state must list all the tabs, not just the one to show; only the account centre gets
  // parameters.
  const routes = TAB_NAMES.map((name) => (name === 'AccountList' ? { name, params } : { name }));
  // Looked up by name, so that the index still fits when tabs are reordered. With the present
  // order it is 2.
  const state = { index: TAB_NAMES.indexOf('AccountList'), routes };
  // "Main" is the only route left in the stack, so back has nowhere to go. The nested state
  // selects the tab; without it the tab navigator would start at its initial one.
  navigation?.dispatch(CommonActions.reset({ index: 0, routes: [{ name: 'Main', state }] }));
}
