import { createStore } from 'zustand/vanilla';
import type { LocalFile } from '@/platform/localFile';
import type { CalcForwardStep, FormMessage, FormValues } from '@/services/http/api/applications';
import type { ApiResult, CallOptions } from '@/services/http/types';
import { sessionNumber } from '@/services/session';
import { changedEntries } from '@/utils/diff';
import { createDrafts, type SaveDraft } from './drafts';
import {
  fieldsOf,
  initialValues,
  isReady,
  isSameAmount,
  isSameText,
  isTyped,
  type PageRecord,
  readFormPage,
  withOfferedTags,
} from './fieldValues';
import { createPictures, type PictureRequests } from './pictures';
import { createRecalculations } from './recalculations';
import { createTypedTexts } from './typedTexts';

/**
 * A form whose pages the server describes: where its requests go, and what is particular about it. The options belong into
 * every request: they name the login under which the customer began.
 */
export interface FormFlow extends PictureRequests {
  step: (step: CalcForwardStep, options: CallOptions) => Promise<ApiResult<PageRecord>>;
  /** The request after a change of the field `code`. */
  recalculation: (change: Recalculation) => CalcForwardStep;
  /** Says no, after telling the user why, to values that need not be sent. */
  accepts?: (values: FormValues) => boolean;
  /** The last page is checked like any other before the form is sent in. */
  checksLastPage: boolean;
  /** Sends the form in. Resolves to the server's objections, and to undefined after telling the user of a failure. */
  save: (values: FormValues, lastPage: PageRecord, options: CallOptions) => Promise<FormMessage[] | undefined>;
  saveDraft?: SaveDraft;
}

export interface Recalculation {
  code: string;
  page: PageRecord;
  /** Of this page's fields. */
  pageValues: FormValues;
  /** Of the whole form. */
  values: FormValues;
}

/** The newest record that the server has sent, whichever page asked. The next page opens with it. */
export interface LatestRecord {
  get: () => PageRecord;
  set: (record: PageRecord) => void;
}

/** What shows the page to the customer. */
export interface FormScreen {
  isInFront: () => boolean;
  tell: (texts: string[]) => void;
  /** Resolves to whether the customer goes on in spite of the warnings. */
  confirm: (warnings: string[]) => Promise<boolean>;
  /** A step has brought no answer. */
  tellFailure: (result: ApiResult) => void;
  /** The customer has pressed the last button and left, and the form has not been accepted. */
  tellNotSent: () => void;
}

interface FormPageOptions {
  flow: FormFlow;
  latest: LatestRecord;
  screen: FormScreen;
  record: PageRecord;
  /** From 1. */
  number: number;
}

interface FormPageState {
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

export type FormPage = ReturnType<typeof createFormPage>;

/** One page of a form that the server describes, with all that goes on between the customer and the server. */
export function createFormPage({ flow, latest, screen, record, number }: FormPageOptions) {
  const firstRecord = readFormPage(record);
  const store = createStore<FormPageState>(() => ({
    record: firstRecord,
    values: initialValues(firstRecord),
    errors: {},
    picturesUnderWay: 0,
  }));
  const { getState: state, setState } = store;
  /** The next customer on this phone must not finish what this one has begun. */
  const session = sessionNumber();
  let isClosed = false;

  /** Counts the changes, and keeps for each code when it was changed last. */
  let changes = 0;
  const changedAt = new Map<string, number>();

  async function ask(step: CalcForwardStep, signal?: AbortSignal): Promise<ApiResult<PageRecord>> {
    const result = await flow.step(step, { session, signal });
    return result.data ? { ...result, data: readFormPage(result.data) } : result;
  }

  const fieldOf = (code: string) => state().record.attributes?.find((field) => field.code === code);

  /** The whole form. A later page may have come back with newer values than this one had. */
  const wholeForm = (): FormValues => ({ ...state().record.data, ...latest.get().data, ...state().values });

  function write(written: FormValues) {
    changes += 1;
    for (const code of Object.keys(written)) changedAt.set(code, changes);
    const { values, errors } = state();
    setState({ values: { ...values, ...written }, errors: without(errors, (code) => Object.hasOwn(written, code)) });
  }

  const drafts = createDrafts({
    save: flow.saveDraft,
    session,
    changes: () => changes,
    draft: (lastCode) => ({
      values: wholeForm(),
      pageName: state().record.nextPageName ?? '',
      pageNumber: number,
      lastCode,
    }),
  });

  /** The server has to hear of a change, at the latest when the customer goes on. */
  function followUp(code: string) {
    const field = fieldOf(code);
    if (field?.showType === 'smsVerification') return;
    if (field && isTyped(field)) typedTexts.typed(code);
    else if (field?.doGenerate) recalculations.soon(code);
    drafts.saveSoon(code);
  }

  // Recalculation

  const recalculations = createRecalculations(async (code, signal) => {
    const askedAt = changes;
    const { record: page, values: pageValues } = state();
    const step = flow.recalculation({ code, page, pageValues, values: wholeForm() });
    const { data } = await ask(step, signal);
    if (data && !signal.aborted && !isClosed) applyRecalculated(data, { code, askedAt });
  });

  function applyRecalculated(record: PageRecord, { code, askedAt }: { code: string; askedAt: number }) {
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
  }

  /** The customer stays on the page with what they have entered. It may have got further fields all the same. */
  function stay(answer: PageRecord, messages: FormMessage[]) {
    const { record, values } = state();
    if (answer.attributes && answer.nextPageName === record.nextPageName) {
      setState({ record: answer, values: withOfferedTags(answer, { ...initialValues(answer), ...values }) });
    }
    showErrors(messages);
    tell(messages.filter((message) => !isUnderField(message)));
  }

  /** Any other message has to be told by an alert. */
  const isUnderField = (message: FormMessage) => fieldsOf(state().record).some(({ code }) => code === message.code);

  const showErrors = (messages: FormMessage[]) =>
    setState({ errors: Object.fromEntries(messages.filter(isError).map(({ code, message }) => [code, message])) });

  /** Only after a step: a recalculation must not take the customer away from what they are entering. */
  function pointAtError() {
    const { record, errors } = state();
    const wrong = fieldsOf(record).find(({ code }) => errors[code]);
    if (wrong) setState({ pointedAt: { code: wrong.code } });
  }

  const tell = (messages: FormMessage[]) => {
    if (messages.length > 0) screen.tell(textsOf(messages));
  };

  // What the next step waits for

  const underWay = new Set<Promise<unknown>>();

  function waitFor(work: Promise<unknown>) {
    const settled = work.catch(() => {}).finally(() => underWay.delete(settled));
    underWay.add(settled);
  }

  const pictures = createPictures({
    requests: flow,
    options: { session },
    documentOf: (code) => ({ code, showType: fieldOf(code)?.showType ?? '', values: wholeForm() }),
    write,
    onUnderWay: (count) => setState({ picturesUnderWay: count }),
  });

  async function takePicture(...[code, picture, side]: Parameters<typeof pictures.take>) {
    await pictures.take(code, picture, side);
    if (!isClosed) followUp(code);
  }

  // The customer's steps

  const typedTexts = createTypedTexts({
    fieldOf,
    textOf: (code) => state().values[code],
    onFinished({ code, doGenerate }, text) {
      if (!isSameText(text, state().values[code])) write({ [code]: text });
      if (doGenerate && !isSameText(text, state().record.data?.[code])) recalculations.now(code);
    },
  });

  /**
   * Waits until all that the customer has done on the page has got through. Resolves to whether the page can be sent: not
   * when it has got another field meanwhile, which the customer has to see first.
   */
  async function settle(): Promise<boolean> {
    const codes = codesOf(state().record);
    drafts.hold();
    waitFor(typedTexts.finishAll());
    while (underWay.size > 0) await Promise.all(underWay);
    await recalculations.settle();
    if (showForeignNames()) return false;
    const { record, values } = state();
    const added = codesOf(record).find((code) => !codes.includes(code));
    if (added) setState({ pointedAt: { code: added } });
    return screen.isInFront() && !added && isReady(record, values);
  }

  /** Whether a name isn't in Latin letters yet. */
  function showForeignNames(): boolean {
    const mistakes = fieldsOf(state().record).flatMap((field) => {
      const mistake = typedTexts.mistakeIn(field);
      return mistake ? [[field.code, mistake]] : [];
    });
    if (mistakes.length === 0) return false;
    setState({ errors: { ...state().errors, ...Object.fromEntries(mistakes) } });
    pointAtError();
    return true;
  }

  /** Has the page checked. Resolves to the answer, and to undefined when the customer has to stay. */
  async function check(): Promise<PageRecord | undefined> {
    const values = wholeForm();
    if (flow.accepts && !flow.accepts(values)) return undefined;
    const { nextPageName: currentPageName = '', nextPageNum: currentPageNum } = state().record;
    const result = await ask({ data: values, currentPageName, currentPageNum, requiredValid: 'FORMAL' });
    if (!screen.isInFront()) return undefined;
    const { data } = result;
    if (!data) screen.tellFailure(result);
    else if (errorsIn(data).length > 0) {
      stay(data, data.dynamicAttributes ?? []);
      pointAtError();
    } else {
      showErrors([]);
      return data;
    }
    return undefined;
  }

  /** Asks the customer about the warnings of an answer, if there are any. */
  const confirmed = async ({ dynamicAttributes = [] }: PageRecord) =>
    dynamicAttributes.length === 0 || (await screen.confirm(textsOf(dynamicAttributes)));

  /** The customer has sent the form in, and it is still being checked. */
  let isWaitingToGo = false;

  /** Whoever leaves now would take the form for sent. */
  function tellNotSent() {
    if (isWaitingToGo) screen.tellNotSent();
    isWaitingToGo = false;
  }

  /** Resolves to whether the form can go out. */
  async function prepareToSubmit(): Promise<boolean> {
    isWaitingToGo = true;
    const answer = (await settle()) && (flow.checksLastPage ? await check() : {});
    const canGo = answer && (await confirmed(answer));
    if (canGo) await drafts.letRunningEnd();
    const isThere = !isClosed && screen.isInFront();
    if (!isThere) tellNotSent();
    isWaitingToGo = false;
    return Boolean(canGo) && isThere;
  }

  return {
    store,
    leaveField: (code: string) => waitFor(typedTexts.finish(code)),
    waitFor,
    /** `side` is for a field that holds two pictures. */
    takePicture: (code: string, picture: LocalFile, side?: 0 | 1) => waitFor(takePicture(code, picture, side)),

    /** For the customer's own changes. `others` are values that come with it under codes of their own. */
    change(code: string, value: unknown, others: FormValues = {}) {
      write({ ...others, [code]: value });
      followUp(code);
    },

    /** Resolves to the next page once the customer may go there. */
    async next(): Promise<PageRecord | undefined> {
      let answer = (await settle()) ? await check() : undefined;
      // The server lets nobody pass a warning unasked: it wants the page again.
      if (answer?.dynamicAttributes?.length) answer = (await confirmed(answer)) ? await check() : undefined;
      if (!answer) {
        if (!isClosed) drafts.saveRest();
        return undefined;
      }
      await drafts.saveBeforeLeaving();
      if (!screen.isInFront()) return undefined;
      // What widgets have reported under codes of their own must outlive an answer that doesn't repeat it.
      const page = { ...answer, data: { ...state().values, ...answer.data } };
      latest.set(page);
      return page;
    },

    /** Resolves to whether the form has been accepted. */
    async submit(): Promise<boolean> {
      if (!(await prepareToSubmit())) {
        if (!isClosed) drafts.saveRest();
        return false;
      }
      drafts.drop();
      const objections = await flow.save(wholeForm(), state().record, { session });
      if (!objections || session !== sessionNumber()) return false;
      showErrors(objections);
      if (objections.length === 0) return true;
      pointAtError();
      if (isClosed) screen.tellNotSent();
      else tell(objections.filter((message) => !isError(message) || !isUnderField(message)));
      drafts.saveRest();
      return false;
    },

    /** Asks for the page before this one. Resolves to undefined when there is none to be had. */
    async previous(): Promise<PageRecord | undefined> {
      drafts.hold();
      const result = await ask({
        data: wholeForm(),
        currentPageName: state().record.nextPageName ?? '',
        currentPageNum: number,
        requiredValid: 'NONE',
        direction: 'PREVIOUS',
      });
      if (!screen.isInFront()) return undefined;
      if (result.data) {
        drafts.drop();
        latest.set(result.data);
        return result.data;
      }
      screen.tellFailure(result);
      drafts.saveRest();
      return undefined;
    },

    /** The customer goes back to the page below. What they have entered here is there again when they return. */
    keepForReturn: () => latest.set({ ...latest.get(), data: wholeForm() }),

    /** The page shows. Returns what ends everything that is under way on it. */
    open() {
      isClosed = false;
      drafts.saveArrival();
      return () => {
        isClosed = true;
        tellNotSent();
        pictures.stop();
        drafts.leave();
        recalculations.stop();
      };
    },
  };
}

const isError = ({ level }: FormMessage) => level === 'ERROR';
const errorsIn = ({ dynamicAttributes = [] }: PageRecord) => dynamicAttributes.filter(isError);
const textsOf = (messages: FormMessage[]) => messages.map(({ message }) => message);

const codesOf = (record: PageRecord) => fieldsOf(record).map(({ code }) => code);

const without = <Value>(entries: Readonly<Record<string, Value>>, isLeftOut: (code: string) => boolean) =>
  Object.fromEntries(Object.entries(entries).filter(([code]) => !isLeftOut(code)));
