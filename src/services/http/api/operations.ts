import type { AccountBusinessType } from '@/config/accountTypes';
import type { Currency } from '@/config/currencies';
import { MANAGER_V1 } from '@/services/transport/paths';
import type { Id } from '@/utils/id';
import { orEmpty, post, postChange } from './endpoint';
import type { Amount } from './records';

/**
 * What a user can ask for about the contract of a trade account: renewal, early termination, limits. Name the account
 * in the options as well as in the body, since the options decide whose second factor is sent.
 */
const OPERATION = `${MANAGER_V1}/operation`;

export interface ContractOfAccount {
  partyId: Id;
  accountId: Id;
}

export type PreCheckBody = { partyId: Id } & (
  | { operationType: 'RENEW'; accountId: Id; renewPeriod: string }
  | { operationType: 'TERMINATE'; accountId: Id }
  | { operationType: 'CREDIT_LIMIT_ADJUST'; currency: Currency; applyAmount: Amount }
  | {
      operationType: 'OPTION_CREDIT_LIMIT_ADJUST';
      accountId: Id;
      businessType: 'OPTION';
      currency: 'CNY';
      applyAmount: Amount;
    }
  | { operationType: 'SINGLE_INSTRUMENT_LIMIT'; accountId: Id; limit: Amount; instrumentId: string }
);

/** "DOUBLE_CONFIRM": ask the user, showing `warnings`. "FAILURE": show `errors`, send nothing. Any other: go on. */
export interface PreCheckAnswer {
  preCheckStatus?: string;
  warnings?: string;
  errors?: string;
}

export interface OperationRecordQuery {
  partyIds: Id[];
  page: number;
  pageSize: number;
  triggerByUser: true;
  operationTypes?: ('CREDIT_LIMIT_ADJUST' | 'OPTION_CREDIT_LIMIT_ADJUST')[];
}

export interface OperationRecord {
  /** Some lists call it `recordId`. */
  id?: Id;
  recordId?: Id;
  /** "ROLLBACK" is a refusal. */
  approvalStatus: 'TO_BE_REVIEWED' | 'REVIEWED' | 'NO_TO_REVIEWED' | 'ROLLBACK' | 'ABANDON';
  applyDateTime: string;
  businessType?: AccountBusinessType;
  currency?: Currency;
  amountBeforeAdjustment?: Amount;
  amountAfterAdjustment?: Amount;
  applyAmount?: Amount;
  instrumentName?: string;
  instrumentId?: string;
  limit?: Amount;
  rejectReason?: string;
}

export interface OperationRecordPage {
  content?: OperationRecord[];
  totalPages?: number;
}

export const preCheckOperationApi = orEmpty(
  post<PreCheckBody, PreCheckAnswer>(`${OPERATION}/preCheck`, 'capitalWithFactor'),
  {},
);

/** The user's consent to the warnings travels in the query, not in the body. */
const consentInQuery = <Body extends object>({ ignoreWarning, ...body }: Body & { ignoreWarning: boolean }) => ({
  at: { ignoreWarning },
  body,
});

export const renewOperationApi = postChange<ContractOfAccount & { ignoreWarning: boolean; renewPeriod: string }>(
  `${OPERATION}/renew?ignoreWarning=:ignoreWarning`,
  'capitalWithFactor',
  consentInQuery,
);
/** Needs a `secondFactor` from a code by SMS or e-mail. */
export const terminateOperationApi = postChange<ContractOfAccount & { ignoreWarning: boolean }>(
  `${OPERATION}/terminate?ignoreWarning=:ignoreWarning`,
  'capitalWithFactor',
  consentInQuery,
);
/** A negative `applyAmount` lowers the limit of a swap account. */
export const adjustCreditLimitApi = postChange<
  { ignoreWarning: boolean; partyId: Id; currency: Currency; applyAmount: Amount } & (
    | { businessType: 'SWAP' }
    | { businessType: 'OPTION'; accountId: Id }
  )
>(`${OPERATION}/adjustCreditLimit?ignoreWarning=:ignoreWarning`, 'capitalWithFactor', consentInQuery);
/** Unlike the three above, this one reads `ignoreWarning` from the body. The currency is that of the account. */
export const applyLimitAdjustmentApi = postChange<
  ContractOfAccount & { ignoreWarning: boolean; limit: Amount; instrumentId: string; currency?: Currency }
>(`${OPERATION}/singleInstrumentLimit`, 'capitalWithFactor');

const recordList = (name: string) =>
  orEmpty(post<OperationRecordQuery, OperationRecordPage>(`${OPERATION}/list/${name}`), { content: [], totalPages: 0 });

export const getRenewalRecordListApi = recordList('renewalRecord');
export const getTerminationRecordListApi = recordList('terminationRecord');
export const getCreditLimitAdjustmentRecordListApi = recordList('creditLimitAdjustmentRecord');
export const getLimitAdjustmentRecordListApi = recordList('singleInstrumentLimitRecord');
