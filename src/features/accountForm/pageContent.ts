import { createStore } from 'zustand/vanilla';
import type { FormField, FormMessage, FormValues } from '@/services/http/api/applications';
import { changedEntries } from '@/utils/diff';
import { fieldsOf, initialValues, isSameAmount, type PageRecord, withOfferedTags } from './fieldValues';
import { signedTerms, termsOn, withValidSignature } from './signature';

/** The latest page from the server, shared by all pages of the form. The next page opens with it. */
export interface LatestRecord {
  get: () => PageRecord;
  set: (record: PageRecord) => void;
}

interface PageState {
  record: PageRecord;
  /** By field code. Widgets may also set codes that have no field on the page. */
  values: FormValues;
  /** The server's validation messages, by field code. */
  errors: Readonly<Record<string, string>>;
  /** The field to scroll to: the first one with an error, or a new one. A new object each time. */
  pointedAt?: { code: string };
  /** The number of pictures that are being processed. */
  picturesUnderWay: number;
}

interface PageContentOptions {
  record: PageRecord;
  /** From 1. */
  number: number;
  latest: LatestRecord;
  /** Shows messages that belong to no field on the page. */
  tell: (messages: FormMessage[]) => void;
}

export type PageContent = ReturnType<typeof createPageContent>;

/** The state of a page: its fields, values and validation messages. */
export function createPageContent({ record: firstRecord, number, latest, tell }: PageContentOptions) {
  const store = createStore<PageState>(() => ({
    record: firstRecord,
    values: initialValues(firstRecord),
    errors: {},
    picturesUnderWay: 0,
  }));
  const { getState: state, setState } = store;

  /** The number of changes so far. `changedAt` has the number of the latest change of each code. */
  let changes = 0;
  const changedAt = new Map<string, number>();

  const { terms = [] } = firstRecord;

  const fieldOf = (code: string) => state().record.attributes?.find((field) => field.code === code);

  /** The values of the whole form. A later page may have returned newer ones than this page's record has. */
  const wholeForm = (): FormValues => ({ ...state().record.data, ...latest.get().data, ...state().values });

  const isUnderField = (message: FormMessage) => fieldsOf(state().record).some(({ code }) => code === message.code);

  const showErrors = (messages: FormMessage[]) =>
    setState({ errors: Object.fromEntries(messages.filter(isError).map(({ code, message }) => [code, message])) });

  /** Keeps the customer on the page, with the entries. The response may still add fields. */
  function stay(answer: PageRecord, messages: FormMessage[]) {
    const { record, values } = state();
    if (answer.attributes && answer.nextPageName === record.nextPageName) {
      setState({ record: answer, values: withOfferedTags(answer, { ...initialValues(answer), ...values }) });
    }
    showErrors(messages);
    tell(messages.filter((message) => !isUnderField(message)));
  }

  /** Scrolls to the first error. Only after a step: during a recalculation the customer may be typing elsewhere. */
  function pointAtError() {
    const { record, errors } = state();
    const wrong = fieldsOf(record).find(({ code }) => errors[code]);
    if (wrong) setState({ pointedAt: { code: wrong.code } });
  }

  /** Clears what was signed or confirmed for other terms, with a message. `seen` is the form for which that was. */
  function withoutOutdated(page: PageRecord, pageTerms: FormField[], seen?: FormValues): PageRecord {
    const { page: valid, isSurprising } = withValidSignature(page, pageTerms, seen);
    if (isSurprising) tell([{ code: '', level: 'WARNING', message: SIGN_ANEW }]);
    return valid;
  }

  return {
    store,
    fieldOf,
    wholeForm,
    isUnderField,
    showErrors,
    pointAtError,
    stay,
    changes: () => changes,

    /** Shows under each field why the app can't send it. Returns whether there is any such field. */
    showObstacles(obstacleIn: (field: FormField) => string | undefined): boolean {
      const errors: Record<string, string> = {};
      for (const field of fieldsOf(state().record)) {
        const obstacle = obstacleIn(field);
        if (obstacle) errors[field.code] = obstacle;
      }
      if (Object.keys(errors).length === 0) return false;
      setState({ errors });
      pointAtError();
      return true;
    },

    write(written: FormValues) {
      changes += 1;
      for (const code of Object.keys(written)) changedAt.set(code, changes);
      const { values, errors } = state();
      setState({ values: { ...values, ...written }, errors: without(errors, (code) => Object.hasOwn(written, code)) });
    },

    /**
     * Applies the response to a change of `code`, requested after `askedAt` changes. Values that have changed since are
     * kept.
     */
    takeRecalculated(answer: PageRecord, { code, askedAt }: { code: string; askedAt: number }) {
      const errors = errorsIn(answer);
      // When the margin changes, the server sends new terms, and its errors are about the old ones.
      const hasNewMargin = !isSameAmount(answer.data?.marginAmount, wholeForm().marginAmount);
      if (errors.length > 0 && !hasNewMargin) return stay(answer, errors);

      const record = withoutOutdated(answer, terms, wholeForm());
      const { values } = state();
      const before = latest.get().data ?? {};
      const recalculated = changedEntries(before, record.data ?? {});
      const isRecalculated = (name: string) =>
        Object.hasOwn(recalculated, name) && !isSameAmount(before[name], recalculated[name]);
      const isOutdated = (name: string) => {
        const field = fieldOf(name);
        return field !== undefined && field.showType !== 'smsVerification' && (changedAt.get(name) ?? 0) <= askedAt;
      };
      setState({
        record,
        values: withOfferedTags(record, {
          ...initialValues(record),
          // changed during the request, or set by a widget without a field of its own
          ...without(values, isOutdated),
        }),
        errors: without(state().errors, (name) => name === code || isRecalculated(name)),
      });
      latest.set({ ...record, formerForms: latest.get().formerForms });
    },

    /** The next page, from the response to `sent`. */
    following(answer: PageRecord, sent: FormValues): PageRecord {
      const { record, values } = state();
      const { formerForms } = latest.get();
      const nextTerms = [...terms, ...termsOn(record)];
      // Keeps values that widgets have set without a field of their own: the response may omit them.
      const data = { ...values, ...answer.data, ...signedTerms(record, nextTerms, sent) };
      const next = withoutOutdated({ ...answer, data }, nextTerms, formerForms?.[number + 1]);
      return { ...next, terms: nextTerms, formerForms };
    },

    /** An earlier page, with what has to be known of this one when the customer returns to it. */
    preceding(page: PageRecord): PageRecord {
      return { ...page, formerForms: { ...latest.get().formerForms, [number]: wholeForm() } };
    },
  };
}

const SIGN_ANEW = '本页的确认和签名仅对当时的申请内容有效，请核对后重新完成';

export const isError = ({ level }: FormMessage) => level === 'ERROR';
export const errorsIn = ({ dynamicAttributes = [] }: PageRecord) => dynamicAttributes.filter(isError);

const without = <Value>(entries: Readonly<Record<string, Value>>, isLeftOut: (code: string) => boolean) =>
  Object.fromEntries(Object.entries(entries).filter(([code]) => !isLeftOut(code)));
