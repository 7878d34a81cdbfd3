import type { CalcForwardStep, FormMessage, FormValues } from '@/services/http/api/applications';
import type { ApiResult, CallOptions } from '@/services/http/types';
import { sessionNumber } from '@/services/session';
import { createDrafts, type SaveDraft } from './drafts';
import { createEntries, type Recalculation } from './entries';
import { type PageRecord, readFormPage } from './fieldValues';
import { createPageContent, errorsIn, isError, type LatestRecord } from './pageContent';
import type { PictureRequests } from './pictures';

/**
 * What has become of a form that was sent in: the server's objections, none for an accepted form. The other two have been
 * told to the customer.
 */
export type SaveOutcome = FormMessage[] | 'refused' | 'unknown';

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
  save: (values: FormValues, lastPage: PageRecord, options: CallOptions) => Promise<SaveOutcome>;
  saveDraft?: SaveDraft;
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

/** One page of a form that the server describes. The customer fills it in, and goes on, back, or sends the form in. */
export function createFormPage({ flow, latest, screen, record, number }: FormPageOptions) {
  /** The next customer on this phone must not finish what this one has begun. */
  const session = sessionNumber();
  let isClosed = false;

  async function ask(step: CalcForwardStep, signal?: AbortSignal): Promise<ApiResult<PageRecord>> {
    const result = await flow.step(step, { session, signal });
    return result.data ? { ...result, data: readFormPage(result.data) } : result;
  }

  const tell = (messages: FormMessage[]) => {
    if (messages.length > 0) screen.tell(textsOf(messages));
  };

  const content = createPageContent({ record: readFormPage(record), latest, tell });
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

  /** Resolves to whether the page can be sent. */
  async function finishEntries(): Promise<boolean> {
    drafts.hold();
    return (await settle()) && screen.isInFront();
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
      content.stay(data, data.dynamicAttributes ?? []);
      content.pointAtError();
    } else {
      content.showErrors([]);
      return data;
    }
    return undefined;
  }

  /** Asks the customer about the warnings of an answer, if there are any. */
  const confirmed = async ({ dynamicAttributes = [] }: PageRecord) =>
    dynamicAttributes.length === 0 || (await screen.confirm(textsOf(dynamicAttributes)));

  /** Resolves to the next page once the customer may go there. */
  async function next(): Promise<PageRecord | undefined> {
    let answer = (await finishEntries()) ? await check() : undefined;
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
  }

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
    const answer = (await finishEntries()) && (flow.checksLastPage ? await check() : {});
    const canGo = answer && (await confirmed(answer));
    if (canGo) await drafts.letRunningEnd();
    const isThere = !isClosed && screen.isInFront();
    if (!isThere) tellNotSent();
    isWaitingToGo = false;
    return Boolean(canGo) && isThere;
  }

  function showObjections(objections: FormMessage[]) {
    content.showErrors(objections);
    content.pointAtError();
    if (isClosed) screen.tellNotSent();
    else tell(objections.filter((message) => !isError(message) || !content.isUnderField(message)));
  }

  /** Resolves to whether the form has been accepted. */
  async function submit(): Promise<boolean> {
    if (!(await prepareToSubmit())) {
      if (!isClosed) drafts.saveRest();
      return false;
    }
    drafts.drop();
    const outcome = await flow.save(wholeForm(), state().record, { session });
    if (outcome === 'unknown' || session !== sessionNumber()) return false;
    const objections = outcome === 'refused' ? undefined : outcome;
    if (objections?.length === 0) return true;
    drafts.saveRest();
    if (objections) showObjections(objections);
    return false;
  }

  /** Asks for the page before this one. Resolves to undefined when there is none to be had. */
  async function previous(): Promise<PageRecord | undefined> {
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
  }

  return {
    store: content.store,
    ...entries,
    next,
    submit,
    previous,

    /** The customer goes back to the page below. What they have entered here is there again when they return. */
    keepForReturn: () => latest.set({ ...latest.get(), data: wholeForm() }),

    /** The page shows. Returns what ends everything that is under way on it. */
    open() {
      isClosed = false;
      drafts.saveArrival();
      return () => {
        isClosed = true;
        tellNotSent();
        stop();
        drafts.leave();
      };
    },
  };
}

const textsOf = (messages: FormMessage[]) => messages.map(({ message }) => message);
