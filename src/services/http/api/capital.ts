import type { AccountBusinessType } from '@/config/accountTypes';
import type { Currency } from '@/config/currencies';
import { BACK_OFFICE, MANAGER } from '@/services/transport/paths';
import type { Id } from '@/utils/id';
import { orEmpty, post, postChange } from './endpoint';
import { type Amount, type BackOfficePage, EMPTY_PAGE } from './records';

// Transfers between capital and trade accounts, and exchanges between two currencies of the capital account

/** The part of a fixed-leverage swap account: margin or settlement. */
type CapitalNature = 'MARGIN_ACCOUNT' | 'SETTLEMENT_ACCOUNT';

export interface CapitalTransferBody {
  amount: Amount;
  currency: Currency;
  businessType: AccountBusinessType;
  transferOutPartyId: Id;
  transferInPartyId: Id;
  /** Let the financing quota follow the margin. */
  syncFinancingQuota?: boolean;
  triggerByUser?: boolean;
  transferInCapitalNature?: CapitalNature;
  transferOutCapitalNature?: CapitalNature;
}

export interface CurrencyExchangeBody {
  partyId: Id;
  transferType: 'PARTY_TRANSFER';
  /** "YYYY-MM-DD" */
  transferDate: string;
  fxRate: Amount;
  /** The rate again, kept as the record's comment. */
  comment: Amount;
  transferOutAmount: Amount;
  transferInAmount: Amount;
  /** Absent when there is no account in the currency; then the server refuses. */
  transferOutCapitalAccountId?: Id;
  transferInCapitalAccountId?: Id;
  transferOutCapitalTagCode: string;
  transferInCapitalTagCode: string;
}

/** `partyId` asks for exchanges; `partyIds1` (payers) and `partyIds2` (receivers) for transfers between accounts. */
export interface TransferLogQuery {
  page: number;
  pageSize: number;
  transferType?: 'PARTY_TRANSFER' | 'ORG_TRANSFER';
  partyId?: Id;
  partyIds1?: Id[];
  partyIds2?: Id[];
  capitalTagsIn?: string[];
  capitalTagsOut?: string[];
}

export interface TransferRow {
  id: Id;
  transferType: 'PARTY_TRANSFER' | 'ORG_TRANSFER';
  /** The payer; `partyId2` is the receiver. */
  partyId: Id;
  partyId2?: Id;
  partyName2?: string;
  /** "ABANDON" is a refusal. */
  approvalStatus: 'TO_BE_REVIEWED' | 'REVIEWED' | 'NO_TO_REVIEWED' | 'ABANDON';
  transferOutCapitalAccountCurrency: Currency;
  transferInCapitalAccountCurrency: Currency;
  transferOutAmount: Amount;
  transferInAmount: Amount;
  transferOutCapitalTagCode: string;
  transferInCapitalTagCode: string;
  transferDate: string;
  createdAt: string;
  fxRate?: number;
  /** Exchanges: the rate as it was sent; "&" and more text may follow. */
  comment?: string;
}

export interface FinancingQuota {
  leverageRatio?: Amount;
  /** From the transfer's currency into the margin's. */
  fxRate?: Amount;
  referenceFinancingAmount?: Amount;
}

/** The quota that a planned transfer into `partyId` would give. */
export const getFinancingQuotaInfoApi = post<
  { partyId: Id; currency: Currency; amount: number | null },
  FinancingQuota
>(`${MANAGER}/internal-capital-transfer/calc`);

/** `financingQuotaError`: the transfer was accepted, but the quota did not follow. */
type CapitalTransferAnswer = { financingQuotaError?: string };
const CAPITAL_TRANSFER = `${MANAGER}/internal-capital-transfer/request`;
/** The account to name is the trade account, whichever way the money goes. */
export const transferToTradeAccountApi = postChange<CapitalTransferBody, CapitalTransferAnswer>(
  CAPITAL_TRANSFER,
  'capitalWithFactor',
);
export const transferFromTradeAccountApi = postChange<CapitalTransferBody, CapitalTransferAnswer>(
  CAPITAL_TRANSFER,
  'trade',
);
export const addCapitalTransferApi = postChange<CurrencyExchangeBody>(`${MANAGER}/internal-capital-transfer/add`);
export const getCapitalTransferLogListApi = orEmpty(
  post<TransferLogQuery, BackOfficePage<TransferRow>>(`${BACK_OFFICE}/capital-service/internal-capital-transfer/list`),
  EMPTY_PAGE,
);

/** The quote currency for one unit of the base currency; null while no rate is published. */
export const getSystemConfigExchangeRateApi = post<
  {
    affectedModule: 'CURRENCY_EXCHANGE' | 'FINANCING_QUOTA' | 'SINGLE_STOCK_QUOTA';
    baseCurrency: Currency;
    quoteCurrency: Currency;
  },
  number
>(`${MANAGER}/market-data/fx-rate/system-config`);

// Deposits from a bank and withdrawals to one

interface DepositRecordBody {
  reverseTag: 'NO';
  paymentAmount: Amount;
  bankAccountId: Id;
  /** Decides the currency. */
  capitalAccountId: Id;
  partyId: Id;
}

/** The user's bank; a deposit adds the broker's receiving account. */
interface WithdrawBank {
  withdrawBankCode: string;
  withdrawBankSwiftCode: string;
  depositMethod: string;
}

export type OutCapitalBody = DepositRecordBody &
  (
    | {
        paymentDirection: 'IN';
        capitalTagCode: '01';
        /** "YYYY-MM-DD HH:mm:ss" */
        paymentTime: string;
        attachments: { attachmentId: Id; attachmentName: string }[];
        customizeContent: WithdrawBank & {
          remark?: string;
          depositBankAccount: string;
          depositBankAccountName: string;
          depositBankCode: string;
          depositBankSwiftCode: string;
          depositBankFullName: string;
        };
      }
    | {
        paymentDirection: 'OUT';
        capitalTagCode: '02';
        maxWithdrawCurrency: Currency;
        partyCode: Id;
        customizeContent: WithdrawBank;
      }
  );

export interface DepositRow {
  id: Id;
  businessId: Id;
  paymentDirection: 'IN' | 'OUT';
  capitalAccountCurrency: Currency;
  paymentAmount: Amount;
  bankName?: string;
  paymentTime: string;
  /** "废弃" is a refusal. What is still to be reviewed may stand behind "待复核". */
  checked: `待复核${string}` | '审核通过' | '无需审批' | '废弃';
}

/** Why the record `businessId` was refused: `process.comment`. */
export interface WorkflowEntry {
  processInstance?: { businessId?: Id };
  process?: { comment?: string };
}

export const addOutCapitalApi = postChange<OutCapitalBody>(`${MANAGER}/deposit-record/add`);
export const getOutCapitalLogListApi = orEmpty(
  post<{ page: number; pageSize: number; partyId: Id }, BackOfficePage<DepositRow>>(
    `${BACK_OFFICE}/capital-service/deposit-records/list`,
  ),
  EMPTY_PAGE,
);
/** The argument lists the ids of refused records. */
export const outCapitalLogErrorsApi = orEmpty(
  post<Id[], WorkflowEntry[]>(`${BACK_OFFICE}/workflow-service/processInstance/list-runtime-instance`),
  [],
);

// The log of everything that moved money

export interface CapitalFlowQuery {
  page: number;
  pageSize: number;
  partyId: Id;
  /** First and last day, "YYYY-MM-DD". */
  dateFrom: string | null;
  dateTo: string | null;
  /** Absent for all types. */
  capitalFlowTypes?: string[];
}

export interface CapitalFlowRecord {
  id: Id;
  /** The flow's name in the server's words; parts in brackets may follow. */
  displayName?: string;
  /** With its sign. */
  amount: Amount;
  currency: Currency;
  paymentTime: string;
  createdAt?: string;
  /** Two texts joined by "&", of which the second is the remark. Also a mere number. */
  comment?: string | number;
}

/** Of the capital account. */
export const getCapitalLogListApi = orEmpty(
  post<CapitalFlowQuery & { currencies?: Currency[] }, BackOfficePage<CapitalFlowRecord>>(
    `${BACK_OFFICE}/capital-service/capital-items/list-paged`,
  ),
  EMPTY_PAGE,
);
/** Of a trade account; `partyId` names it. */
export const getCapitalFlowsApi = orEmpty(
  post<CapitalFlowQuery & { businessTypes: AccountBusinessType[] }, BackOfficePage<CapitalFlowRecord>>(
    `${BACK_OFFICE}/capital-service/capital-flows/list-paged`,
  ),
  EMPTY_PAGE,
);
