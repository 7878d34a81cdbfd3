import { createStore } from 'zustand/vanilla';
import type { FormField, FormValues } from '@/services/http/api/applications';
import { sessionNumber } from '@/services/session';
import { changedEntries } from '@/utils/diff';
import { createDrafts } from './drafts';
import { withoutPassedAppointment, withReadAppointment } from './fields/appointmentSlots';
import {
  confirmationOf,
  entriesOf,
  fieldOf,
  fieldsOf,
  filterValues,
  isEmpty,
  isEntry,
  isOfDocument,
  isSameEntry,
  isVerification,
  type NumberedPage,
  type PageRecord,
  plainName,
  readFormPage,
} from './fieldValues';
import type { FormFlow } from './formFlow';
import { createRemovals } from './removals';
import { createAgreements } from './signature';

export interface FormStart {
  flow: FormFlow;
  /** The first page that is shown, with all values so far. */
  page: PageRecord;
  /** Its number, from 1. */
  number?: number;
  /** What the customer entered earlier, in a draft or a rejected application. */
  saved?: FormValues;
  /** Whether that was submitted, and not only saved as a draft. */
  wasSubmitted?: boolean;
}

export type Form = ReturnType<typeof createForm>;

/**
 * A form from its opening to its end. Its pages share the values, and what is known of each: whether the customer has
 * entered it, and whether they have seen what the app made of it.
 */
export function createForm({ flow, page, number: firstNumber = 1, saved: sentEarlier = {}, wasSubmitted }: FormStart) {
  const session = sessionNumber();
  const saved = withReadAppointment(sentEarlier);
  let present: NumberedPage = { record: readFormPage(page), number: firstNumber };
  const savedNo = filterValues(saved, (code) => saved[code] === false); // the server may leave out whatever is false
  const store = createStore<FormValues>(() => ({ ...savedNo, ...present.record.data }));
  const values = store.getState;

  /** Entries as the customer made or last saw them. If the present one differs, they have to check it. */
  const seen = filterValues(saved, (code) => !isEmpty(saved[code]));
  /** The codes of what the customer has entered since the form was opened. */
  const entered = new Set<string>();
  /** The codes of the fields on all pages that were shown. */
  const shown = new Set<string>();
  /** The codes of entries that the server has rewritten since the customer made them. */
  const rewritten = new Set<string>();
  /** The codes of what had a value before it became null. */
  const emptied = new Set<string>();
  /** Pictures and numbers of identity documents, by the kind of customer for whom they were entered. */
  const documents: Record<string, FormValues> = {};
  const outdatedOn = createAgreements(saved, { wasSubmitted });
  const removals = createRemovals();

  /** The pages before the present one. */
  let earlier: NumberedPage[] = [];

  /** Whether the customer has entered it, now or earlier. */
  const isTheirs = (code: string) => entered.has(code) || !isEmpty(saved[code]);
  /** Whether null means that a field was emptied, and not that nobody has filled it in. */
  const isEmptied = (field: FormField) =>
    entered.has(field.code) || (isEntry(field) && (isTheirs(field.code) || emptied.has(field.code)));

  function write(written: FormValues) {
    const changes = changedEntries(values(), written);
    for (const code of Object.keys(changes)) if (changes[code] === null && !isEmpty(values()[code])) emptied.add(code);
    if (Object.keys(changes).length > 0) store.setState(changes);
  }

  /** Writes what the customer enters, or sees change. */
  function enter(entry: FormValues) {
    const written = { ...documentsFor(entry.idCardType), ...entry };
    for (const code of Object.keys(written)) {
      entered.add(code);
      rewritten.delete(code);
      if (fieldsOf(present.record).some((field) => field.code === code)) removals.onEntry(code);
      else removals.keep(code);
    }
    Object.assign(seen, written);
    write(written);
  }

  /** Another kind of customer has other documents. Those of the former kind come back with it. */
  function documentsFor(kind: unknown): FormValues {
    const { idCardType: formerKind } = values();
    if (!kind || !formerKind || kind === formerKind) return {};
    const former = filterValues(values(), isOfDocument);
    documents[String(formerKind)] = former;
    return { ...withNull(Object.keys(former)), ...documents[String(kind)] };
  }

  /** Whether a field has another entry than in `before`. */
  const isChangedSince = (before: FormValues) => (field: FormField) =>
    isEntry(field) && !isSameEntry(field, before[field.code], values()[field.code]);

  /** Writes a change by the app. The box that confirms the whole page was ticked for the page as it was. */
  function change(written: FormValues, expected?: string) {
    const before = values();
    write(written);
    const confirmation = confirmationOf(present.record);
    const changed = fieldsOf(present.record).filter(isChangedSince(before));
    if (confirmation && changed.some(({ code }) => code !== expected)) enter({ [confirmation.code]: false });
  }

  /**
   * Leaves out what is newer than the response: what has changed since its request, which had the values `sent`. What the
   * customer can't change has its default in place of null.
   */
  function newsIn(answer: FormValues, sent: FormValues): FormValues {
    const fields = [...earlier, present].flatMap(({ record }) => record.attributes ?? []);
    const unfilled = fields.filter(
      (field) =>
        answer[field.code] === null && !isEmpty(field.defaultValue) && !isEntry(field) && !entered.has(field.code),
    );
    const news = { ...answer, ...entriesOf({ attributes: unfilled }, {}) };
    return filterValues(news, (code) => Object.is(values()[code], sent[code]));
  }

  /** Takes over what comes with another page, in response to the values `sent`. */
  function takeOver({ data = {} }: PageRecord, sent: FormValues) {
    // a signature is for what the customer has seen, so the response to it changes nothing of that
    const isSigned = present.record.attributes?.some(({ showType }) => showType === 'signature');
    const isFixed = (code: string) => isSigned && [...earlier, present].some(({ record }) => fieldOf(record, code));
    write(filterValues(newsIn(data, sent), (code) => !isFixed(code)));
  }

  /** Names the entries on these pages that have changed since `before` without the customer having seen it. */
  function unseenOn(pages: NumberedPage[], before: FormValues): string[] {
    const fields = pages.flatMap(({ record }) => fieldsOf(record)).filter(isChangedSince({ ...before, ...seen }));
    for (const { code } of fields) seen[code] = values()[code];
    const names = fields.map((field) => `“${plainName(field)}”`).join('、');
    return names ? [`${names}已自动更新，请返回核对`] : [];
  }

  /** Whether the customer may have chosen the appointment on an earlier page. Those before a resumed one are unknown. */
  function isPastAppointment(page: NumberedPage): boolean {
    const asksForIt = ({ record }: NumberedPage) =>
      record.attributes?.some(({ showType }) => showType === 'intradayTimePeriod') ?? false;
    return !asksForIt(page) && (earlier.some(asksForIt) || earlier.length < page.number - 1);
  }

  /** Makes a page the present one, and fits the values to it. Returns what the customer has to be told. */
  function show(page: NumberedPage): string[] {
    earlier = [...earlier, present].filter(({ number }) => number < page.number);
    present = page;
    for (const { code } of fieldsOf(page.record)) shown.add(code);
    const passed = withoutPassedAppointment(values());
    write({ ...entriesOf(page.record, values(), isEmptied), ...passed });
    // the server sends back the token of an earlier verification code, which doesn't prove the present user's identity
    const token = page.record.attributes?.find(isVerification)?.code;
    if (token) write({ [token]: entered.has(token) ? seen[token] : '' });
    const { codes, messages } = outdatedOn(page, { earlier, values: values() });
    enter(withNull(codes));
    if (Object.keys(passed).length === 0 || !isPastAppointment(page)) return messages;
    Object.assign(seen, passed);
    return [APPOINTMENT_PASSED, ...messages];
  }

  /** What there is to tell about the first page, until that is open. */
  const untold = show(present);

  return {
    flow,
    /** Part of every request, so that the client refuses to continue under the next customer's login. */
    session,
    drafts: createDrafts({
      save: flow.saveDraft,
      session,
      draft: (lastCode) => ({
        values: values(),
        pageName: present.record.nextPageName ?? '',
        pageNumber: present.number,
        lastCode,
      }),
    }),
    store,
    values,
    presentPage: () => present,
    onResponse: removals.onResponse,
    show: (page: NumberedPage) => [...untold.splice(0), ...show(page)],
    enter,
    isChangedSince,
    /** The values that the customer knows if they saw the page when the form was as in `before`. */
    knownSince: (before: FormValues): FormValues => ({ ...before, ...seen }),

    /** Call it when the customer has seen the present entry. */
    markSeen(code: string) {
      seen[code] = values()[code];
    },

    /**
     * Writes what the app has found out, such as the text on a picture. Where it replaces an entry, the customer has to
     * check it. On other pages it replaces nothing that they have entered, except about their documents.
     */
    replace(found: FormValues) {
      const isHere = (code: string) => fieldOf(present.record, code) !== undefined;
      const written = filterValues(found, (code) => isHere(code) || isOfDocument(code) || !isTheirs(code));
      for (const code of Object.keys(written)) {
        removals.keep(code);
        rewritten.delete(code);
        if (isEmpty(values()[code])) delete seen[code];
        else if (shown.has(code)) seen[code] ??= values()[code];
      }
      change(written);
    },

    /** Takes over the present page, recalculated for a change of the field `code` in the values `sent`. */
    recalculate(record: PageRecord, { code, sent }: { code: string; sent: FormValues }): string[] {
      const reset = removals.resetBy(record, { sent, page: present.record });
      change(newsIn({ ...reset, ...record.data }, sent), code);
      return [...show({ record, number: present.number }), ...unseenOn(earlier, sent)];
    },

    takeOver,

    /**
     * Takes over what comes with the next page. Returns the values that the customer knows: once they have confirmed what
     * the server has made of an entry, it may rewrite that again, or they could never go on.
     */
    takeOverNext({ data = {} }: PageRecord, sent: FormValues): FormValues {
      const pages = [...earlier, present].map(({ record }) => record);
      takeOver({ data: { ...removals.removedBy(data, { sent, pages }), ...data } }, sent);
      const changed = fieldsOf(present.record).filter(isChangedSince(sent));
      const isConfirmed = changed.every(({ code }) => rewritten.has(code));
      for (const { code } of changed) rewritten.add(code);
      return isConfirmed ? values() : sent;
    },

    /** Names what has changed since the values `sent` without the customer having seen it. */
    unseenSince: (sent: FormValues) => unseenOn([...earlier, present], sent),
  };
}

const APPOINTMENT_PASSED = '您预约的时间已过，请在预约页面重新选择';

/** Each page is a screen of its own, and finds the form here. */
let openedForm: Form | undefined;

/** Call it before the first page is rendered. */
export function openForm(start: FormStart): void {
  openedForm = createForm(start);
}

export function presentForm(): Form {
  if (!openedForm) throw new Error('No form is open');
  return openedForm;
}

const withNull = (codes: string[]): FormValues => Object.fromEntries(codes.map((code) => [code, null]));
