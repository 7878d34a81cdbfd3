import type { AccountBusinessType } from '@/config/accountTypes';
import type { Currency } from '@/config/currencies';
import { MANAGER, OMS_GATEWAY } from '@/services/transport/paths';
import type { Id } from '@/utils/id';
import { orEmpty, post, postFixed } from './endpoint';
import type { Amount, AmountByCurrency } from './records';

// The app user's own accounts

/** One capital account; the user has one per currency, all under one `partyCode`. */
export interface CapitalAccount {
  accountId: Id;
  accountName: string;
  partyId: Id;
  partyCode: Id;
  currency: Currency;
  /** What can be used; the frozen part is not in it. */
  balance?: Amount;
  frozenFund?: Amount;
}

/** The three capital accounts together, converted into each currency. A currency without a rate is left out. */
export interface FundSummary {
  partyCode?: Id;
  balanceExchangeMap: AmountByCurrency;
  frozenFundExchangeMap: AmountByCurrency;
}

export type CapitalApprovalStatus =
  'NOT_OPENED' | 'STAGING' | 'PENDING' | 'CHECKING' | 'REJECTED' | 'PASSED' | 'CLOSED' | 'FROZEN';

export interface CapitalAccountStatusInfo {
  approvalStatus?: CapitalApprovalStatus;
  /** The reason of a rejection. */
  approvalNote?: string;
  rejectedDetails?: { code: string; position: string; comment?: string }[];
  /** The saved draft of the application, with the page it was left on. */
  formData?: Record<string, unknown>;
}

/** Every open capital account; none before the first is opened. */
export const getAccountListApi = orEmpty(post<Record<string, never>, CapitalAccount[]>(`${OMS_GATEWAY}/fund/list`), []);
export const getSummaryInfoApi = orEmpty(
  post<Id, FundSummary>(`${OMS_GATEWAY}/fund/summary/:partyCode`, 'capital', (partyCode) => ({
    at: { partyCode },
    body: {},
  })),
  { balanceExchangeMap: {}, frozenFundExchangeMap: {} },
);
/** Without `maxWithdrawEstimate` there is no estimate; `missingFxRate` says that a rate was missing for it. */
export const calcMaxWithdrawBalanceApi = post<
  { partyCodes: Id[]; maxWithdrawCurrency: Currency },
  { maxWithdrawEstimate?: Amount; missingFxRate?: boolean }
>(`${OMS_GATEWAY}/fund/calc/max-drawable-balance`);
/** A customer who has never applied has no record. */
export const getCapitalAccountStatusApi = orEmpty(
  postFixed<CapitalAccountStatusInfo>(`${MANAGER}/capital-account/status`),
  {},
);

// Trade accounts

/** A trade account as the list gives it. `partyName` is its login name and the key by which details are asked for. */
export interface TradeAccountRecord {
  label: string;
  value: string;
  partyId: Id;
  partyCode: Id;
  partyName: string;
  username?: string;
  accountId: Id;
  accountName: string;
  accountDisplayName?: string;
  accountStatus: 'NORMAL' | 'SETTLING' | 'SETTLED';
  accountCurrency?: Currency;
  supportedCurrencies?: Currency[];
  enableSwap?: boolean;
  enableOption?: boolean;
  swapMarginMode?: 'FIXED_LEVERAGE' | 'VARIABLE_LEVERAGE';
  swapMarginCurrency?: Currency;
  /** "高于": danger lies above the risk lines. Anything else: below them. */
  riskControlDirection?: string;
  /** The name of what the risk lines measure. */
  riskControlIndicator?: string;
  /** Ready for display, like the other date and the duration. */
  initialContractDate?: string;
  expireContractDate?: string;
  accountDurationStr?: string;
  interestAccrualType?: string;
}

/** What identifies a trade account in requests on its behalf. */
export type TradeParty = Pick<TradeAccountRecord, 'partyCode' | 'partyId' | 'partyName'>;

/** The fields that only the detail response has. */
export interface TradeAccountDetail extends TradeAccountRecord {
  /** The main fields once more; where the two differ, these are right. */
  summary?: Partial<TradeAccountRecord>;
  /** What may be traded; without it no swap order is possible. */
  swapTradeOrderVariety?: { marketType: string; orderVarieties: string[] }[];
  swapFundDetail?: SwapFundDetail;
  optionFundDetail?: OptionFundDetail;
  capitalAccounts?: {
    accountId: Id;
    partyId: Id;
    currency: Currency;
    balance?: Amount;
    businessTypes: AccountBusinessType[];
  }[];
}

type SwapAmounts = Record<
  | 'balanceAmount' // buying power still free
  | 'marketValueAmount'
  | 'frozenFundAmount'
  | 'marginAmount'
  | 'authorizedBalanceAmount'
  | 'financingAmount'
  | 'availableFundAmount'
  | 'historyRealizedPnlAmount'
  | 'totalPlAmount'
  | 'netAssetsAmount'
  | 'totalFundAmount'
  | 'positionPnlAmount'
  // Above: one total, converted into each currency. Below: a separate figure for each currency.
  | 'interestAccrual'
  | 'annualizedRate' // a fraction
  | 'realizedInterestIncome'
  | 'cashBalance'
  | 'frozenFund'
  | 'available'
  | 'marginWithdraw'
  | 'plWithdraw',
  AmountByCurrency
>;

export interface SwapFundDetail extends Partial<SwapAmounts> {
  riskStatus?: string;
  riskStatusColorCode?: string;
  tradeStatus?: string;
  /** Shown in place of all figures. */
  tips?: string;
}

/** All amounts in CNY. */
export interface OptionFundDetail {
  availablePurchasePower?: number;
  positionContractValue?: number;
  frozenFund?: number;
  availableAmount?: number;
  withdrawableAmount?: number;
  creditRiskLimit?: number;
  survivalNetIncome?: number;
  netAssets?: number;
  /** Shown in place of all figures. */
  tips?: string;
}

/** An application for a trade account that is not open yet. Its terms come in pairs of amount and currency. */
export interface PendingTradeAccount {
  applyDateTime?: string | null;
  businessScopes?: AccountBusinessType[] | null;
  approvalStatus: 'STAGING' | 'PENDING' | 'CHECKING' | 'PASSED' | 'REJECTED';
  executed?: boolean;
  approvalNote?: string;
  marginAmount?: Amount;
  leverageRatio?: Amount;
  marginCurrency?: Currency;
  optionMarginAmount?: Amount;
  optionMarginCurrency?: Currency;
}

export interface RiskControlLine {
  id: Id;
  ruleName: string;
  /** A fraction. */
  rejectThreshold: number;
  riskControlColorCode: string;
  riskStatus: string;
  reportMessage: boolean;
}

/** True asks for accounts whose contract has ended, too. */
export const getTradeAccountListApi = orEmpty(
  post<boolean | undefined, TradeAccountRecord[]>(
    `${MANAGER}/app/order-account/list`,
    'capital',
    (acceptExpired = false) => ({ body: { acceptExpired } }),
  ),
  [],
);
export const getTradeAccountPendingListApi = orEmpty(
  postFixed<PendingTradeAccount[]>(`${MANAGER}/app/order-account/pending/list`),
  [],
);
/** `orderAccountUsername` is the account's `partyName`. */
export const getTradeAccountDetailApi = post<{ orderAccountUsername: string }, TradeAccountDetail>(
  `${MANAGER}/app/order-account/detail`,
);
export const getTradeAccountOptionDetailApi = post<{ orderAccountUsername: string }, OptionFundDetail>(
  `${MANAGER}/app/order-account/option-capital`,
);
export const getRiskControlLineApi = orEmpty(
  post<Id, RiskControlLine[]>(`${OMS_GATEWAY}/fetchRiskControlLine/:partyCode`, 'capital', (partyCode) => ({
    at: { partyCode },
  })),
  [],
);
