import { createStore } from 'zustand/vanilla';
import type { CalcForwardStep, FormMessage, FormValues } from '@/services/http/api/applications';
import type { ApiResult } from '@/services/http/types';
import { sessionNumber } from '@/services/session';
import { createEntries } from './entries';
import {
  fieldsOf,
  isEmpty,
  isReady,
  isSameAmount,
  isTyped,
  type PageRecord,
  plainName,
  readFormPage,
  sendable,
} from './fieldValues';
import type { Form } from './form';

/** The dialogs, toasts and focus of the page. */
export interface FormScreen {
  isInFront: () => boolean;
  tell: (texts: string[]) => void;
  /** Resolves to whether the customer accepts the warnings. */
  confirm: (warnings: string[]) => Promise<boolean>;
  /** Called when a step has failed. */
  tellFailure: (result: ApiResult) => void;
  /** Called when the customer has left after pressing the submit button, but the form was not accepted. */
  tellNotSent: () => void;
  /** Called when the customer has left while a picture was being uploaded, which the form doesn't get. */
  tellPictureLost: () => void;
}

interface PageState {
  record: PageRecord;
  /** Validation messages by field code, each with the entry that it is about: it goes when that changes. */
  errors: Readonly<Record<string, FormMessage & { entry: unknown }>>;
  /** The field to scroll to: the first one with an error, or a new one. A new object each time. */
  pointedAt?: { code: string };
  /** The number of pictures that are being processed. */
  picturesUnderWay: number;
}

/**
 * The present page of a form: its messages, the customer's entries, and the steps to the next page, the previous page or
 * the submission.
 */
export function createFormPage(form: Form, screen: FormScreen) {
  const { flow, session, drafts, values } = form;
  const { record: firstRecord, number } = form.presentPage();
  const store = createStore<PageState>(() => ({ record: firstRecord, errors: {}, picturesUnderWay: 0 }));
  const { getState: state, setState } = store;
  let isClosed = false;

  /** A response without values changes none, except for those that the flow adds. */
  async function ask(step: CalcForwardStep, signal?: AbortSignal): Promise<ApiResult<PageRecord>> {
    const known = values();
    const result = await flow.step(step, { session, signal });
    if (!result.data) return result;
    const page = readFormPage(result.data);
    const hasValues = !result.isWithoutValues && Object.keys(page.data ?? {}).length > 0;
    if (hasValues) form.onResponse(page.data ?? {});
    return { ...result, data: hasValues ? page : { ...page, data: { ...known, ...page.data } } };
  }

  const tell = (texts: string[]) => {
    if (texts.length > 0) screen.tell(texts);
  };

  /**
   * Shows messages under their fields, and those without a field in a dialog. `isStep`: also scrolls to the first error,
   * and leaves out warnings, which the customer has to accept in a dialog. During a recalculation they may be typing
   * elsewhere.
   */
  function report(messages: FormMessage[], { isStep }: { isStep: boolean }) {
    const fields = fieldsOf(state().record);
    const errors = messages.filter(isError);
    const shown = isStep ? errors : [...messages, ...errors]; // an error counts more than a warning about the same field
    // the warnings shown so far are those of an earlier recalculation
    const former = isStep || errors.length > 0 ? [] : Object.values(state().errors).filter(isError);
    const added = shown.map((message) => ({ ...message, entry: values()[message.code] }));
    const wrong = fields.find(({ code }) => added.some((message) => message.code === code));
    setState({
      errors: Object.fromEntries([...former, ...added].map((message) => [message.code, message])),
      ...(wrong && isStep && { pointedAt: { code: wrong.code } }),
    });
    tell(textsOf(messages.filter(({ code }) => fields.every((field) => field.code !== code))));
  }

  /**
   * Makes this the form's present page, possibly in a newer version of the server's. Returns whether the customer was
   * told anything.
   */
  function show(record = state().record): boolean {
    const messages = form.show({ record, number });
    tell(messages);
    setState({ record });
    return messages.length > 0;
  }

  /** Keeps the customer on the page, with the entries. The response may still add fields. */
  function stay(answer: PageRecord, messages: FormMessage[], options: { isStep: boolean }) {
    if (answer.attributes && answer.nextPageName === state().record.nextPageName) show(answer);
    report(messages, options);
  }

  /** Whether a recalculation has changed what the customer doesn't see. */
  let hasNews = false;

  async function recalculate(code: string, signal: AbortSignal) {
    const sent = sendable(values());
    const { data } = await ask(flow.recalculation({ code, page: state().record, values: sent }), signal);
    if (!data || signal.aborted || isClosed) return;
    // When the margin changes, the server sends new terms, and its messages are about the old ones.
    const hasNewMargin = !isSameAmount(data.data?.marginAmount, values().marginAmount);
    const { dynamicAttributes: messages = [] } = hasNewMargin ? {} : data;
    if (messages.some(isError)) return stay(data, messages, { isStep: false });
    const news = form.recalculate(data, { code, sent });
    tell(news);
    hasNews ||= news.length > 0;
    setState({ record: data });
    report(messages, { isStep: false });
  }

  const { settle, mistakeIn, stop, ...entries } = createEntries(form, {
    page: () => state().record,
    recalculate,
    countPictures: (change) => setState({ picturesUnderWay: state().picturesUnderWay + change }),
    isClosed: () => isClosed,
  });

  /**
   * Shows under each field why it can't be sent: a mistake, or an entry that differs from those in `known`, which the
   * customer has confirmed. Returns whether there is any.
   */
  function showObstacles(known: FormValues): boolean {
    const isChanged = form.isChangedSince(known);
    const obstacles = fieldsOf(state().record).flatMap((field) => {
      const { code } = field;
      const change = isEmpty(values()[code]) && !isTyped(field) ? `请选择${plainName(field)}` : CHANGED_BY_APP;
      const message = mistakeIn(field) ?? (isChanged(field) && change);
      return message ? [{ code, message, level: 'ERROR' as const }] : [];
    });
    if (obstacles.length === 0) return false;
    for (const { code } of obstacles) form.markSeen(code);
    report(obstacles, { isStep: true });
    return true;
  }

  /** Resolves to the form that the customer has confirmed with the press, or to undefined if it can't be sent. */
  async function finishEntries(): Promise<FormValues | undefined> {
    if (show()) return undefined; // an appointment may have passed
    const { record } = state();
    const before = values();
    hasNews = false;
    await settle();
    if (!screen.isInFront() || showObstacles(form.knownSince(before)) || hasNews) return undefined;
    const added = fieldsOf(state().record).find(({ code }) => fieldsOf(record).every((field) => field.code !== code));
    if (added) setState({ pointedAt: { code: added.code } });
    return !added && isReady(state().record, values()) ? sendable(values()) : undefined;
  }

  /** Validates the page on the server. Resolves to undefined if the customer has to stay on it. */
  async function check(sent: FormValues, { isLast = false } = {}): Promise<PageRecord | undefined> {
    if (flow.accepts && !flow.accepts(sent)) return undefined;
    const { nextPageName: currentPageName = '', nextPageNum: currentPageNum } = state().record;
    const result = await ask({ data: sent, currentPageName, currentPageNum, requiredValid: 'FORMAL' });
    if (!screen.isInFront()) return undefined;
    const data = result.data ?? (isLast && result.isEmpty ? {} : null); // no page follows, and there are no objections
    if (!data) {
      screen.tellFailure(result);
      return undefined;
    }
    if (errorsIn(data).length > 0) {
      stay(data, data.dynamicAttributes ?? [], { isStep: true });
      return undefined;
    }
    setState({ errors: {} });
    return data;
  }

  /** Asks the customer to accept the warnings of a response, if there are any. */
  const acceptsWarnings = async ({ dynamicAttributes = [] }: PageRecord) =>
    dynamicAttributes.length === 0 || (await screen.confirm(textsOf(dynamicAttributes)));

  /** Like `check`. After warnings that the customer accepts, the server requires the same request again. */
  async function checkUntilConfirmed(sent: FormValues, accepted: string[] = []): Promise<PageRecord | undefined> {
    const answer = await check(sent);
    const warnings = answer?.dynamicAttributes ?? [];
    const subjects = warnings.map(subjectOf);
    if (subjects.every((subject) => accepted.includes(subject))) return answer;
    return (await screen.confirm(textsOf(warnings))) ? checkUntilConfirmed(sent, subjects) : undefined;
  }

  /** Resolves to the next page, or to undefined if this one stays. */
  async function next(): Promise<PageRecord | undefined> {
    const sent = await finishEntries();
    const answer = sent && (await checkUntilConfirmed(sent));
    if (!answer) return undefined;
    await drafts.saveBeforeLeaving();
    if (!screen.isInFront()) return undefined;
    const isStaying = showObstacles(form.takeOverNext(answer, sent));
    const unseen = form.unseenSince(sent);
    tell(isStaying ? unseen : [...unseen, ...form.show({ record: answer, number: number + 1 })]);
    return isStaying ? undefined : answer;
  }

  /** The submit button was pressed, but the form hasn't been sent yet. */
  let isWaitingToGo = false;

  /** Without this message, a customer who leaves now would think that the form was submitted. */
  function tellNotSent() {
    if (isWaitingToGo) screen.tellNotSent();
    isWaitingToGo = false;
  }

  /** Resolves to the form that can be submitted, if any. */
  async function prepareToSubmit(): Promise<FormValues | undefined> {
    isWaitingToGo = true;
    const sent = await finishEntries();
    const answer = sent && (flow.checksLastPage ? await check(sent, { isLast: true }) : {});
    const canGo = answer && (await acceptsWarnings(answer));
    if (canGo) await drafts.letRunningEnd();
    const isThere = !isClosed && screen.isInFront();
    if (!isThere) tellNotSent();
    isWaitingToGo = false;
    return canGo && isThere && !showObstacles(sent) ? sent : undefined;
  }

  /** Resolves to whether the form has been accepted. */
  async function submit(): Promise<boolean> {
    const sent = await prepareToSubmit();
    if (!sent) return false;
    const outcome = await drafts.submit(() => flow.save(sent, state().record, { session }));
    if (outcome === 'unknown' || outcome === 'refused' || session !== sessionNumber()) return false;
    if (outcome === 'accepted') return true;
    if (isClosed) screen.tellNotSent();
    // only errors are shown under their fields
    else
      report(
        outcome.map((message) => (isError(message) ? message : { ...message, code: '' })),
        { isStep: true },
      );
    return false;
  }

  /** Loads the previous page. Resolves to undefined after a failure. */
  async function previous(): Promise<PageRecord | undefined> {
    const sent = sendable(values());
    const result = await ask({
      data: sent,
      currentPageName: state().record.nextPageName ?? '',
      currentPageNum: number,
      requiredValid: 'NONE',
      direction: 'PREVIOUS',
    });
    if (!screen.isInFront()) return undefined;
    if (!result.data) {
      screen.tellFailure(result);
      return undefined;
    }
    form.takeOver(result.data, sent);
    tell(form.show({ record: result.data, number: number - 1 }));
    return result.data;
  }

  return {
    store,
    ...entries,
    next: () => drafts.pauseDuring(next),
    submit: () => drafts.pauseDuring(submit),
    previous: () => drafts.pauseDuring(previous),

    /** Call it when the customer comes back to the page. */
    comeBack: () => void show(),

    /** Call it on mount. Returns the cleanup for the unmount. */
    open() {
      isClosed = false;
      drafts.saveArrival();
      return () => {
        isClosed = true;
        if (state().picturesUnderWay > 0) screen.tellPictureLost();
        tellNotSent();
        stop();
        drafts.leave();
      };
    },
  };
}

const CHANGED_BY_APP = '此项已自动更新，请核对后再次点击下方按钮';

const isError = ({ level }: FormMessage) => level === 'ERROR';
const errorsIn = ({ dynamicAttributes = [] }: PageRecord) => dynamicAttributes.filter(isError);
/** The same for a warning that comes again with another figure, such as the latest exchange rate. */
const subjectOf = ({ code, message }: FormMessage) => `${code} ${String(message).replace(/\d[\d.,]*/g, '')}`;
const textsOf = (messages: FormMessage[]) => messages.map(({ message }) => message);
