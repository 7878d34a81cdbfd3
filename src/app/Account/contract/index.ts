/** All pages about the contract of a trade account are in one chunk: the bundler moves what several chunks share into the main bundle. */
export { ApplyForLimitAdjustment } from './ApplyForLimitAdjustment';
export { ApplyForCreditLimit } from './creditLimit';
export { EarlyTermination } from './EarlyTermination';
export { MoreFunctionScreen } from './menu';
export { OptionCreditLine } from './OptionCreditLine';
export { ApplicationRecords } from './records';
export { ApplicationRenewal } from './renewal';
export { ContractManagement } from './terms';
