import type { LocalFile } from '@/platform/localFile';
import type { FormValues } from '@/services/http/api/applications';
import { fieldsOf, isReady, isSameText, isTyped, type PageRecord } from './fieldValues';
import type { PageContent } from './pageContent';
import { createPictures, type PictureRequests } from './pictures';
import { createRecalculations } from './recalculations';
import { createTypedTexts } from './typedTexts';

export interface Recalculation {
  code: string;
  page: PageRecord;
  /** Of this page's fields. */
  pageValues: FormValues;
  /** Of the whole form. */
  values: FormValues;
}

interface EntriesOptions {
  content: PageContent;
  /** Resolves to the recalculated page, or to null after a failure. */
  recalculate: (change: Recalculation, signal: AbortSignal) => Promise<PageRecord | null>;
  pictureRequests: PictureRequests;
  /** The `sessionNumber()` under which the customer fills in the form. */
  session: number;
  isClosed: () => boolean;
  saveDraftSoon: (lastCode: string) => void;
}

/** Handles the customer's entries on a page, and reports every change to the server. */
export function createEntries({
  content,
  recalculate,
  pictureRequests,
  session,
  isClosed,
  saveDraftSoon,
}: EntriesOptions) {
  const { fieldOf, wholeForm, write } = content;
  const { getState: state, setState } = content.store;

  const recalculations = createRecalculations(async (code, signal) => {
    const askedAt = content.changes();
    const { record: page, values: pageValues } = state();
    const answer = await recalculate({ code, page, pageValues, values: wholeForm() }, signal);
    if (answer && !signal.aborted && !isClosed()) content.takeRecalculated(answer, { code, askedAt });
  });

  const typedTexts = createTypedTexts({
    fieldOf,
    textOf: (code) => state().values[code],
    onFinished({ code, doGenerate }, text) {
      if (!isSameText(text, state().values[code])) write({ [code]: text });
      if (doGenerate && !isSameText(text, state().record.data?.[code])) recalculations.now(code);
    },
  });

  const pictures = createPictures({
    requests: pictureRequests,
    options: { session },
    documentOf: (code) => ({ code, showType: fieldOf(code)?.showType ?? '', values: wholeForm() }),
    write,
    onUnderWay: (count) => setState({ picturesUnderWay: count }),
  });

  /** Reports a change to the server: debounced or, for text fields, on blur. */
  function followUp(code: string) {
    const field = fieldOf(code);
    if (field?.showType === 'smsVerification') return;
    if (field && isTyped(field)) typedTexts.typed(code);
    else if (field?.doGenerate) recalculations.soon(code);
    saveDraftSoon(code);
  }

  async function takePicture(...[code, picture, side]: Parameters<typeof pictures.take>) {
    await pictures.take(code, picture, side);
    if (!isClosed()) followUp(code);
  }

  /** Pending uploads and conversions, which the next step has to wait for. */
  const underWay = new Set<Promise<unknown>>();

  function waitFor(work: Promise<unknown>) {
    const settled = work.catch(() => {}).finally(() => underWay.delete(settled));
    underWay.add(settled);
  }

  /** Shows a validation message for names that aren't in Latin letters. Returns whether there are any. */
  function showForeignNames(): boolean {
    const mistakes = fieldsOf(state().record).flatMap((field) => {
      const mistake = typedTexts.mistakeIn(field);
      return mistake ? [[field.code, mistake]] : [];
    });
    if (mistakes.length === 0) return false;
    setState({ errors: { ...state().errors, ...Object.fromEntries(mistakes) } });
    content.pointAtError();
    return true;
  }

  return {
    /** `others` are further values that change with it, by their own codes. */
    change(code: string, value: unknown, others: FormValues = {}) {
      write({ ...others, [code]: value });
      followUp(code);
    },
    leaveField: (code: string) => waitFor(typedTexts.finish(code)),
    /** `side` is for a field that holds two pictures. */
    takePicture: (code: string, picture: LocalFile, side?: 0 | 1) => waitFor(takePicture(code, picture, side)),
    waitFor,

    /**
     * Waits for pending uploads and recalculations. Resolves to whether the page can be sent: not if it has got a new
     * field meanwhile, which the customer has to see first.
     */
    async settle(): Promise<boolean> {
      const codes = codesOf(state().record);
      waitFor(typedTexts.finishAll());
      while (underWay.size > 0) await Promise.all(underWay);
      await recalculations.settle();
      if (showForeignNames()) return false;
      const { record, values } = state();
      const added = codesOf(record).find((code) => !codes.includes(code));
      if (added) setState({ pointedAt: { code: added } });
      return !added && isReady(record, values);
    },

    /** When the page is closed. */
    stop() {
      pictures.stop();
      recalculations.stop();
    },
  };
}

const codesOf = (record: PageRecord) => fieldsOf(record).map(({ code }) => code);
