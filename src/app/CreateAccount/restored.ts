import { earlierVideoCounts } from '@/features/accountForm/earlierVideo';
import { fieldsOf, isPersonalAct, type PageRecord } from '@/features/accountForm/fieldValues';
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
 * The first page of an application for a trade account, prefilled from the application for the capital account.
 * Signatures, recordings and consents apply to one contract only, so they aren't copied to another.
 */
export function withKnownValues(page: PageRecord, capitalApplication: FormValues): PageRecord {
  const known = fieldsOf(page)
    .filter((field) => !isPersonalAct(field) && Object.hasOwn(capitalApplication, field.code))
    .map(({ code }) => [code, capitalApplication[code]]);
  return { ...page, data: { ...Object.fromEntries(known), ...page.data } };
}
