import type { NavigatorScreenParams } from '@react-navigation/native';
import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import type { AccountBusinessType } from '@/config/accountTypes';
import type { Currency } from '@/config/currencies';
import type { ContactKind } from '@/services/credentials/contactKind';
import type { PhoneNumber } from '@/services/credentials/phoneNumber';
import type { CapitalAccount, TradeAccountDetail, TradeAccountRecord, TradeParty } from '@/services/http/api/accounts';
import type { Bank, BankAccountRecord, ReceivingAccount } from '@/services/http/api/bankCards';
import type { BrokerOrder, EnquiryLine, OptionTrade } from '@/services/http/api/options';
import type { BusinessType } from '@/services/http/api/security';
import type { Id } from '@/utils/id';
import type { Instrument, Quote } from '@/utils/instrument';

/** The tabs of "Main", left to right, with their parameters. */
export type TabRoutes = {
  Optional: { fromTab?: true };
  Market: { fromTab?: true };
  AccountList: AccountListParams;
  StockScreen: StockParams;
  My: undefined;
};

export const TAB_NAMES = [
  'Optional',
  'Market',
  'AccountList',
  'StockScreen',
  'My',
] as const satisfies (keyof TabRoutes)[];

/**
 * Every page of the app with the parameters that it takes, one line each. The functions of `goTo.ts`, `useRoute`,
 * `useNavigation` and the registration of the pages take their types from here.
 */
export type Routes = TabRoutes & {
  Main: NavigatorScreenParams<TabRoutes> | undefined;

  // login and passwords
  Login: undefined;
  RegisteredScreen: RegisterParams;
  ForgotPassword: ForgotPasswordParams;
  LoginTrsAccount: LoginAccountParams;
  AccountSafety: undefined;
  EditPasswordScreen: EditPasswordParams;
  EditTradePasswordScreen: EditTradePasswordParams;
  GesturePasswordLock: { type?: 'setting' | 'verification' | 'modify' };

  // settings, messages and pages that show what they are given
  SettingScreen: undefined;
  HelpScreen: undefined;
  Notification: undefined;
  CommonPage: CommonPageParams;
  WebView: { url: string; title: string };
  Pdf: { pdfUrl?: string; name?: string };
  BankSelector: { onSelect: (bank: Bank) => void };

  // market and stock
  SearchContent: { onSelect?: (instrument: Instrument) => void; fromPage?: PageToReturnTo } & TransitionMark;
  AllStocksScreen: { title?: string; boardType?: 'all' | 'zb' | 'cyb' | 'hs' | 'ss'; marketType?: 'HK' | 'HS' };
  StockFullScreen: { record: Instrument };

  // swap orders
  BuyOrSellScreen: OrderParams;
  TradeLogScreen: TransitionMark;

  // trade accounts and contracts
  ApplyForLimitAdjustment: OfTradeAccount & TransitionMark;
  ApplyForCreditLimit: OfTradeAccount;
  OptionCreditLineScreen: OfTradeAccount;
  ApplicationRecords: OfTradeAccount & { type: ApplicationKind };
  ApplicationRenewal: OfTradeAccount;
  ContractManagementScreen: OfTradeAccount & TransitionMark;
  MoreFunctionScreen: OfTradeAccount & TransitionMark;
  EarlyTermination: OfTradeAccount;
  TrsFlowLog: OfTradeAccount & TransitionMark;

  // options
  OptionOutstandingListScreen: TransitionMark;
  OptionPlaceOrderListScreen: TransitionMark;
  OptionEnquiryListScreen: undefined;
  OptionQuickEnquiryScreen: TransitionMark;
  OptionSubmitOrderScreen: OptionOrderParams;
  OutstandingSubmitOrderScreen: OfTradeParty & { position: OptionTrade };

  // funds and bank cards
  SaveCapital: TransitionMark;
  SaveCapitalType: { currency: Currency };
  CollectionBank: { currency: Currency };
  SaveScreen: { currency: Currency; inBankDetail: ReceivingAccount };
  /** The transfers out of one trade account, not deposits. */
  SaveCapitalLog: DrawCapitalLogParams;
  /** A withdrawal from a capital account to a bank card. */
  DrawAccountCapital: TransitionMark;
  DrawOrSaveCapitalLogScreen: { partyId: Id; paymentDirection: 'IN' | 'OUT' };
  DrawAccountCapitalLog: { partyId: Id; paymentDirection: 'IN' | 'OUT' };
  CapitalLog: TransitionMark;
  ExchangeScreen: TransitionMark;
  ExchangeLogScreen: { partyId: Id };
  TrsExchangeScreen: { accountList?: TradeAccountCapital[] };
  CapitalTransferScreen: TransitionMark;
  SubAccountTransferScreen: OfTradeAccount & TransitionMark;
  CapitalTransferLog: TransferLogParams;
  /** A transfer from a trade account to a capital account. */
  DrawCapital: OfTradeAccount & TransitionMark;
  DrawCapitalLogScreen: DrawCapitalLogParams;
  CompleteApplication: CompleteApplicationParams;
  BankList: TransitionMark;
  BankManagement: { bankDetail: BankAccountRecord; partyId: Id };
  /** The currency that the new card is needed for. */
  AddBank: { partyId: Id; currency?: Currency };

  // account opening
  Account: AccountOpeningParams & TransitionMark;
  /** With the type "Account" it shows how much is done; `progress` is from 0 to 1. */
  RiskAssessment: { step?: number; progress?: number; type?: 'Account' } & TransitionMark;
};

export type RouteName = keyof Routes;

export const isTab = (name: RouteName): boolean => (TAB_NAMES as readonly RouteName[]).includes(name);

/** Gives the navigation library's own hooks and handles the types of the pages. */
declare global {
  namespace ReactNavigation {
    interface RootParamList extends Routes {}
  }
}

/** Where a page leads back to when that is not the page below it. */
export interface PageToReturnTo {
  name: RouteName;
  params?: object;
}

/** Set by an account's function buttons: for a moment after it the page appears without sliding in. */
export interface TransitionMark {
  disableAccountTransition?: boolean;
  /** Milliseconds since 1970. */
  accountTransitionTs?: number;
}

// login and passwords

export interface RegisterParams extends Partial<PhoneNumber> {
  /** The way to start with. */
  registerType?: ContactKind;
  email?: string;
  /** Receives the new login name. */
  callback?: (loginName: PhoneNumber | { email: string }) => void;
}

export interface ForgotPasswordParams {
  /** What the user has typed on the login page. */
  phone: PhoneNumber;
  email: string;
  /** How the user proves who they are. */
  verificationType: ContactKind;
  /** Receives the phone number whose password was reset. */
  onSuccess: (phone: PhoneNumber) => void;
}

export interface LoginAccountParams {
  /** The accounts of the page that leads here. */
  accountList?: TradeAccountRecord[];
  /** The one that the user has picked there. */
  option?: TradeAccountRecord;
  /** The tab of the account page to return to. */
  currentTabIndex?: number;
}

interface EditPasswordParams {
  title?: string;
  /** The user's own account, not a trade account. */
  isCapital?: boolean;
  accountDetail?: Partial<TradeAccountRecord>;
  moduleType?: AccountBusinessType;
  /** Runs after a success in place of going back. */
  callback?: () => void;
  /** The tab shown first: 0 login, 1 trade password. */
  index?: number;
}

interface EditTradePasswordParams {
  title?: string;
  businessType?: BusinessType;
  /** Login name of the trade account; the user's own accounts need none. */
  username?: string;
  /** Party code of the trade account whose login sends the change; without one it is the user's own. */
  account?: Id;
  /** Runs after a success in place of going back. */
  callback?: () => void;
}

// pages that show what they are given

/**
 * React elements and functions may be passed: the navigation state is neither stored nor linked to, so it needn't be
 * serializable.
 */
export interface CommonPageParams {
  /** Without a title the page has no header. */
  title?: ReactNode;
  content?: ReactNode;
  headerRight?: ReactNode;
  /** In landscape and without the status bar. */
  isFullScreen?: boolean;
  /** Runs in place of every way back: header, back key and swipe. */
  gestureBackTo?: () => void;
  /** Off for content that scrolls by itself. */
  useScrollView?: boolean;
  styles?: { wrapStyles?: StyleProp<ViewStyle> };
}

// market, stock and orders

interface StockParams {
  record?: Instrument;
  fromPage?: PageToReturnTo;
  addOptionalFlag?: 'yes' | 'no';
}

interface OrderParams extends StockParams {
  /** The side shown first. */
  tradeType?: 'Buy' | 'Sell';
  /** With OPTION the page asks for option prices. */
  moduleType?: AccountBusinessType;
  /** Shown until the page has loaded a newer one. */
  quote?: Quote;
}

interface OfTradeParty {
  /** The trade account of the order, even if another one is selected meanwhile. */
  account: TradeParty;
}

/** An order on the quote of an enquiry's line, or the change of an order. */
type OptionOrderParams = OfTradeParty & ({ line: EnquiryLine } | { order: BrokerOrder });

// accounts

interface AccountListParams {
  /** The tab shown: 0 the user's own accounts, 1 trade accounts. */
  index?: number;
}

interface OfTradeAccount {
  /** The account that the page works for, even if another one is selected meanwhile. */
  accountDetail: Partial<TradeAccountDetail>;
  moduleType?: AccountBusinessType;
}

export type ApplicationKind = 'renewal' | 'creditLimit' | 'limitAdjustment' | 'termination' | 'optionCreditLimit';

// funds and bank cards

/** What a trade account holds in one currency. */
type TradeAccountCapital = Pick<CapitalAccount, 'accountId' | 'partyId' | 'currency' | 'balance'>;

interface TransferLogParams {
  defaultSelectSubAccount?: Partial<TradeAccountRecord>;
  /** On by default. */
  showAllSubAccountSelector?: boolean;
  businessType?: AccountBusinessType;
}

interface DrawCapitalLogParams {
  partyId: Id;
  currency?: Currency;
  accountDisplayName?: string;
  partyName?: string;
  moduleType?: AccountBusinessType;
}

interface CompleteApplicationParams {
  title: string;
  contentList: { title: string; value: string }[];
  linkText: string;
  /** The page that the link opens. */
  linkName: RouteName;
  linkParams?: object;
}

// account opening

/** A capital account or a trade account. */
type ApplicationType = 'Account' | 'TrsAccount';

interface AccountOpeningParams {
  type?: ApplicationType;
  /** Number of the form's page, from 1. */
  step?: number;
  /** The first page is already loaded in the account store. */
  isNoFetch?: boolean;
  /** The form itself has opened this page. */
  fromAccountStepPush?: boolean;
  /** Runs in place of the way to the accounts when the user closes the form. */
  onClose?: () => void;
}
