import type { ReceivingAccount } from '@/services/http/api/bankCards';

/** What a customer has to enter at the bank, line by line. Banks word two of them differently in the text to copy. */
const LINES: { field: keyof ReceivingAccount; label: string; copiedLabel?: string }[] = [
  { field: 'beneficiaryName', label: '收款人姓名' },
  { field: 'beneficiaryAccount', label: '收款人账号' },
  { field: 'beneficiaryBankSWIFT', label: '收款行SWIFT代码', copiedLabel: '收款行 SWIFT代码' },
  { field: 'beneficiaryCountry', label: '收款人国家/地区' },
  { field: 'beneficiaryBankCountry', label: '收款行所在国家/地区' },
  { field: 'beneficiaryBankCode', label: '收款开户银行代码' },
  { field: 'beneficiaryBankName', label: '收款开户银行全称' },
  { field: 'beneficiaryOpeningBankAddress', label: '收款人开户地址', copiedLabel: '收款人开户行地址' },
];

type Shown = Partial<ReceivingAccount> | undefined;

export const receivingBankLines = (bank: Shown) =>
  LINES.map(({ field, label }) => ({ label, value: bank?.[field] ?? '' }));

/** All of it as one text. */
export const receivingBankText = (bank: Shown): string =>
  LINES.map(({ field, label, copiedLabel = label }) => `${copiedLabel}：${bank?.[field] ?? ''}`).join('\n');
