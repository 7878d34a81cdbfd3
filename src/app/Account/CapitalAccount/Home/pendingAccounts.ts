import type { AccountBusinessType } from '@/config/accountTypes';
import { table } from '@/config/table';
import type { PendingTradeAccount } from '@/services/http/api/accounts';
import type { ThemePalette } from '@/stores/theme';

/** An application has terms when both fields of a pair are present, even if they are empty. */
export const hasSwapTerms = (application: PendingTradeAccount): boolean =>
  'marginAmount' in application && 'marginCurrency' in application;
export const hasOptionTerms = (application: PendingTradeAccount): boolean =>
  'optionMarginAmount' in application && 'optionMarginCurrency' in application;

/** Some services send the terms of both businesses, with null for the one that wasn't applied for. */
const isAppliedFor = ({ businessScopes }: PendingTradeAccount, business: AccountBusinessType, terms: unknown[]) =>
  !businessScopes?.length || businessScopes.includes(business) || terms.some((term) => term !== null);

/** Whether the details have a card about the business. */
export const hasSwapCard = (application: PendingTradeAccount): boolean =>
  hasSwapTerms(application) &&
  isAppliedFor(application, 'SWAP', [application.marginAmount, application.marginCurrency]);
export const hasOptionCard = (application: PendingTradeAccount): boolean =>
  hasOptionTerms(application) &&
  isAppliedFor(application, 'OPTION', [application.optionMarginAmount, application.optionMarginCurrency]);

const STATUSES = table({
  STAGING: { text: '暂存', color: () => '#F18126' },
  PENDING: { text: '待审批', color: () => '#B074FF' },
  CHECKING: { text: '待复核', color: ({ warning }: ThemePalette) => warning },
  PASSED: { text: '审批通过', color: () => '#F18126' },
  REJECTED: { text: '审批拒绝', color: ({ error }: ThemePalette) => error },
});

export function statusOf({ approvalStatus, executed }: PendingTradeAccount, colors: ThemePalette) {
  const status = STATUSES[approvalStatus];
  const isToBeOpened = approvalStatus === 'PASSED' && executed === false;
  return { text: isToBeOpened ? '待开户' : (status?.text ?? ''), color: status?.color(colors) ?? colors.info };
}
