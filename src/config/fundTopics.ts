import { codes } from './table';

/** Topics of the frames that the fund channel pushes. */
export const FundTopicEnum = codes(
  'FUND_UPDATE',
  'FUND_SUMMARY_UPDATE',
  'POSITION_UPDATE',
  'ORDER_UPDATE',
  'ACCOUNT_STATUS_UPDATE',
  'ORDER_FUND_UPDATE',
  'ORDER_ACCOUNT_STATUS_CHANGE',
  'FUND_ACCOUNT_CREATE',
  'FUND_ACCOUNT_REJECT',
  'OPTION_ENQUIRY_REFRESH',
  'OPTION_ORDER_REFRESH',
);
export type FundTopic = keyof typeof FundTopicEnum;
