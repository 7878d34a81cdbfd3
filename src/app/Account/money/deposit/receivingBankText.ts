import { RECEIVING_ACCOUNT_LABELS } from '@/config/receivingAccountLabels';
import type { ReceivingAccount } from '@/services/http/api/bankCards';

/** The copied text has other labels for two lines than the page. */
const COPIED_LABELS = {
  ...RECEIVING_ACCOUNT_LABELS,
  beneficiaryBankSWIFT: '收款行 SWIFT代码',
  beneficiaryOpeningBankAddress: '收款人开户行地址',
};

/** All details of the broker's account as a text to copy. */
export const receivingBankText = (bank: Partial<ReceivingAccount> = {}): string =>
  Object.entries(COPIED_LABELS)
    .map(([field, label]) => `${label}：${bank[field as keyof ReceivingAccount] ?? ''}`)
    .join('\n');
