import { RECEIVING_ACCOUNT_LABELS } from '@/config/receivingAccountLabels';
import type { ReceivingAccount } from '@/services/http/api/bankCards';

/** In the text for the bank two lines are worded in another way than on the page. */
const COPIED_LABELS = {
  ...RECEIVING_ACCOUNT_LABELS,
  beneficiaryBankSWIFT: '收款行 SWIFT代码',
  beneficiaryOpeningBankAddress: '收款人开户行地址',
};

/** All that the bank wants to know of the broker's account, as one text. */
export const receivingBankText = (bank: Partial<ReceivingAccount> = {}): string =>
  Object.entries(COPIED_LABELS)
    .map(([field, label]) => `${label}：${bank[field as keyof ReceivingAccount] ?? ''}`)
    .join('\n');
