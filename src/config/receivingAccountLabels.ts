/** What the customer's bank asks for, in the order in which every page lists it. By field of the broker's bank account. */
export const RECEIVING_ACCOUNT_LABELS = {
  beneficiaryName: '收款人姓名',
  beneficiaryAccount: '收款人账号',
  beneficiaryBankSWIFT: '收款行SWIFT代码',
  beneficiaryCountry: '收款人国家/地区',
  beneficiaryBankCountry: '收款行所在国家/地区',
  beneficiaryBankCode: '收款开户银行代码',
  beneficiaryBankName: '收款开户银行全称',
  beneficiaryOpeningBankAddress: '收款人开户地址',
} as const;
