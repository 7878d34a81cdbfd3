import type { FormField, FormValues } from '@/services/http/api/applications';
import { fieldsOf, isEmpty, isSameEntry, isTickBox, type PageRecord } from './fieldValues';

const GIVEN_FOR_TERMS = ['signature', 'audio', 'agreeControl', 'nextRadio'];

/** Signatures, consents and recordings that were heard: they apply only to the terms that the customer saw. */
export const isGivenForTerms = (field: FormField) => isTickBox(field) || GIVEN_FOR_TERMS.includes(field.showType);

/** They prove who the customer is, whatever the terms are. */
const PROOFS_OF_IDENTITY = ['faceVerify', 'smsVerification', 'signature'];

/** The fields of a page whose entries are terms for the pages after it. */
export const termsOn = (page: PageRecord): FormField[] =>
  fieldsOf(page).filter(({ showType }) => !PROOFS_OF_IDENTITY.includes(showType));

/**
 * Clears signature, consents and recordings on a page whose terms differ from those in `seen`, the form for which they
 * were given. Without it nobody knows the terms, as in a draft that was left on an earlier page.
 */
export function withValidSignature(page: PageRecord, terms: FormField[], seen?: FormValues) {
  const { data = {}, attributes = [] } = page;
  const isValid = seen && terms.every((field) => isSameEntry(field, seen[field.code], data[field.code]));
  const outdated = isValid ? [] : attributes.filter((field) => isGivenForTerms(field) && !isEmpty(data[field.code]));
  return {
    page: { ...page, data: { ...data, ...Object.fromEntries(outdated.map(({ code }) => [code, null])) } },
    /** Whether the customer has to be told. They see by themselves that a box isn't ticked. */
    isSurprising: outdated.some(({ showType }) => showType === 'signature' || showType === 'audio'),
  };
}

/** What the customer has signed on the page. The response to it may have changed that, but then they haven't seen it. */
export function signedTerms(page: PageRecord, terms: FormField[], form: FormValues): FormValues {
  const isSigned = fieldsOf(page).some(({ showType }) => showType === 'signature');
  const codes = isSigned ? terms.map(({ code }) => code) : [];
  return Object.fromEntries(codes.filter((code) => Object.hasOwn(form, code)).map((code) => [code, form[code]]));
}
