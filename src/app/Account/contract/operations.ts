import type { Currency } from '@/config/currencies';
import {
  adjustCreditLimitApi,
  applyLimitAdjustmentApi,
  type ContractOfAccount,
  type PreCheckBody,
  renewOperationApi,
  terminateOperationApi,
} from '@/services/http/api/operations';
import type { AccountOptions, ApiResult } from '@/services/http/types';

interface Consent {
  /** The customer has accepted the warnings. */
  ignoreWarning: boolean;
}

/** An application about a contract. `Terms` are the values of its form. */
export interface ContractOperation<Terms> {
  title: string;
  /** The toast after the server has accepted the application. */
  acceptedText: string;
  toPreCheck: (contract: ContractOfAccount, terms: Terms) => PreCheckBody;
  send: (contract: ContractOfAccount, terms: Terms & Consent, options: AccountOptions) => Promise<ApiResult>;
}

const SENT = '申请已提交，审核中...';

export const renewal: ContractOperation<{ renewPeriod: string }> = {
  title: '申请续约',
  acceptedText: SENT,
  toPreCheck: (contract, terms) => ({ ...contract, ...terms, operationType: 'RENEW' }),
  send: (contract, terms, options) => renewOperationApi({ ...contract, ...terms }, options),
};

/** A negative amount lowers the financing. */
export const financingChange: ContractOperation<{ currency: Currency; applyAmount: number }> = {
  title: '申请修改融资额度',
  acceptedText: SENT,
  toPreCheck: ({ partyId }, terms) => ({ partyId, ...terms, operationType: 'CREDIT_LIMIT_ADJUST' }),
  send: ({ partyId }, terms, options) => adjustCreditLimitApi({ partyId, ...terms, businessType: 'SWAP' }, options),
};

/** The currency is the account's, not the instrument's. Some accounts come without one. */
export const instrumentLimit: ContractOperation<{ limit: number; instrumentId: string; currency?: Currency }> = {
  title: '申请单票额度',
  acceptedText: SENT,
  toPreCheck: (contract, { limit, instrumentId }) => ({
    ...contract,
    limit,
    instrumentId,
    operationType: 'SINGLE_INSTRUMENT_LIMIT',
  }),
  send: (contract, terms, options) => applyLimitAdjustmentApi({ ...contract, ...terms }, options),
};

const OPTION_LINE = { businessType: 'OPTION', currency: 'CNY' } as const;

export const optionCreditLine: ContractOperation<{ applyAmount: number }> = {
  title: '申请授信额度',
  acceptedText: SENT,
  toPreCheck: (contract, terms) => ({
    ...contract,
    ...terms,
    ...OPTION_LINE,
    operationType: 'OPTION_CREDIT_LIMIT_ADJUST',
  }),
  send: (contract, terms, options) => adjustCreditLimitApi({ ...contract, ...terms, ...OPTION_LINE }, options),
};

/** Confirmed with a code instead of the trade password. */
export const earlyTermination: ContractOperation<{ secondFactor: string }> = {
  title: '提前终止合约',
  acceptedText: '申请提前终止合约已成功，审核中...',
  toPreCheck: (contract) => ({ ...contract, operationType: 'TERMINATE' }),
  send: (contract, { secondFactor, ignoreWarning }, options) =>
    terminateOperationApi({ ...contract, ignoreWarning }, { ...options, secondFactor }),
};
