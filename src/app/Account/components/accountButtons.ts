/*
 * Describes the buttons of the account pages as data: each entry ties a label and an icon to an
 * action, which the page carries out. `as const satisfies` checks the entries against
 * `FunctionButton` but keeps their literal types, so the exact actions of a table can be inferred
 * from it. A new kind of button therefore needs its action in the union and its icon in
 * `accountIcons` first.
 */
import type { AccountBusinessType } from '@/config/accountTypes';
import type { AccountIconName } from './accountIcons';

/** The actions on an account's page; each page implements its own. */
export type AccountAction =
  // capital accounts
  | 'createTrsAccount'
  | 'saveCapital'
  | 'bankManagement'
  | 'exchange'
  | 'capitalTransfer'
  | 'drawAccountCapital' // to a bank card
  | 'capitalLog'
  | 'riskAssessment'
  // trade accounts
  | 'quickTrade'
  | 'tradeLog'
  | 'limitAdjustment'
  | 'myContract'
  | 'moreFunction'
  | 'drawCapital'
  | 'subAccountTransfer'
  | 'trsFlowLog'
  | 'quickEnquiry'
  | 'holdingList'
  | 'orderList'
  | 'logout';

/**
 * With the default, any action is allowed; a narrower `Action` limits an item to those of one
 * table.
 */
export interface FunctionButton<Action extends AccountAction = AccountAction> {
  name: string;
  icon: AccountIconName;
  action: Action;
  /** Parameters of the opened page, which both kinds of business share. */
  params?: { moduleType: AccountBusinessType };
}

/** The tables are in the order on the screen. */
export const fundAccountButtons = [
  { name: '交易开户', icon: 'openAccount', action: 'createTrsAccount' },
  { name: '存入资金', icon: 'deposit', action: 'saveCapital' },
  { name: '银行卡管理', icon: 'bankCards', action: 'bankManagement' },
  { name: '货币兑换', icon: 'exchange', action: 'exchange' },
  { name: '货币划转', icon: 'transfer', action: 'capitalTransfer' },
  { name: '提取资金', icon: 'withdraw', action: 'drawAccountCapital' },
  { name: '资金记录', icon: 'fundsHistory', action: 'capitalLog' },
  { name: '风险测评', icon: 'riskAssessment', action: 'riskAssessment' },
] as const satisfies FunctionButton[];

/**
 * `as const` is needed here as well: otherwise `moduleType` would widen to `string` before the
 * table is checked.
 */
const forSwaps = { moduleType: 'SWAP' } as const;
/**
 * Actions that the options table has too, such as `'drawCapital'`, carry `params`, as the action
 * alone doesn't tell which business is meant. Those without `params`, such as `'quickTrade'`,
 * occur in this table only.
 */
export const tradeAccountSwapButtons = [
  { name: '快捷交易', icon: 'quickTrade', action: 'quickTrade' },
  { name: '交易记录', icon: 'tradeHistory', action: 'tradeLog' },
  { name: '我的合约', icon: 'contracts', action: 'myContract', params: forSwaps },
  { name: '资金流水', icon: 'fundsHistory', action: 'trsFlowLog', params: forSwaps },
  { name: '提取资金', icon: 'withdraw', action: 'drawCapital', params: forSwaps },
  { name: '货币划转', icon: 'transfer', action: 'subAccountTransfer', params: forSwaps },
  { name: '单票额度', icon: 'instrumentLimit', action: 'limitAdjustment' },
  { name: '更多功能', icon: 'more', action: 'moreFunction', params: forSwaps },
] as const satisfies FunctionButton[];

const forOptions = { moduleType: 'OPTION' } as const;
/**
 * Eight entries, like the other two tables, which makes two full rows of four in
 * `FunctionButtons`.
 */
export const tradeAccountOptionButtons = [
  { name: '快捷询价', icon: 'quickEnquiry', action: 'quickEnquiry' },
  { name: '持仓列表', icon: 'positions', action: 'holdingList' },
  { name: '提取资金', icon: 'withdraw', action: 'drawCapital', params: forOptions },
  { name: '货币划转', icon: 'transfer', action: 'subAccountTransfer', params: forOptions },
  { name: '资金流水', icon: 'fundsHistory', action: 'trsFlowLog', params: forOptions },
  { name: '下单列表', icon: 'orders', action: 'orderList' },
  { name: '我的合约', icon: 'contracts', action: 'myContract', params: forOptions },
  { name: '更多功能', icon: 'more', action: 'moreFunction', params: forOptions },
] as const satisfies FunctionButton[];
