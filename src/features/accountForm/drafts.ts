import type { FormValues } from '@/services/http/api/applications';
import type { ApiResult, CallOptions } from '@/services/http/types';
import { sleepMs } from '@/utils/sleep';

export interface Draft {
  values: FormValues;
  /** Where the customer is. */
  pageName: string;
  pageNumber: number;
  /** The field whose change led to the draft. */
  lastCode?: string;
}

export type SaveDraft = (draft: Draft, options: CallOptions) => Promise<ApiResult>;

interface DraftsOptions {
  /** Without it the form has no drafts. */
  save?: SaveDraft;
  /** The login under which the customer fills in the form. */
  session: number;
  /** How many changes there have been. */
  changes: () => number;
  draft: (lastCode?: string) => Draft;
}

const ARRIVAL_MS = 800;
const EDITING_PAUSE_MS = 1200;
const FRESH_MS = 2000;
/** On a slow network the next page opens before the draft of this one is stored. */
const LONGEST_WAIT_MS = 3000;

/** A draft holds the whole form, whichever page it is of: of those that wait, only the newest is worth sending. */
interface Queue {
  session: number;
  running?: Promise<void>;
  next?: () => Promise<void>;
}
let newestQueue: Queue = { session: -1 };

function queueOf(session: number): Queue {
  if (newestQueue.session !== session) newestQueue = { session };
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

/** What the server has of the page, or is about to get. */
interface Copy {
  /** How many changes it holds. */
  changes: number;
  storedAt?: number;
}
const NO_COPY: Copy = { changes: -1 };

/** Keeps the server's copy of a page up to date, so that the customer can go on another day. */
export function createDrafts({ save, session, changes, draft }: DraftsOptions) {
  const queue = queueOf(session);
  let timer: ReturnType<typeof setTimeout> | undefined;
  /** Something was changed of which no draft has been made. */
  let isDue = false;
  let copy = NO_COPY;

  const isCopied = () => copy.changes === changes();

  /** A failure is left to the next draft. */
  function saveNow(lastCode?: string) {
    clearTimeout(timer);
    isDue = false;
    if (!save) return;
    const snapshot = draft(lastCode);
    const mine: Copy = { changes: changes() };
    copy = mine;
    queue.next = async () => {
      const { success } = await save(snapshot, { session });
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

  /** The draft that is already on its way can't be called back. */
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
    /** While a step is under way. */
    hold: () => clearTimeout(timer),
    /** After a step that was not taken. */
    saveRest() {
      if (!isCopied()) saveSoon();
    },
    /** The page goes. What was changed a moment ago would be missing when the customer resumes. */
    leave() {
      clearTimeout(timer);
      if (isDue && !isCopied()) saveNow();
    },
    async saveBeforeLeaving() {
      const { storedAt = Date.now() } = copy;
      if (!isCopied() || Date.now() - storedAt >= FRESH_MS) saveNow();
      await Promise.race([queue.running, sleepMs(LONGEST_WAIT_MS)]);
    },
    /** Before the form goes out: a draft that arrives after it would make it one again. */
    async letRunningEnd() {
      dropWaiting();
      await queue.running;
    },
    /** The server gets these changes in another way. */
    drop() {
      dropWaiting();
      isDue = false;
    },
  };
}
