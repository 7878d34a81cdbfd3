import type { ComponentType } from 'react';
import type { RouteName } from '@/navigation/routes';
import type { firstPages } from './firstPages';
import { lazyScreen } from './lazyScreen';

/**
 * All pages by route name, except the first ones. One line each, so that its code is loaded when the page is first
 * opened: `My: lazyScreen(async () => (await import('@/app/My')).MyScreen),`
 */
export const screens: Record<Exclude<RouteName, keyof typeof firstPages>, ComponentType> = {
  RegisteredScreen: lazyScreen(async () => (await import('@/app/Register')).RegisterScreen),
  ForgotPassword: lazyScreen(async () => (await import('@/app/Login/ForgotPassword')).ForgotPasswordScreen),
  LoginTrsAccount: lazyScreen(async () => (await import('@/app/Account/LoginAccount')).LoginAccount),
  AccountList: lazyScreen(async () => (await import('@/app/Account')).AccountListScreen),
  GesturePasswordLock: lazyScreen(async () => (await import('@/app/GesturePasswordLock')).GesturePasswordLock),
  AccountSafety: lazyScreen(async () => (await import('@/app/AccountSafety')).AccountSafety),
  EditPasswordScreen: lazyScreen(async () => (await import('@/app/AccountSafety/EditPassword')).ResetPasswordScreen),
  EditTradePasswordScreen: lazyScreen(
    async () => (await import('@/app/AccountSafety/EditPassword/EditTradePasswordScreen')).EditTradePasswordScreen,
  ),
  MoreFunctionScreen: lazyScreen(async () => (await import('@/app/Account/contract/menu')).MoreFunctionScreen),
  ContractManagementScreen: lazyScreen(async () => (await import('@/app/Account/contract/terms')).ContractManagement),
  ApplicationRenewal: lazyScreen(async () => (await import('@/app/Account/contract/renewal')).ApplicationRenewal),
  ApplyForCreditLimit: lazyScreen(async () => (await import('@/app/Account/contract/creditLimit')).ApplyForCreditLimit),
  ApplyForLimitAdjustment: lazyScreen(
    async () => (await import('@/app/Account/contract/ApplyForLimitAdjustment')).ApplyForLimitAdjustment,
  ),
  OptionCreditLineScreen: lazyScreen(
    async () => (await import('@/app/Account/contract/OptionCreditLine')).OptionCreditLine,
  ),
  EarlyTermination: lazyScreen(async () => (await import('@/app/Account/contract/EarlyTermination')).EarlyTermination),
  ApplicationRecords: lazyScreen(async () => (await import('@/app/Account/contract/records')).ApplicationRecords),
  TrsFlowLog: lazyScreen(async () => (await import('@/app/Account/money/logs/TradeFlowLog')).TradeFlowLog),
  DrawAccountCapital: lazyScreen(async () => (await import('@/app/Account/money/withdrawal')).DrawAccountCapital),
  ExchangeScreen: lazyScreen(async () => (await import('@/app/Account/money/exchange/ExchangeScreen')).ExchangeScreen),
  TrsExchangeScreen: lazyScreen(
    async () => (await import('@/app/Account/money/exchange/TrsExchangeScreen')).TrsExchangeScreen,
  ),
  CapitalTransferScreen: lazyScreen(async () => (await import('@/app/Account/money/transferIn')).CapitalTransferScreen),
  SubAccountTransferScreen: lazyScreen(
    async () => (await import('@/app/Account/money/transferIn/SubAccountTransferScreen')).SubAccountTransferScreen,
  ),
  DrawCapital: lazyScreen(async () => (await import('@/app/Account/money/transferOut')).DrawCapital),
  BankList: lazyScreen(async () => (await import('@/app/Account/money/bankCards')).BankList),
  BankManagement: lazyScreen(async () => (await import('@/app/Account/money/bankCards/SingleCard')).BankManagement),
  AddBank: lazyScreen(async () => (await import('@/app/Account/money/bankCards/AddBank')).AddBank),
  SaveCapital: lazyScreen(async () => (await import('@/app/Account/money/deposit')).SaveCapital),
  SaveCapitalType: lazyScreen(async () => (await import('@/app/Account/money/deposit')).SaveCapitalType),
  CollectionBank: lazyScreen(async () => (await import('@/app/Account/money/deposit/CollectionBank')).CollectionBank),
  SaveScreen: lazyScreen(async () => (await import('@/app/Account/money/deposit/SaveScreen')).SaveScreen),
  DrawOrSaveCapitalLogScreen: lazyScreen(
    async () => (await import('@/app/Account/money/logs/BankTransferLog')).BankTransferLog,
  ),
  DrawAccountCapitalLog: lazyScreen(
    async () => (await import('@/app/Account/money/logs/BankTransferLog')).BankTransferLog,
  ),
  SaveCapitalLog: lazyScreen(
    async () => (await import('@/app/Account/money/logs/AllTransfersOutLog')).AllTransfersOutLog,
  ),
  CapitalLog: lazyScreen(async () => (await import('@/app/Account/money/logs/CapitalFlowLog')).CapitalFlowLog),
  ExchangeLogScreen: lazyScreen(async () => (await import('@/app/Account/money/logs/ExchangeLog')).ExchangeLog),
  CapitalTransferLog: lazyScreen(async () => (await import('@/app/Account/money/logs/TransferInLog')).TransferInLog),
  DrawCapitalLogScreen: lazyScreen(
    async () => (await import('@/app/Account/money/logs/TransferOutLog')).TransferOutLog,
  ),
  CompleteApplication: lazyScreen(
    async () => (await import('@/app/Account/money/payment/CompleteApplication')).CompleteApplication,
  ),
  Optional: lazyScreen(async () => (await import('@/app/Optional')).ListInstrument),
  BuyOrSellScreen: lazyScreen(async () => (await import('@/app/Trade/OrderScreen')).TradeScreen),
  TradeLogScreen: lazyScreen(async () => (await import('@/app/Trade/OrderLog')).OrderLogScreen),
  OptionOutstandingListScreen: lazyScreen(async () => (await import('@/app/Options/PositionList')).PositionListScreen),
  OptionEnquiryListScreen: lazyScreen(async () => (await import('@/app/Options/EnquiryList')).EnquiryListScreen),
  OptionPlaceOrderListScreen: lazyScreen(async () => (await import('@/app/Options/OrderList')).OrderListScreen),
  OptionQuickEnquiryScreen: lazyScreen(async () => (await import('@/app/Options/QuickEnquiry')).QuickEnquiryScreen),
  OptionSubmitOrderScreen: lazyScreen(async () => (await import('@/app/Options/OrderForm')).OptionOrderScreen),
  OutstandingSubmitOrderScreen: lazyScreen(
    async () => (await import('@/app/Options/OrderForm/PositionClosing')).PositionClosingScreen,
  ),
  StockFullScreen: lazyScreen(async () => (await import('@/app/Stock')).ChartFullScreen),
  StockScreen: lazyScreen(async () => (await import('@/app/Stock')).StockScreen),
  Market: lazyScreen(async () => (await import('@/app/Market')).MarketScreen),
  AllStocksScreen: lazyScreen(async () => (await import('@/app/Market/AllStocks')).AllStocksScreen),
  SearchContent: lazyScreen(async () => (await import('@/app/SearchContent')).SearchContentScreen),
  My: lazyScreen(async () => (await import('@/app/My')).MyScreen),
  SettingScreen: lazyScreen(async () => (await import('@/app/Setting')).Setting),
  HelpScreen: lazyScreen(async () => (await import('@/app/Help')).HelpCenterScreen),
  Notification: lazyScreen(async () => (await import('@/app/Notification')).NotificationScreen),
  Account: lazyScreen(async () => (await import('@/app/accountForms')).AccountOpeningScreen),
  RiskAssessment: lazyScreen(async () => (await import('@/app/accountForms')).RiskAssessmentScreen),
  CommonPage: lazyScreen(async () => (await import('@/app/CommonPage')).CommonPageScreen),
  WebView: lazyScreen(async () => (await import('@/app/WebView')).WebViewScreen),
  Pdf: lazyScreen(async () => (await import('@/app/Pdf')).PdfScreen),
  BankSelector: lazyScreen(async () => (await import('@/app/BankSelector')).BankSelectorScreen),
};
