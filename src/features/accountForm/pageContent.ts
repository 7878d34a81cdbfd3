import { createStore } from 'zustand/vanilla';
import type { FormMessage, FormValues } from '@/services/http/api/applications';
import { changedEntries } from '@/utils/diff';
import { fieldsOf, initialValues, isSameAmount, type PageRecord, withOfferedTags } from './fieldValues';

/** The newest record that the server has sent, whichever page asked. The next page opens with it. */
export interface LatestRecord {
  get: () => PageRecord;
  set: (record: PageRecord) => void;
}

interface PageState {
  record: PageRecord;
  /** By field code; also what widgets have reported under codes that have no field on the page. */
  values: FormValues;
  /** What the server objects to, by field code. */
  errors: Readonly<Record<string, string>>;
  /** A field that the customer has to see next: the first wrong one, or a new one. Another object each time. */
  pointedAt?: { code: string };
  /** Pictures that are being read or stored. */
  picturesUnderWay: number;
}

interface PageContentOptions {
  record: PageRecord;
  latest: LatestRecord;
  /** For messages about no field of the page. */
  tell: (messages: FormMessage[]) => void;
}

export type PageContent = ReturnType<typeof createPageContent>;

/** What a page holds: its fields, their values, and what is wrong with them. */
export function createPageContent({ record: firstRecord, latest, tell }: PageContentOptions) {
  const store = createStore<PageState>(() => ({
    record: firstRecord,
    values: initialValues(firstRecord),
    errors: {},
    picturesUnderWay: 0,
  }));
  const { getState: state, setState } = store;

  /** Counts the changes, and keeps for each code when it was changed last. */
  let changes = 0;
  const changedAt = new Map<string, number>();

  const fieldOf = (code: string) => state().record.attributes?.find((field) => field.code === code);

  /** The whole form. A later page may have come back with newer values than this one had. */
  const wholeForm = (): FormValues => ({ ...state().record.data, ...latest.get().data, ...state().values });

  const isUnderField = (message: FormMessage) => fieldsOf(state().record).some(({ code }) => code === message.code);

  const showErrors = (messages: FormMessage[]) =>
    setState({ errors: Object.fromEntries(messages.filter(isError).map(({ code, message }) => [code, message])) });

  /** The customer stays on the page with what they have entered. It may have got further fields all the same. */
  function stay(answer: PageRecord, messages: FormMessage[]) {
    const { record, values } = state();
    if (answer.attributes && answer.nextPageName === record.nextPageName) {
      setState({ record: answer, values: withOfferedTags(answer, { ...initialValues(answer), ...values }) });
    }
    showErrors(messages);
    tell(messages.filter((message) => !isUnderField(message)));
  }

  return {
    store,
    fieldOf,
    wholeForm,
    isUnderField,
    showErrors,
    stay,
    changes: () => changes,

    write(written: FormValues) {
      changes += 1;
      for (const code of Object.keys(written)) changedAt.set(code, changes);
      const { values, errors } = state();
      setState({ values: { ...values, ...written }, errors: without(errors, (code) => Object.hasOwn(written, code)) });
    },

    /** The server's answer to a change of `code`, asked for after `askedAt` changes. What was changed since stays. */
    takeRecalculated(record: PageRecord, { code, askedAt }: { code: string; askedAt: number }) {
      const errors = errorsIn(record);
      // With another margin the server has worked out new terms, and its objections were about the old ones.
      const hasNewMargin = !isSameAmount(record.data?.marginAmount, wholeForm().marginAmount);
      if (errors.length > 0 && !hasNewMargin) return stay(record, errors);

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
          // changed meanwhile, or reported by a widget under a code of its own
          ...without(values, isOutdated),
        }),
        errors: without(state().errors, (name) => name === code || isRecalculated(name)),
      });
      latest.set(record);
    },

    /** Only after a step: a recalculation must not take the customer away from what they are entering. */
    pointAtError() {
      const { record, errors } = state();
      const wrong = fieldsOf(record).find(({ code }) => errors[code]);
      if (wrong) setState({ pointedAt: { code: wrong.code } });
    },
  };
}

export const isError = ({ level }: FormMessage) => level === 'ERROR';
export const errorsIn = ({ dynamicAttributes = [] }: PageRecord) => dynamicAttributes.filter(isError);

const without = <Value>(entries: Readonly<Record<string, Value>>, isLeftOut: (code: string) => boolean) =>
  Object.fromEntries(Object.entries(entries).filter(([code]) => !isLeftOut(code)));
