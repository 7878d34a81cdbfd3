import type { FormValues } from '@/services/http/api/applications';
import type { ApiResult, CallOptions } from '@/services/http/types';
import { sessionNumber } from '@/services/session';
import { sleepMs } from '@/utils/sleep';
import { sendable } from './fieldValues';
import type { SaveOutcome } from './saveOutcome';

export interface Draft {
  values: FormValues;
  /** The page on which the customer is. */
  pageName: string;
  pageNumber: number;
  /** The field whose change led to the draft. */
  lastCode?: string;
}

export type SaveDraft = (draft: Draft, options: CallOptions) => Promise<ApiResult>;

interface DraftsOptions {
  /** Without it the form has no drafts. */
  save?: SaveDraft;
  /** The `sessionNumber()` under which the customer fills in the form. */
  session: number;
  /** A draft of the form as it is now. Its values are another object after each change. */
  draft: (lastCode?: string) => Draft;
}

const ARRIVAL_MS = 800;
const EDITING_PAUSE_MS = 1200;
const FRESH_MS = 2000;
/** On a slow network a page waits no longer than this for earlier drafts. */
const LONGEST_WAIT_MS = 3000;

/** One request at a time, also when the form is closed and opened again: the newest draft has to arrive last. */
let requests = Promise.resolve();
let latestForm: { session: number; settle: () => Promise<Draft | undefined> } | undefined;

/**
 * Call it before you load the first page of a form. One that was just closed may still be on its way: waits for the
 * outcome of its submission, and a few seconds for its last draft. Resolves to that draft if the server may lack it.
 */
export const settleEarlierForm = async (): Promise<Draft | undefined> =>
  latestForm?.session === sessionNumber() ? latestForm.settle() : undefined;

/** Saves drafts on the server while the customer fills in a form, so that they can continue another day. */
export function createDrafts({ save, session, draft }: DraftsOptions) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  /** There are changes that no draft contains yet. */
  let isDue = false;
  /** The latest draft that is stored or on its way. */
  let copy: { draft: Draft; storedAt?: number } | undefined;
  /** The newest draft, as long as the server may lack it. */
  let unsaved: Draft | undefined;
  let submission: Promise<SaveOutcome> | undefined;
  /** The form is submitted, or may be: a draft that reaches the server now would turn the application into a draft. */
  let isSubmitted = false;
  /** The form was opened anew, and that one saves the drafts. */
  let isOver = false;

  function isCopied() {
    const { values, pageNumber } = draft();
    return copy?.draft.values === values && copy.draft.pageNumber === pageNumber;
  }

  /** A failure is retried only when the page is closed: before that, the next draft contains the same changes. */
  function saveNow(lastCode?: string) {
    clearTimeout(timer);
    isDue = false;
    if (!save || isOver) return;
    unsaved = draft(lastCode);
    if (isSubmitted) return;
    const mine: typeof copy = { draft: unsaved };
    copy = mine;
    requests = requests.then(async () => {
      if (copy !== mine) return; // a newer one follows, and contains the whole form too
      const { success } = await save({ ...mine.draft, values: sendable(mine.draft.values) }, { session });
      if (success && unsaved === mine.draft) unsaved = undefined;
      if (success) mine.storedAt = Date.now();
      else if (copy === mine) copy = undefined;
    });
  }

  function saveSoon(lastCode?: string, milliseconds = EDITING_PAUSE_MS) {
    isDue = true;
    clearTimeout(timer);
    timer = setTimeout(() => saveNow(lastCode), milliseconds);
  }

  if (latestForm?.session !== session) requests = Promise.resolve(); // those of another customer don't matter
  latestForm = {
    session,
    async settle() {
      isOver = true;
      await submission;
      await Promise.race([requests, sleepMs(LONGEST_WAIT_MS)]);
      return unsaved;
    },
  };

  return {
    saveArrival: () => saveSoon(undefined, ARRIVAL_MS),
    saveSoon,
    /** Saves no drafts during a step to another page, until it turns out that the customer stays: a falsy result. */
    async pauseDuring<Result>(step: () => Promise<Result>): Promise<Result> {
      clearTimeout(timer);
      const result = await step();
      if (!result && !isCopied()) saveSoon();
      return result;
    },
    /** When a page is closed: saves the latest changes at once, or they would be missing when the customer resumes. */
    leave() {
      clearTimeout(timer);
      if ((isDue || unsaved) && !isCopied()) saveNow();
    },
    async saveBeforeLeaving() {
      const { storedAt = Date.now() } = copy ?? {};
      if (!isCopied() || Date.now() - storedAt >= FRESH_MS) saveNow();
      await Promise.race([requests, sleepMs(LONGEST_WAIT_MS)]);
    },
    /** Call it before submitting the form, so that no draft arrives later. */
    async letRunningEnd() {
      clearTimeout(timer);
      isDue = true;
      copy = undefined;
      await requests;
    },
    /** Submits the form. Unless it is refused, drafts are then only kept for the case that the form is reopened. */
    async submit(send: () => Promise<SaveOutcome>): Promise<SaveOutcome> {
      clearTimeout(timer);
      isDue = false;
      unsaved = undefined;
      const mayBeAccepted = isSubmitted;
      isSubmitted = true;
      submission = send();
      const outcome = await submission;
      // a refusal may only say that an earlier submission, whose outcome is unknown, has been accepted
      isSubmitted = outcome === 'accepted' || outcome === 'unknown' || (outcome === 'refused' && mayBeAccepted);
      if (save && outcome !== 'accepted') unsaved = draft();
      return outcome;
    },
  };
}
