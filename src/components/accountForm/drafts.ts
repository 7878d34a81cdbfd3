import type { FormValues } from '@/services/http/api/applications';
import type { ApiResult } from '@/services/http/types';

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
  let arrival: ReturnType<typeof setTimeout> | undefined;
  let editing: ReturnType<typeof setTimeout> | undefined;
  let saved = { changes: -1, at: 0 };

  const cancel = () => {
    clearTimeout(arrival);
    clearTimeout(editing);
    editing = undefined;
  };

  /** A failure is left to the next draft. */
  function saveNow(lastCode?: string): Promise<unknown> {
    if (!save) return Promise.resolve();
    const snapshot = draft(lastCode);
    const changesThen = changes();
    underWay = underWay.then(async () => {
      const { success } = await save(snapshot);
      if (success) saved = { changes: changesThen, at: Date.now() };
    });
    return underWay;
  }

  function saveSoon(lastCode?: string) {
    clearTimeout(editing);
    if (!save) return;
    editing = setTimeout(() => {
      editing = undefined;
      void saveNow(lastCode);
    }, EDITING_PAUSE_MS);
  }

  return {
    cancel,
    saveArrival() {
      cancel();
      if (save) arrival = setTimeout(() => void saveNow(), ARRIVAL_MS);
    },
    saveSoon,
    /** Resolves once no draft is on its way. */
    settled: () => underWay,
    /** After a step that was not taken: it has put off the draft of the last changes. */
    saveRest() {
      if (saved.changes !== changes()) saveSoon();
    },
    /** The page goes. What was changed a moment ago would be missing when the customer resumes. */
    leave() {
      const isDue = editing !== undefined;
      cancel();
      if (isDue) void saveNow();
    },
    async saveBeforeLeaving() {
      await underWay;
      const isFresh = saved.changes === changes() && Date.now() - saved.at < FRESH_MS;
      if (!isFresh) await saveNow();
    },
  };
}
