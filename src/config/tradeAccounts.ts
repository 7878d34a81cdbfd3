import { table } from './table';

/** How the trade-account page shows the account's status. Account lists name and colour the same states differently. */
export const ACCOUNT_STATUS_MAP = table({
  NORMAL: { text: '使用中', color: '#40A860' },
  SETTLING: { text: '结算中', color: '#FF8800' },
  SETTLED: { text: '已结算', color: '#FF4D4D' },
});

/** How far the application for a capital account has come. */
export const ACCOUNT_STATUS_TEXT_MAP = table({
  NOT_OPENED: '未开户',
  STAGING: '暂存',
  PENDING: '待审批',
  CHECKING: '审批中',
  REJECTED: '审批拒绝',
  PASSED: '审批通过',
  CLOSED: '已销户',
  FROZEN: '冻结',
});

/** Keys of the key-value store per kind of trade account. */
export const STORAGE_KEY_MAP = {
  trs: { tokenConfig: 'trsTokenConfig', tfaToken: 'trsTfaToken', accountRecord: 'trsAccountRecord' },
  option: { tokenConfig: 'optionTokenConfig', tfaToken: 'optionTfaToken', accountRecord: 'optionAccountRecord' },
} as const;
