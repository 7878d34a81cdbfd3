import { earlierVideoCounts } from '@/features/accountForm/earlierVideo';
import { isEmpty, isPersonalAct, type PageRecord } from '@/features/accountForm/fieldValues';
import type { CapitalAccountStatusInfo } from '@/services/http/api/accounts';
import type { FormValues } from '@/services/http/api/applications';

const ACCOUNT_TYPES = ['CASH ACCOUNT', 'MARGIN ACCOUNT'];

/** The first page of an application for a capital account, with the saved entries. */
export function withSavedApplication(
  page: PageRecord,
  saved: FormValues,
  status: CapitalAccountStatusInfo,
): PageRecord {
  const data = { ...page.data, ...saved };
  const { accountType } = data;
  if (!Array.isArray(accountType) || accountType.length < ACCOUNT_TYPES.length) {
    data.accountType = ACCOUNT_TYPES;
    data.idCardType ??= 'MAINLAND USERS';
  }
  if (!earlierVideoCounts(status)) data.faceVideoId = null;
  return { ...page, data };
}

/**
 * The first page of an application for a trade account. What it lacks is prefilled from the application for the capital
 * account, except for signatures, recordings and consents, which apply to one contract only.
 */
export function withKnownValues(page: PageRecord, capitalApplication: FormValues): PageRecord {
  const known = (page.attributes ?? [])
    .filter((field) => !isPersonalAct(field) && !isEmpty(capitalApplication[field.code]))
    .map(({ code }) => [code, page.data?.[code] ?? capitalApplication[code]]);
  return { ...page, data: { ...page.data, ...Object.fromEntries(known) } };
}
