import type { FormField, FormValues } from '@/services/http/api/applications';
import { fieldsOf, isEmpty, isSameEntry, isTickBox, type PageRecord } from './fieldValues';

/** What the customer had before them when they left the page with the signature. */
export interface Signed {
  values: FormValues;
  /** The fields on the pages that they have passed since. */
  passed: FormField[];
}

const GIVEN_FOR_TERMS = ['signature', 'audio', 'agreeControl', 'nextRadio'];

/** Signatures, consents and recordings that were heard: they apply only to the terms that the customer saw. */
export const isGivenForTerms = (field: FormField) => isTickBox(field) || GIVEN_FOR_TERMS.includes(field.showType);

/** They prove who the customer is, whatever the terms are. */
const PROOFS_OF_IDENTITY = ['faceVerify', 'smsVerification'];

const hasSignature = (page: PageRecord) => fieldsOf(page).some(({ showType }) => showType === 'signature');

/** For the way back from `page`. */
export const signedOn = (page: PageRecord, { values, earlier }: { values: FormValues; earlier?: Signed }) =>
  hasSignature(page) ? { values, passed: [] } : earlier;

/**
 * For the way from `page` to the next one: clears the signature there, with all that was given for the same terms, if
 * these have changed, or if nobody knows what was signed, as in a draft that was resumed on an earlier page.
 */
export function withValidSignature(next: PageRecord, page: PageRecord, earlier?: Signed) {
  const signed = earlier && { ...earlier, passed: [...earlier.passed, ...fieldsOf(page)] };
  const { data = {} } = next;
  const isValid = signed?.passed.every(
    (field) =>
      PROOFS_OF_IDENTITY.includes(field.showType) || isSameEntry(field, signed.values[field.code], data[field.code]),
  );
  const outdated =
    isValid || !hasSignature(next)
      ? []
      : (next.attributes ?? []).filter((field) => isGivenForTerms(field) && !isEmpty(data[field.code]));
  return {
    page: { ...next, signed, data: { ...data, ...Object.fromEntries(outdated.map(({ code }) => [code, null])) } },
    isCleared: outdated.some(({ code }) => data[code] !== false),
  };
}
