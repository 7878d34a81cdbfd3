import type { LocalFile } from '@/platform/localFile';
import type { FormField, FormValues } from '@/services/http/api/applications';
import { fieldsOf, isReady, isSameEntry, isSameText, isTyped, type PageRecord } from './fieldValues';
import type { PageContent } from './pageContent';
import { createPictures, type PictureRequests } from './pictures';
import { createRecalculations } from './recalculations';
import { createTypedTexts } from './typedTexts';

export interface Recalculation {
  code: string;
  page: PageRecord;
  /**
   * Of the whole form: the response replaces all of them, and the server may not know yet what was entered on a later
   * page, from which the customer has come back.
   */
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

  /** The fields whose entries the app itself has changed since the last press: the customer hasn't checked them. */
  const unchecked = new Set<string>();

  /** Makes a change that doesn't come from the customer. `isExpected` tells the fields in which they expect it. */
  function changeByApp(change: () => void, isExpected: (field: FormField) => boolean = () => false) {
    const before = state().values;
    change();
    const { record, values } = state();
    for (const field of fieldsOf(record)) {
      const { code } = field;
      const isSame = !Object.hasOwn(before, code) || isSameEntry(field, before[code], values[code]);
      if (!isSame && !isExpected(field)) unchecked.add(code);
    }
  }

  const recalculations = createRecalculations(async (code, signal) => {
    const askedAt = content.changes();
    const answer = await recalculate({ code, page: state().record, values: wholeForm() }, signal);
    if (!answer || signal.aborted || isClosed()) return;
    changeByApp(
      () => content.takeRecalculated(answer, { code, askedAt }),
      // the server may tidy the text that it was asked about, but another amount isn't what the customer entered
      (field) => field.readonly === true || (field.code === code && field.showType !== 'numberInputWithSuffix'),
    );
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
    write: (code, values) =>
      changeByApp(
        () => write(values),
        (field) => field.code === code,
      ),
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

  /** Whether the options of a field have ever been loaded, for widgets that load them. */
  const hasOptions = new Map<string, boolean>();

  async function takeOptions(code: string, loading: Promise<string[] | undefined>) {
    const options = await loading;
    if (isClosed()) return;
    if (!options) return void hasOptions.set(code, hasOptions.get(code) ?? false);
    hasOptions.set(code, true);
    const value = String(state().values[code] ?? '');
    const [first = ''] = options;
    const isOffered = value === first || options.includes(value);
    if (!isOffered) {
      changeByApp(
        () => write({ [code]: first }),
        () => !value,
      );
      followUp(code);
    }
    setState({ errors: { ...state().errors, [code]: isOffered || !value ? '' : CHANGED_BY_APP } });
  }

  /** Why a field can't be sent yet. */
  function obstacleIn(field: FormField): string | undefined {
    if (hasOptions.get(field.code) === false) return '选项加载失败，请重试';
    return typedTexts.mistakeIn(field) ?? (unchecked.has(field.code) ? CHANGED_BY_APP : undefined);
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
    takeOptions: (code: string, options: Promise<string[] | undefined>) => waitFor(takeOptions(code, options)),

    /**
     * Waits for pending uploads, options and recalculations. Resolves to whether the page can be sent: not if it has got
     * a new field or other entries meanwhile, which the customer has to see first.
     */
    async settle(): Promise<boolean> {
      const codes = codesOf(state().record);
      unchecked.clear();
      waitFor(typedTexts.finishAll());
      while (underWay.size > 0) await Promise.all(underWay);
      await recalculations.settle();
      if (content.showObstacles(obstacleIn)) return false;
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

export const CHANGED_BY_APP = '此项已自动更新，请核对后再次点击下方按钮';

const codesOf = (record: PageRecord) => fieldsOf(record).map(({ code }) => code);
