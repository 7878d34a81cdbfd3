import { table } from './table';

/** Review states of currency exchanges and transfers (`approvalStatus`), as options of their filter. */
export const TransferStatus = table({
  all: '全部记录',
  REVIEWED: '审核通过',
  NO_TO_REVIEWED: '无需审核',
  TO_BE_REVIEWED: '待复核',
  ABANDON: '审核不通过',
});

/** Types of capital flows in the logs, as options of their filter. */
export const CapitalFlowTypesEnum = table({
  all: '所有类别',
  CAPITAL_EXCHANGE: '货币兑换',
  CAPITAL_DEPOSIT: '资金存入',
  CAPITAL_TRANSFER: '货币划转',
  CAPITAL_WITHDRAWAL: '资金提取',
  INTEREST_DEDUCTION: '利息扣除',
  DIVIDEND: '分红派息',
  CAPITAL_ADJUST: '资金调整',
  BUY_FEE: '买入费用',
  SELL_FEE: '卖出费用',
  BUY_AMOUNT: '买入成交',
  SELL_AMOUNT: '卖出成交',
  TRS_WITHDRAWAL: '交易账户提现',
  PREMIUM: '期权费',
  PAYMENT_OPTION: '期权结算',
  EXTENSION_FEE: '展期费用',
});

/** Codes for the kinds of transfers in requests. */
export const AmountTag = {
  DEPOSIT: '01',
  WITHDRAW: '02',
  /** Between two capital accounts. */
  CURRENCY_EXCHANGE: '03',
  /** The capital account's side of a transfer to or from a trade account. */
  CURRENCY_TRANSFER: '04',
  TRS_ACCOUNT_DEPOSIT: '05',
  TRS_ACCOUNT_WITHDRAW: '06',
  TRS_LEVERAGE_ACCOUNT_DEPOSIT: '07',
  TRS_LEVERAGE_ACCOUNT_WITHDRAW: '08',
  OPTION_ACCOUNT_DEPOSIT: '09',
  OPTION_ACCOUNT_WITHDRAW: '10',
} as const;
