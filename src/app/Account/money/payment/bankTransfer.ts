/*
 * Builds the request bodies for moving money between a customer's bank card and the capital
 * account. Withdrawals and deposits share one body type and differ in direction, tag and details.
 * Both builders split off their own fields and pass the rest to `common` and `methodOf`, which do
 * no validation.
 */
import type { StoredFile } from '@/components/requests/uploadFile';
import { AmountTag } from '@/config/capitalFlows';
import type { Currency } from '@/config/currencies';
import type { BankAccountRecord, ReceivingAccount } from '@/services/http/api/bankCards';
import type { OutCapitalBody } from '@/services/http/api/capital';
import type { Amount } from '@/services/http/api/records';
import type { Id } from '@/utils/id';

interface BankTransfer {
  amount: Amount;
  /** The customer's bank card. */
  card?: BankAccountRecord;
  /** The party and the account of the capital account. */
  partyId: Id;
  accountId?: Id;
}

/**
 * A missing card or account becomes an empty string instead of failing, so a form has to make sure
 * of both before it sends the body.
 */
const common = ({ amount, card, partyId, accountId = '' }: BankTransfer) => ({
  bankAccountId: card?.bankAccountId ?? '',
  paymentAmount: amount,
  reverseTag: 'NO' as const,
  capitalAccountId: accountId,
  partyId,
});

/**
 * The `withdraw` fields describe the customer's card in both directions, even for a deposit, where
 * the card is the paying side.
 */
const methodOf = ({ card }: BankTransfer) => ({
  withdrawBankCode: card?.bankCode ?? '',
  withdrawBankSwiftCode: card?.swiftCode ?? '',
  depositMethod: '网银汇款',
});

interface Withdrawal extends BankTransfer {
  currency: Currency;
  partyCode: Id;
}

export const withdrawalBody = ({ currency, partyCode, ...transfer }: Withdrawal): OutCapitalBody => ({
  ...common(transfer),
  paymentDirection: 'OUT',
  capitalTagCode: AmountTag.WITHDRAW,
  maxWithdrawCurrency: currency,
  partyCode,
  customizeContent: methodOf(transfer),
});

interface Deposit extends BankTransfer {
  /** The broker's bank account. */
  receiver: ReceivingAccount;
  /** The receipt of the bank. */
  proof?: StoredFile;
  /** "YYYY-MM-DD HH:mm:ss" */
  time: string;
}

/**
 * The `deposit` fields describe the broker's account, next to the customer's card from `methodOf`.
 * Without a receipt, `attachments` is an empty list.
 */
export const depositBody = ({ receiver, proof, time, ...transfer }: Deposit): OutCapitalBody => ({
  ...common(transfer),
  paymentDirection: 'IN',
  capitalTagCode: AmountTag.DEPOSIT,
  paymentTime: time,
  attachments: proof ? [{ attachmentId: proof.id, attachmentName: proof.name }] : [],
  customizeContent: {
    remark: '',
    ...methodOf(transfer),
    depositBankAccount: receiver.beneficiaryAccount ?? '',
    depositBankAccountName: receiver.beneficiaryName ?? '',
    depositBankCode: receiver.beneficiaryBankCode ?? '',
    depositBankSwiftCode: receiver.beneficiaryBankSWIFT ?? '',
    depositBankFullName: receiver.beneficiaryBankName ?? '',
  },
});
