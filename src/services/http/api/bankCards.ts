/*
 * Declares the calls for bank cards: the list of banks, a party's cards with the changes to them,
 * and the accounts that users pay into. A call sends its argument as the POST body, except where
 * fixed parts or a mapping function are given. Changes go through `postChange`, which announces
 * the end of the request whether it succeeded or failed. Two of the list reads go through
 * `orEmpty`: an empty response becomes `[]`, and data that isn't a list becomes null.
 */
import type { Currency } from '@/config/currencies';
import { BACK_OFFICE, MANAGER, MANAGER_V1 } from '@/services/transport/paths';
import type { Id } from '@/utils/id';
import { getFixed, orEmpty, post, postChange, postFixed } from './endpoint';

export interface Bank {
  strBankCode: string;
  bankEnName: string;
  bankSimplifiedName?: string | null;
  bankTraditionalName?: string | null;
}

/** A bank card of the user. */
export interface BankAccountRecord {
  bankAccountId: Id;
  /** The card number. */
  bankAccount: string;
  bankName: string;
  bankCode: string;
  swiftCode?: string;
  bankAccountName: string;
  bankAccountLocation?: string;
  availableCurrency?: Currency[];
  enabled: boolean;
  credentialAttachmentId?: Id;
  credentialAttachmentName?: string;
}

export interface NewBankAccountBody {
  partyId: Id;
  bankAccount: string;
  bankName: string;
  bankCode: string;
  bankAccountName: string;
  bankAccountLocation: string;
  swiftCode: string;
  /**
   * The record calls its list `availableCurrency`, so a card that was read can't be passed on as
   * this body unchanged.
   */
  currencies: Currency[];
  credentialAttachmentId: Id;
  credentialAttachmentName: string;
  enabled: true;
}

/** One of the broker's own bank accounts, to which users pay. */
export interface ReceivingAccount {
  beneficiaryAccount: string;
  beneficiaryName: string;
  beneficiaryBankShortName?: string;
  beneficiaryBankName: string;
  beneficiaryBankCode: string;
  beneficiaryBankSWIFT: string;
  beneficiaryCountry: string;
  beneficiaryBankCountry: string;
  beneficiaryOpeningBankAddress: string;
}

interface ReceivingAccountQuery {
  bankCardType: false;
  currencies: Currency[];
}

const everyReceivingAccount: ReceivingAccountQuery = { bankCardType: false, currencies: ['HKD', 'CNY', 'USD'] };

/**
 * Not wrapped in `orEmpty`, so callers have to cope with an empty response themselves.
 */
export const getBankListApi = postFixed<Bank[]>(`${MANAGER_V1}/bankInfo/list`);

/** `id` is the party's id. */
export const getAccountBankListApi = orEmpty(
  post<{ id: Id }, BankAccountRecord[]>(`${MANAGER}/reference-data/bank-account/list`),
  [],
);
/** Answers with all cards of the party. */
export const addAccountBankApi = postChange<NewBankAccountBody, BankAccountRecord[]>(
  `${MANAGER}/reference-data/bank-account/add`,
);
/**
 * The body is the whole card plus `partyId`. The literal `enabled` makes callers set the new
 * state: a card as read has a plain boolean and won't compile.
 */
export const enableAccountBankApi = postChange<BankAccountRecord & { partyId: Id; enabled: true }>(
  `${MANAGER}/reference-data/bank-account/enable`,
);
export const disableAccountBankApi = postChange<BankAccountRecord & { partyId: Id; enabled: false }>(
  `${MANAGER}/reference-data/bank-account/disable`,
);
/** The changed card comes first. */
export const editBankAccountCurrencyApi = postChange<
  { partyId: Id; bankAccountId: Id; currencies: Currency[] },
  BankAccountRecord[]
>(`${MANAGER}/reference-data/bank-account/update`);

/**
 * `undefined` in the argument type makes the query optional. A given query replaces the default
 * entirely: `currencies: ['HKD']` asks for HKD alone.
 */
export const getReceivingAccountsApi = orEmpty(
  post<ReceivingAccountQuery | undefined, ReceivingAccount[]>(
    `${MANAGER}/bank-card/view/list`,
    'capital',
    (query = everyReceivingAccount) => ({ body: query }),
  ),
  [],
);
/** Each `enumKey` is the JSON text of a `ReceivingAccount`. */
export const getReceivingAccountDictionaryApi = getFixed<{ enums?: { enumKey: string }[] }>(
  `${BACK_OFFICE}/reference-data-service/dictionary/get-by-key`,
  'capital',
  { params: { dictKey: 'ourSideBeneficiaryBank' } },
);
