import type { FormField, FormValues } from '@/services/http/api/applications';
import { fieldsOf, isEmpty, isGivenForTerms, isSameEntry, type NumberedPage, provesIdentity } from './fieldValues';

const SIGN_ANEW = '本页的确认和签名仅对当时的申请内容有效，请核对后重新完成';

/** Remembers for which terms the signature, consents and recordings on each page were given. */
export function createAgreements(saved: FormValues) {
  /** The form as it was then, by the page's number. Nobody knows it for pages after the one on which a draft was left. */
  const agreedTo = new Map<number, FormValues>();
  for (let number = 1; number <= Number(saved.currentPageNum); number += 1) agreedTo.set(number, saved);

  /**
   * Call it whenever a page is shown. Returns what was given there for other terms than those now on the pages before,
   * and the message about it, if there is more than ticks, which the customer sees go.
   */
  return function outdatedOn(
    { record, number }: NumberedPage,
    { earlier, values }: { earlier: NumberedPage[]; values: FormValues },
  ) {
    const agreed = agreedTo.get(number);
    agreedTo.set(number, values);
    const isSame = (field: FormField) => agreed && isSameEntry(field, agreed[field.code], values[field.code]);
    const terms = earlier.flatMap((page) => fieldsOf(page.record));
    const isValid = terms.every((field) => provesIdentity(field) || isSame(field));
    const given = record.attributes?.filter((field) => isGivenForTerms(field) && !isEmpty(values[field.code])) ?? [];
    const outdated = isValid ? [] : given;
    const isSurprising = outdated.some(({ showType }) => showType === 'signature' || showType === 'audio');
    return { codes: outdated.map(({ code }) => code), messages: isSurprising ? [SIGN_ANEW] : [] };
  };
}
