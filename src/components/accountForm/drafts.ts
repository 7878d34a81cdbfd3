import type { FormValues } from '@/services/http/api/applications';
import type { ApiResult } from '@/services/http/types';
import { sessionNumber } from '@/services/session';

export interface Draft {
  values: FormValues;
  /** Where the customer is. */
  pageName: string;
  pageNumber: number;
  /** The field whose change led to the draft. */
  lastCode?: string;
}

export type SaveDraft = (draft: Draft) => Promise<ApiResult>;

interface DraftsOptions {
  /** Without it the form has no drafts. */
  save?: SaveDraft;
  /** How many changes there have been. */
  changes: () => number;
  draft: (lastCode?: string) => Draft;
}

const ARRIVAL_MS = 800;
const EDITING_PAUSE_MS = 1200;
const FRESH_MS = 2000;

/** The last draft on its way, of whichever page: a later one must not be overtaken by an earlier one. */
let underWay: Promise<unknown> = Promise.resolve();

/** Keeps the server's copy of a page up to date, so that the customer can go on another day. */
export function createDrafts({ save, changes, draft }: DraftsOptions) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  /** Something was changed of which no draft has been made. */
  let isDue = false;
  let saved = { changes: -1, at: 0 };

  /** A failure is left to the next draft. */
  function saveNow(lastCode?: string): Promise<unknown> {
    clearTimeout(timer);
    isDue = false;
    if (!save) return Promise.resolve();
    const snapshot = draft(lastCode);
    const changesThen = changes();
    const session = sessionNumber();
    underWay = underWay.then(async () => {
      if (session !== sessionNumber()) return; // the next customer's application is another one
      const { success } = await save(snapshot);
      if (success) saved = { changes: changesThen, at: Date.now() };
    });
    return underWay;
  }

  function saveIn(milliseconds: number, lastCode?: string) {
    clearTimeout(timer);
    if (save) timer = setTimeout(() => void saveNow(lastCode), milliseconds);
  }

  function saveSoon(lastCode?: string) {
    isDue = true;
    saveIn(EDITING_PAUSE_MS, lastCode);
  }

  return {
    saveArrival: () => saveIn(ARRIVAL_MS),
    saveSoon,
    /** While a step is under way. */
    hold: () => clearTimeout(timer),
    /** After a step that was not taken. */
    saveRest() {
      if (saved.changes !== changes()) saveSoon();
    },
    /** The page goes. What was changed a moment ago would be missing when the customer resumes. */
    leave() {
      clearTimeout(timer);
      if (isDue && saved.changes !== changes()) void saveNow();
    },
    async saveBeforeLeaving() {
      await underWay;
      const isFresh = saved.changes === changes() && Date.now() - saved.at < FRESH_MS;
      if (!isFresh) await saveNow();
    },
    /** The server gets these changes in another way. Resolves once no draft is on its way. */
    drop() {
      clearTimeout(timer);
      isDue = false;
      return underWay;
    },
  };
}
