import { ACCOUNT_STATUS_TEXT_MAP } from '@/config/tradeAccounts';
import type { Draft } from '@/features/accountForm/drafts';
import type { CapitalAccountStatusInfo } from '@/services/http/api/accounts';
import type { CalcForwardStep } from '@/services/http/api/applications';

export const IN_REVIEW_TEXT = '您的开户申请审核中，请耐心等候';

export const isInReview = ({ approvalStatus }: CapitalAccountStatusInfo): boolean =>
  approvalStatus === 'PENDING' || approvalStatus === 'CHECKING';

/** The status of a submitted application, or of an account that is frozen or closed, as texts for the customer. */
export function applicationTexts(status: CapitalAccountStatusInfo): string[] {
  const { approvalStatus, approvalNote, rejectedDetails = [] } = status;
  if (isInReview(status)) return [IN_REVIEW_TEXT];
  if (approvalStatus === 'FROZEN' || approvalStatus === 'CLOSED') {
    return [`资金账户状态：${ACCOUNT_STATUS_TEXT_MAP[approvalStatus]}`];
  }
  if (approvalStatus !== 'REJECTED') return [];
  if (rejectedDetails.length === 0) return [`资金账户开户被驳回，驳回原因：${approvalNote ?? ''}`];
  const lead = '开户申请已被拒绝，请重新点击开户按钮提交';
  return approvalNote ? [lead, `驳回原因：${approvalNote}`] : [lead];
}

/** The status with a draft that hasn't reached the server yet. */
export const withDraft = (status: CapitalAccountStatusInfo, { values, pageName, pageNumber }: Draft) => ({
  ...status,
  formData: { ...status.formData, ...values, currentPageName: pageName, currentPageNum: pageNumber },
});

/** A page of the application form. */
export interface FormPlace {
  name: string;
  number: number;
}

export const FIRST_PAGE: FormPlace = { name: 'start', number: 1 };

/**
 * The page at which a saved draft resumes. A rejected application restarts at its first page, for the customer to check
 * all of it.
 */
export function pageOfDraft({ approvalStatus, formData = {} }: CapitalAccountStatusInfo): FormPlace | undefined {
  const { currentPageName: name, currentPageNum: number } = formData;
  if (approvalStatus === 'REJECTED' || typeof name !== 'string' || !name || name === FIRST_PAGE.name) return undefined;
  return Number(number) > 1 ? { name, number: Number(number) } : undefined;
}

/** The request for a page of the form, with the customer's earlier entries and the rejected fields. */
export const stepTo = ({ name, number }: FormPlace, status: CapitalAccountStatusInfo): CalcForwardStep => ({
  currentPageName: name,
  currentPageNum: number,
  data: status.formData ?? {},
  rejectedDetails: status.rejectedDetails ?? [],
  requiredValid: 'FORMAL',
  onlyCalc: true,
});
