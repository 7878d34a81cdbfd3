import { table } from './table';

/** How the trade-account page shows the account's status. Account lists name and colour the same states differently. */
export const ACCOUNT_STATUS_MAP = table({
  NORMAL: { text: '使用中', color: '#40A860' },
  SETTLING: { text: '结算中', color: '#FF8800' },
  SETTLED: { text: '已结算', color: '#FF4D4D' },
});

/** Keys of the key-value store per kind of trade account. */
export const STORAGE_KEY_MAP = {
  trs: { tokenConfig: 'trsTokenConfig', tfaToken: 'trsTfaToken', accountRecord: 'trsAccountRecord' },
  option: { tokenConfig: 'optionTokenConfig', tfaToken: 'optionTfaToken', accountRecord: 'optionAccountRecord' },
} as const;
