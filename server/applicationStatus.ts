import type { CapitalAccountStatusInfo, PendingTradeAccount } from '@/services/http/api/accounts';
import { addAttachment } from './attachments';
import { areaState, type Context } from './context';
import type { User } from './directory';
import { drawPassport } from './pictures';

/** The status of each customer's application for a capital account, updated by the application forms. */
const capitalStatuses = areaState(
  (context) =>
    new Map<string, CapitalAccountStatusInfo>([
      ['U1', { approvalStatus: 'PASSED' }],
      ['U3', { approvalStatus: 'STAGING', formData: { ...HALF_FILLED, passportId: passportPicture(context) } }],
    ]),
);

export const capitalAccountStatus = (context: Context, user: User) =>
  capitalStatuses(context).get(user.id) ?? { approvalStatus: 'NOT_OPENED' as const };

export const setCapitalAccountStatus = (context: Context, user: User, status: CapitalAccountStatusInfo) =>
  void capitalStatuses(context).set(user.id, status);

const pendingAccounts = areaState(() => new Map<string, PendingTradeAccount[]>());

/** The customer's applications for trade accounts, newest first. The list may be changed in place. */
export function pendingTradeAccounts(context: Context, user: User) {
  const known = pendingAccounts(context).get(user.id);
  if (known) return known;
  const created: PendingTradeAccount[] = [];
  pendingAccounts(context).set(user.id, created);
  return created;
}

/** The third customer's draft, left on the third page. */
const HALF_FILLED = {
  currentPageName: '联系方式与银行账户',
  currentPageNum: 3,
  accountType: ['CASH ACCOUNT', 'MARGIN ACCOUNT'],
  idCardType: 'OVERSEAS USERS',
  name: '周明轩',
  englishName: 'ZHOU MINGXUAN',
  gender: 'MALE',
  birthday: '1988-03-12',
  idCardNumber: 'E12345678',
  identityConfirmed: true,
};

const passportPicture = (context: Context) =>
  addAttachment(context, { name: '护照.png', type: 'image/png', content: drawPassport() }).id;
