import type { FormValues } from '@/services/http/api/applications';
import type { ApiResult, CallOptions } from '@/services/http/types';
import { sessionNumber } from '@/services/session';
import { sleepMs } from '@/utils/sleep';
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
  /** The number of changes so far. */
  changes: () => number;
  draft: (lastCode?: string) => Draft;
}

const ARRIVAL_MS = 800;
const EDITING_PAUSE_MS = 1200;
const FRESH_MS = 2000;
/** On a slow network a page waits no longer than this for the drafts of earlier ones. */
const LONGEST_WAIT_MS = 3000;

/**
 * One queue for the drafts of all pages: one request at a time, and only the newest waiting draft is sent, since each
 * contains the whole form.
 */
interface Queue {
  session: number;
  /** How often the form was opened. Pages from an earlier time save no more drafts. */
  opening: number;
  running?: Promise<void>;
  next?: () => Promise<void>;
  /** The newest draft, as long as the server may lack it. */
  unsaved?: Draft;
  /** The request that submits the form. */
  submission?: Promise<SaveOutcome>;
  /** The form is submitted, or may be: a draft that reaches the server now would turn the application into a draft. */
  isSubmitted?: boolean;
}
let newestQueue: Queue = { session: -1, opening: 0 };

function queueOf(session: number): Queue {
  if (newestQueue.session !== session) newestQueue = { session, opening: 0 };
  return newestQueue;
}

async function sendAll(queue: Queue) {
  while (queue.next) {
    const send = queue.next;
    queue.next = undefined;
    await send();
  }
  queue.running = undefined;
}

/**
 * Call it before you load the first page of a form. One that was just closed may still be on its way: waits for the
 * outcome of its submission, and a few seconds for its last draft. Resolves to that draft if the server may lack it.
 */
export async function settleEarlierForm(): Promise<Draft | undefined> {
  const queue = queueOf(sessionNumber());
  queue.opening += 1;
  await queue.submission;
  await Promise.race([queue.running, sleepMs(LONGEST_WAIT_MS)]);
  queue.isSubmitted = false;
  return queue.unsaved;
}

/** The latest draft of this page that was sent or is queued. */
interface Copy {
  /** The number of changes that it contains. */
  changes: number;
  storedAt?: number;
}
const NO_COPY: Copy = { changes: -1 };

/** Saves drafts on the server while the customer fills in a page, so that they can continue another day. */
export function createDrafts({ save, session, changes, draft }: DraftsOptions) {
  const queue = queueOf(session);
  const { opening } = queue;
  let timer: ReturnType<typeof setTimeout> | undefined;
  /** There are changes that no draft contains yet. */
  let isDue = false;
  let copy = NO_COPY;
  let latest: Draft | undefined;

  const isCopied = () => copy.changes === changes();

  /** A failure is retried only when the page is closed: before that, the next draft contains the same changes. */
  function saveNow(lastCode?: string) {
    clearTimeout(timer);
    isDue = false;
    if (!save || opening !== queue.opening) return;
    const snapshot = draft(lastCode);
    latest = snapshot;
    queue.unsaved = snapshot;
    if (queue.isSubmitted) return;
    const mine: Copy = { changes: changes() };
    copy = mine;
    queue.next = async () => {
      const { success } = await save(snapshot, { session });
      if (success && queue.unsaved === snapshot) queue.unsaved = undefined;
      if (success) mine.storedAt = Date.now();
      else if (copy === mine) copy = NO_COPY;
    };
    queue.running ??= sendAll(queue);
  }

  function saveIn(milliseconds: number, lastCode?: string) {
    clearTimeout(timer);
    if (save) timer = setTimeout(() => saveNow(lastCode), milliseconds);
  }

  function saveSoon(lastCode?: string) {
    isDue = true;
    saveIn(EDITING_PAUSE_MS, lastCode);
  }

  /** Removes the queued draft. One that was already sent can't be cancelled. */
  function dropWaiting() {
    clearTimeout(timer);
    if (!queue.next) return;
    queue.next = undefined;
    copy = NO_COPY;
    isDue = true;
  }

  return {
    saveArrival: () => saveIn(ARRIVAL_MS),
    saveSoon,
    /** Saves no drafts during a step to another page, until it turns out that the customer stays: a falsy result. */
    async pauseDuring<Result>(step: () => Promise<Result>): Promise<Result> {
      clearTimeout(timer);
      const result = await step();
      if (!result && !isCopied()) saveSoon();
      return result;
    },
    /**
     * When the page is closed: saves the latest changes at once, or they would be missing when the customer resumes.
     */
    leave() {
      clearTimeout(timer);
      const isUnsaved = latest !== undefined && latest === queue.unsaved;
      if ((isDue || isUnsaved) && !isCopied()) saveNow();
    },
    async saveBeforeLeaving() {
      const { storedAt = Date.now() } = copy;
      if (!isCopied() || Date.now() - storedAt >= FRESH_MS) saveNow();
      await Promise.race([queue.running, sleepMs(LONGEST_WAIT_MS)]);
    },
    /** Call it before submitting the form, so that no draft arrives later. */
    async letRunningEnd() {
      dropWaiting();
      await queue.running;
    },
    /** Submits the form. Unless it is refused, drafts are then only kept for the case that the form is reopened. */
    async submit(send: () => Promise<SaveOutcome>): Promise<SaveOutcome> {
      dropWaiting();
      queue.unsaved = undefined;
      isDue = false;
      queue.isSubmitted = true;
      queue.submission = send();
      const outcome = await queue.submission;
      queue.isSubmitted = outcome === 'accepted' || outcome === 'unknown';
      if (save && outcome !== 'accepted') queue.unsaved = draft();
      return outcome;
    },
  };
}
