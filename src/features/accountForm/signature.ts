import type { FormField, FormValues } from '@/services/http/api/applications';
import { fieldsOf, isEmpty, isSameEntry, isTickBox, type PageRecord } from './fieldValues';

const GIVEN_FOR_TERMS = ['signature', 'audio', 'agreeControl', 'nextRadio'];

/** Signatures, consents and recordings that were heard: they apply only to the terms that the customer saw. */
export const isGivenForTerms = (field: FormField) => isTickBox(field) || GIVEN_FOR_TERMS.includes(field.showType);

/** They prove who the customer is, whatever the terms are. */
const PROOFS_OF_IDENTITY = ['faceVerify', 'smsVerification', 'signature'];

interface Agreement {
  page: PageRecord;
  /** The pages before it, with the terms. */
  earlier: PageRecord[];
  values: FormValues;
}

/** Remembers for which terms the signature, consents and recordings on each page were given. */
export function createAgreements(saved: FormValues) {
  /** The whole form, by the number of the page. After the page on which a draft was left, nobody knows the terms. */
  const seen = new Map<number, FormValues>();
  for (let number = 1; number <= Number(saved.currentPageNum); number += 1) seen.set(number, saved);

  /** Call it whenever a page is shown. Returns the fields that were signed, ticked or heard for other terms. */
  return function outdatedOn(number: number, { page, earlier, values }: Agreement): FormField[] {
    const before = seen.get(number);
    seen.set(number, values);
    const isSame = (field: FormField) => before && isSameEntry(field, before[field.code], values[field.code]);
    const terms = earlier.flatMap(fieldsOf).filter(({ showType }) => !PROOFS_OF_IDENTITY.includes(showType));
    if (terms.every(isSame)) return [];
    return page.attributes?.filter((field) => isGivenForTerms(field) && !isEmpty(values[field.code])) ?? [];
  };
}
