/*
 * Checks the texts shown for each application status, and the page at which a saved draft resumes.
 */
import type { CapitalAccountStatusInfo } from '@/services/http/api/accounts';
import { applicationTexts, pageOfDraft } from './application';

const rejectedDetails = [{ code: 'idCardNumber', position: '身份认证' }];

// An empty `rejectedDetails` counts like a missing one: the note then follows in the same text,
// even if blank. With details, the note becomes a second text, left out when there is none.
it.each<[CapitalAccountStatusInfo, string[]]>([
  [{ approvalStatus: 'CHECKING' }, ['您的开户申请审核中，请耐心等候']],
  [{ approvalStatus: 'REJECTED', approvalNote: '照片模糊' }, ['资金账户开户被驳回，驳回原因：照片模糊']],
  [{ approvalStatus: 'REJECTED', rejectedDetails: [] }, ['资金账户开户被驳回，驳回原因：']],
  [{ approvalStatus: 'REJECTED', rejectedDetails }, ['开户申请已被拒绝，请重新点击开户按钮提交']],
  [
    { approvalStatus: 'REJECTED', rejectedDetails, approvalNote: '照片模糊' },
    ['开户申请已被拒绝，请重新点击开户按钮提交', '驳回原因：照片模糊'],
  ],
  [{ approvalStatus: 'FROZEN' }, ['资金账户状态：冻结']],
  [{ approvalStatus: 'STAGING' }, []],
])('shows %j as %j', (status, texts) => {
  expect(applicationTexts(status)).toEqual(texts);
});

// Only the first case resumes: a rejected status, the name `start`, a number of 1 or a missing
// page each give undefined, so the form begins at its first page.
it.each([
  ['STAGING', '联系方式', 3, { name: '联系方式', number: 3 }],
  ['REJECTED', '联系方式', 3, undefined],
  ['STAGING', 'start', 3, undefined],
  ['STAGING', '联系方式', 1, undefined],
  ['STAGING', undefined, undefined, undefined],
] as const)(
  'a draft (%s) left on page "%s" (%s) resumes at %j',
  (approvalStatus, currentPageName, currentPageNum, page) => {
    expect(pageOfDraft({ approvalStatus, formData: { currentPageName, currentPageNum } })).toEqual(page);
  },
);
