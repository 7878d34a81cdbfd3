import type { FormField, FormValues } from '@/services/http/api/applications';
import { fieldsOf, isEmpty, isGivenForTerms, isSameEntry, type NumberedPage, provesIdentity } from './fieldValues';

const SIGN_ANEW = '本页的确认和签名仅对当时的申请内容有效，请核对后重新完成';

/**
 * Remembers for which terms the signature and consents on each page were given, and which recordings were heard. A form
 * that was submitted is agreed to on all pages, a draft only up to the page on which it was left.
 */
export function createAgreements(saved: FormValues, { wasSubmitted = false } = {}) {
  const lastAgreed = Number(saved.currentPageNum) || (wasSubmitted ? Number.POSITIVE_INFINITY : 0);
  /** The form as it was when each page was last shown, by the page's number. */
  const agreedTo = new Map<number, FormValues>();
  /** The name of each recording that this form has shown, by field code. */
  const recordings = new Map<string, string | undefined>();

  /** Whether there is another recording than before; undefined when there was none in this form. */
  function isReplaced({ code, showType, allowableValueMap }: FormField): boolean | undefined {
    if (showType !== 'audio') return undefined;
    const wasThere = recordings.has(code);
    const former = recordings.get(code);
    const present = allowableValueMap?.fileName ?? former;
    recordings.set(code, present);
    return wasThere ? former !== undefined && former !== present : undefined;
  }

  /**
   * Call it whenever a page is shown. Returns what was given there for other terms than those now on the pages before,
   * and the message about it, if there is more than ticks, which the customer sees go. A recording that was heard in this
   * form stays heard until it is replaced. Nobody knows the names of those in `saved`, so they count like a signature.
   */
  return function outdatedOn(
    { record, number }: NumberedPage,
    { earlier, values }: { earlier: NumberedPage[]; values: FormValues },
  ) {
    const before = number <= lastAgreed ? saved : undefined;
    const agreed = agreedTo.get(number) ?? before;
    agreedTo.set(number, values);
    const terms = earlier.flatMap((page) => fieldsOf(page.record)).filter((field) => !provesIdentity(field));
    const areTermsOf = (form?: FormValues) =>
      terms.every((field) => form && isSameEntry(field, form[field.code], values[field.code]));
    // a recording that is new on the page can only have been heard before the form was opened
    const isValid = ({ showType }: FormField) =>
      showType === 'audio' ? before !== undefined && areTermsOf(before) : areTermsOf(agreed);
    const given = record.attributes?.filter(isGivenForTerms) ?? [];
    const outdated = given
      .filter((field) => isReplaced(field) ?? !isValid(field))
      .filter(({ code }) => !isEmpty(values[code]));
    const isSurprising = outdated.some(({ showType }) => showType === 'signature' || showType === 'audio');
    return { codes: outdated.map(({ code }) => code), messages: isSurprising ? [SIGN_ANEW] : [] };
  };
}
