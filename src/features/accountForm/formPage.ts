import type { CalcForwardStep, FormMessage, FormValues } from '@/services/http/api/applications';
import type { ApiResult, CallOptions } from '@/services/http/types';
import { sessionNumber } from '@/services/session';
import { createDrafts, type SaveDraft } from './drafts';
import { CHANGED_BY_APP, createEntries, type Recalculation } from './entries';
import { isSameEntry, type PageRecord, readFormPage } from './fieldValues';
import { createPageContent, errorsIn, isError, type LatestRecord } from './pageContent';
import type { PictureRequests } from './pictures';
import type { SaveOutcome } from './saveOutcome';

/**
 * The endpoints and rules of one kind of form. Pass the options on to every request: they name the session in which the
 * customer began.
 */
export interface FormFlow extends PictureRequests {
  step: (step: CalcForwardStep, options: CallOptions) => Promise<ApiResult<PageRecord>>;
  /** The request after a change of the field `code`. */
  recalculation: (change: Recalculation) => CalcForwardStep;
  /** Rejects values that don't need to be sent, after a message to the user. */
  accepts?: (values: FormValues) => boolean;
  /** Whether the last page is validated before the form is submitted. */
  checksLastPage: boolean;
  save: (values: FormValues, lastPage: PageRecord, options: CallOptions) => Promise<SaveOutcome>;
  saveDraft?: SaveDraft;
}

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

interface FormPageOptions {
  flow: FormFlow;
  latest: LatestRecord;
  screen: FormScreen;
  record: PageRecord;
  /** From 1. */
  number: number;
}

/**
 * One page of a form that the server describes: its entries, its drafts, and the steps to the next page, the previous
 * page or the submission.
 */
export function createFormPage({ flow, latest, screen, record, number }: FormPageOptions) {
  /** Part of every request, so that the client refuses to continue under the next customer's login. */
  const session = sessionNumber();
  let isClosed = false;

  async function ask(step: CalcForwardStep, signal?: AbortSignal): Promise<ApiResult<PageRecord>> {
    const result = await flow.step(step, { session, signal });
    return result.data ? { ...result, data: readFormPage(result.data) } : result;
  }

  const tell = (messages: FormMessage[]) => {
    if (messages.length > 0) screen.tell(textsOf(messages));
  };

  const content = createPageContent({ record: readFormPage(record), number, latest, tell });
  const { wholeForm } = content;
  const { getState: state } = content.store;

  const drafts = createDrafts({
    save: flow.saveDraft,
    session,
    changes: content.changes,
    draft: (lastCode) => ({
      values: wholeForm(),
      pageName: state().record.nextPageName ?? '',
      pageNumber: number,
      lastCode,
    }),
  });

  const { settle, stop, ...entries } = createEntries({
    content,
    recalculate: async (change, signal) => (await ask(flow.recalculation(change), signal)).data,
    pictureRequests: flow,
    session,
    isClosed: () => isClosed,
    saveDraftSoon: drafts.saveSoon,
  });

  /** Resolves to the form that the customer has confirmed with the press, or to undefined if it can't be sent. */
  const finishEntries = async (): Promise<FormValues | undefined> =>
    (await settle()) && screen.isInFront() ? wholeForm() : undefined;

  /** Whether the page still shows what the customer has confirmed. If not, marks what the app has changed. */
  function isUnchanged(confirmed: FormValues): boolean {
    const present = wholeForm();
    return !content.showObstacles((field) =>
      isSameEntry(field, confirmed[field.code], present[field.code]) ? undefined : CHANGED_BY_APP,
    );
  }

  /** Validates the page on the server. Resolves to undefined if the customer has to stay on it. */
  async function check(values: FormValues): Promise<PageRecord | undefined> {
    if (flow.accepts && !flow.accepts(values)) return undefined;
    const { nextPageName: currentPageName = '', nextPageNum: currentPageNum } = state().record;
    const result = await ask({ data: values, currentPageName, currentPageNum, requiredValid: 'FORMAL' });
    if (!screen.isInFront()) return undefined;
    const { data } = result;
    if (!data) {
      screen.tellFailure(result);
      return undefined;
    }
    if (errorsIn(data).length > 0) {
      content.stay(data, data.dynamicAttributes ?? []);
      content.pointAtError();
      return undefined;
    }
    content.showErrors([]);
    return data;
  }

  /** Asks the customer to accept the warnings of a response, if there are any. */
  const acceptsWarnings = async ({ dynamicAttributes = [] }: PageRecord) =>
    dynamicAttributes.length === 0 || (await screen.confirm(textsOf(dynamicAttributes)));

  /** Like `check`. After warnings that the customer accepts, the server requires the same request again. */
  async function checkUntilConfirmed(values: FormValues, accepted: string[] = []): Promise<PageRecord | undefined> {
    const answer = await check(values);
    const warnings = textsOf(answer?.dynamicAttributes ?? []);
    if (warnings.every((warning) => accepted.includes(warning))) return answer;
    return (await screen.confirm(warnings)) ? checkUntilConfirmed(values, warnings) : undefined;
  }

  /** Resolves to the next page, or to undefined if this one stays. */
  async function next(): Promise<PageRecord | undefined> {
    const values = await finishEntries();
    const answer = values && (await checkUntilConfirmed(values));
    if (!answer) return undefined;
    await drafts.saveBeforeLeaving();
    if (!screen.isInFront() || !isUnchanged(values)) return undefined;
    const page = content.following(answer, values);
    latest.set(page);
    return page;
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
    const values = await finishEntries();
    const answer = values && (flow.checksLastPage ? await check(values) : {});
    const canGo = answer && (await acceptsWarnings(answer));
    if (canGo) await drafts.letRunningEnd();
    const isThere = !isClosed && screen.isInFront();
    if (!isThere) tellNotSent();
    isWaitingToGo = false;
    return canGo && isThere && isUnchanged(values) ? values : undefined;
  }

  function showObjections(objections: FormMessage[]) {
    content.showErrors(objections);
    content.pointAtError();
    if (isClosed) screen.tellNotSent();
    else tell(objections.filter((message) => !isError(message) || !content.isUnderField(message)));
  }

  /** Resolves to whether the form has been accepted. */
  async function submit(): Promise<boolean> {
    const values = await prepareToSubmit();
    if (!values) return false;
    const outcome = await drafts.submit(() => flow.save(values, state().record, { session }));
    if (outcome === 'unknown' || session !== sessionNumber()) return false;
    if (outcome === 'accepted') return true;
    if (outcome !== 'refused') showObjections(outcome);
    return false;
  }

  /** Loads the previous page. Resolves to undefined after a failure. */
  async function previous(): Promise<PageRecord | undefined> {
    const result = await ask({
      data: wholeForm(),
      currentPageName: state().record.nextPageName ?? '',
      currentPageNum: number,
      requiredValid: 'NONE',
      direction: 'PREVIOUS',
    });
    if (!screen.isInFront()) return undefined;
    if (result.data) {
      // with a picture that was stored during the request
      latest.set(content.preceding({ ...result.data, data: { ...result.data.data, ...state().values } }));
      return result.data;
    }
    screen.tellFailure(result);
    return undefined;
  }

  return {
    store: content.store,
    ...entries,
    next: () => drafts.pauseDuring(next),
    submit: () => drafts.pauseDuring(submit),
    previous: () => drafts.pauseDuring(previous),

    /** Call it before going back to the page below. The entries are restored when the customer returns. */
    keepForReturn: () => latest.set(content.preceding({ ...latest.get(), data: wholeForm() })),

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

const textsOf = (messages: FormMessage[]) => messages.map(({ message }) => message);
