/*
 * Maps each route outside `firstPages` to a component whose code is fetched on demand. An entry
 * hands `lazyScreen` a function; opening the page calls it, waits for the module and picks one
 * export from it. The record type keeps the map complete, since a route that is in neither map, or
 * a key that is no route, fails to compile. `firstPages` is imported as a type alone, which leaves
 * nothing to load at run time. The optional second argument is the title that the header shows
 * while the code is loading.
 */
import type { RouteName } from '@/navigation/routes';
import type { firstPages } from './firstPages';
import { type LazyWidget, lazyScreen } from './lazyScreen';

// Pages that share much code come from one module.
const contract = () => import('@/app/Account/contract');
/**
 * This is a function and not a stored promise, because `import()` starts loading as soon as it is
 * evaluated: `const money = import(...)` would fetch the module at start-up. Calling it again is
 * cheap, since a loaded module is kept: after `AddBank`, opening `BankList` needs no second load.
 * A route and its export may have different names, so follow the entry: `TrsFlowLog` shows
 * `TradeFlowLog`. Two routes may also share an export, as `DrawAccountCapitalLog` and
 * `DrawOrSaveCapitalLogScreen` share `BankTransferLog`, and a change to that component then
 * appears on both.
 */
const money = () => import('@/app/Account/money');
/**
 * Opening `OptionQuickEnquiryScreen`, for example, calls this function, awaits the module and
 * takes `QuickEnquiryScreen` from it, with 快捷询价 as the title until then. The six pages that use it
 * share one module, so the first one opened brings the others along. A title given in an entry has
 * to equal the one that the loaded page puts in its header, so change both together:
 * `screens.test.tsx` compares them, and passes over pages without an early title.
 */
const options = () => import('@/app/Options');

/**
 * All pages by route name, except the first ones. One line each, so that its code is loaded when the page is first
 * opened: `HelpScreen: lazyScreen(async () => (await import('@/app/Help')).HelpCenterScreen, '帮助中心'),`.
 */
export const screens: Record<Exclude<RouteName, keyof typeof firstPages>, LazyWidget> = {
  RegisteredScreen: lazyScreen(async () => (await import('@/app/Register')).RegisterScreen, '账号注册'),
  ForgotPassword: lazyScreen(async () => (await import('@/app/Login/ForgotPassword')).ForgotPasswordScreen, '重置密码'),
  LoginTrsAccount: lazyScreen(async () => (await import('@/app/Account/LoginAccount')).LoginAccount, '登录交易账号'),
  AccountList: lazyScreen(async () => (await import('@/app/Account')).AccountListScreen),
  GesturePasswordLock: lazyScreen(async () => (await import('@/app/GesturePasswordLock')).GesturePasswordLock),
  AccountSafety: lazyScreen(async () => (await import('@/app/AccountSafety')).AccountSafety, '账号安全'),
  EditPasswordScreen: lazyScreen(
    async () => (await import('@/app/AccountSafety/EditPassword')).ResetPasswordScreen,
    '修改密码',
  ),
  EditTradePasswordScreen: lazyScreen(
    async () => (await import('@/app/AccountSafety/EditPassword/EditTradePasswordScreen')).EditTradePasswordScreen,
    '设置交易密码',
  ),
  MoreFunctionScreen: lazyScreen(async () => (await contract()).MoreFunctionScreen, '更多功能'),
  ContractManagementScreen: lazyScreen(async () => (await contract()).ContractManagement, '我的合约'),
  ApplicationRenewal: lazyScreen(async () => (await contract()).ApplicationRenewal, '申请续约'),
  ApplyForCreditLimit: lazyScreen(async () => (await contract()).ApplyForCreditLimit, '申请修改融资额度'),
  ApplyForLimitAdjustment: lazyScreen(async () => (await contract()).ApplyForLimitAdjustment, '申请单票额度'),
  OptionCreditLineScreen: lazyScreen(async () => (await contract()).OptionCreditLine, '申请授信额度'),
  EarlyTermination: lazyScreen(async () => (await contract()).EarlyTermination, '提前终止合约'),
  ApplicationRecords: lazyScreen(async () => (await contract()).ApplicationRecords, '申请记录'),
  TrsFlowLog: lazyScreen(async () => (await money()).TradeFlowLog, '资金流水'),
  DrawAccountCapital: lazyScreen(async () => (await money()).DrawAccountCapital, '提取资金'),
  ExchangeScreen: lazyScreen(async () => (await money()).ExchangeScreen, '货币兑换'),
  TrsExchangeScreen: lazyScreen(async () => (await money()).TrsExchangeScreen, '货币兑换'),
  CapitalTransferScreen: lazyScreen(async () => (await money()).CapitalTransferScreen, '货币划转'),
  SubAccountTransferScreen: lazyScreen(async () => (await money()).SubAccountTransferScreen, '货币划转'),
  DrawCapital: lazyScreen(async () => (await money()).DrawCapital, '提取资金'),
  BankList: lazyScreen(async () => (await money()).BankList, '银行账户'),
  BankManagement: lazyScreen(async () => (await money()).BankManagement, '银行卡管理'),
  AddBank: lazyScreen(async () => (await money()).AddBank, '添加银行卡'),
  SaveCapital: lazyScreen(async () => (await money()).SaveCapital, '存入资金'),
  SaveCapitalType: lazyScreen(async () => (await money()).SaveCapitalType, '存入资金'),
  CollectionBank: lazyScreen(async () => (await money()).CollectionBank, '存入资金'),
  SaveScreen: lazyScreen(async () => (await money()).SaveScreen, '存入资金'),
  DrawOrSaveCapitalLogScreen: lazyScreen(async () => (await money()).BankTransferLog, '资金记录'),
  DrawAccountCapitalLog: lazyScreen(async () => (await money()).BankTransferLog, '资金记录'),
  SaveCapitalLog: lazyScreen(async () => (await money()).AllTransfersOutLog, '划转记录'),
  CapitalLog: lazyScreen(async () => (await money()).CapitalFlowLog, '资金记录'),
  ExchangeLogScreen: lazyScreen(async () => (await money()).ExchangeLog, '兑换记录'),
  CapitalTransferLog: lazyScreen(async () => (await money()).TransferInLog, '划转记录'),
  DrawCapitalLogScreen: lazyScreen(async () => (await money()).TransferOutLog, '提取记录'),
  CompleteApplication: lazyScreen(async () => (await money()).CompleteApplication),
  Optional: lazyScreen(async () => (await import('@/app/Optional')).ListInstrument),
  BuyOrSellScreen: lazyScreen(async () => (await import('@/app/Trade/OrderScreen')).TradeScreen),
  TradeLogScreen: lazyScreen(async () => (await import('@/app/Trade/OrderLog')).OrderLogScreen, '交易记录'),
  OptionOutstandingListScreen: lazyScreen(async () => (await options()).PositionListScreen, '持仓列表'),
  OptionEnquiryListScreen: lazyScreen(async () => (await options()).EnquiryListScreen, '全部询价'),
  OptionPlaceOrderListScreen: lazyScreen(async () => (await options()).OrderListScreen, '全部下单'),
  OptionQuickEnquiryScreen: lazyScreen(async () => (await options()).QuickEnquiryScreen, '快捷询价'),
  OptionSubmitOrderScreen: lazyScreen(async () => (await options()).OptionOrderScreen, '询价下单'),
  OutstandingSubmitOrderScreen: lazyScreen(async () => (await options()).PositionClosingScreen, '平仓下单'),
  StockFullScreen: lazyScreen(async () => (await import('@/app/Stock')).ChartFullScreen),
  StockScreen: lazyScreen(async () => (await import('@/app/Stock')).StockScreen),
  Market: lazyScreen(async () => (await import('@/app/Market')).MarketScreen),
  AllStocksScreen: lazyScreen(async () => (await import('@/app/Market/AllStocks')).AllStocksScreen, '全部'),
  SearchContent: lazyScreen(async () => (await import('@/app/SearchContent')).SearchContentScreen),
  My: lazyScreen(async () => (await import('@/app/My')).MyScreen),
  SettingScreen: lazyScreen(async () => (await import('@/app/Setting')).Setting, '设置'),
  HelpScreen: lazyScreen(async () => (await import('@/app/Help')).HelpCenterScreen, '帮助中心'),
  Notification: lazyScreen(async () => (await import('@/app/Notification')).NotificationScreen, '我的消息'),
  Account: lazyScreen(async () => (await import('@/app/accountForms')).AccountOpeningScreen),
  RiskAssessment: lazyScreen(async () => (await import('@/app/accountForms')).RiskAssessmentScreen),
  CommonPage: lazyScreen(async () => (await import('@/app/CommonPage')).CommonPageScreen),
  WebView: lazyScreen(async () => (await import('@/app/WebView')).WebViewScreen),
  Pdf: lazyScreen(async () => (await import('@/app/Pdf')).PdfScreen),
  BankSelector: lazyScreen(async () => (await import('@/app/BankSelector')).BankSelectorScreen, '选择银行'),
};
