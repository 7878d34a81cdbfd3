import type { LocalFile } from '@/platform/localFile';
import type { FormField, FormValues } from '@/services/http/api/applications';
import { isEmpty, isSameText, isTyped, isVerification, type PageRecord } from './fieldValues';
import type { Form } from './form';
import { createPictures } from './pictures';
import { createRecalculations } from './recalculations';
import { createTypedTexts } from './typedTexts';

interface EntriesOptions {
  form: Form;
  /** The page as it is now. */
  page: () => PageRecord;
  recalculate: (code: string, signal: AbortSignal) => Promise<void>;
  onPictures: (countUnderWay: number) => void;
  isClosed: () => boolean;
}

/** Handles the customer's entries on a page, and reports every change to the server. */
export function createEntries({ form, page, recalculate, onPictures, isClosed }: EntriesOptions) {
  const { flow, session, values, enter, replace, drafts } = form;
  const fieldOf = (code: string) => page().attributes?.find((field) => field.code === code);

  const recalculations = createRecalculations(recalculate);

  const typedTexts = createTypedTexts({
    fieldOf,
    textOf: (code) => values()[code],
    onFinished({ code, doGenerate }, text) {
      if (!isSameText(text, values()[code])) enter({ [code]: text });
      if (doGenerate && !isClosed() && !isSameText(text, page().data?.[code])) recalculations.now(code);
    },
  });

  const pictures = createPictures({
    requests: flow,
    options: { session },
    documentOf: (code) => ({ code, showType: fieldOf(code)?.showType ?? '', values: values() }),
    onRead: replace,
    onStored: (code, id) => enter({ [code]: id }),
    onUnderWay: onPictures,
  });

  /** Reports a change to the server: debounced or, for text fields, on blur. */
  function followUp(code: string) {
    const field = fieldOf(code);
    if (field && isVerification(field)) return;
    if (field && isTyped(field)) typedTexts.typed(code);
    else if (field?.doGenerate) recalculations.soon(code);
    drafts.saveSoon(code);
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
    const value = values()[code];
    const [first = ''] = options;
    if (isSameText(value, first) || options.includes(String(value))) return;
    if (isEmpty(value)) enter({ [code]: first });
    else replace({ [code]: first });
    followUp(code);
  }

  return {
    /** `others` are further values that change with it, by their own codes. */
    change(code: string, value: unknown, others: FormValues = {}) {
      enter({ ...others, [code]: value });
      followUp(code);
    },
    leaveField: (code: string) => waitFor(typedTexts.finish(code)),
    /** `side` is for a field that holds two pictures. */
    takePicture: (code: string, picture: LocalFile, side?: 0 | 1) => waitFor(takePicture(code, picture, side)),
    waitFor,
    takeOptions: (code: string, options: Promise<string[] | undefined>) => waitFor(takeOptions(code, options)),

    /** Resolves when all uploads, options and recalculations have ended. */
    async settle() {
      waitFor(typedTexts.finishAll());
      while (underWay.size > 0) await Promise.all(underWay);
      await recalculations.settle();
    },
    /** Why a field can't be sent yet. */
    mistakeIn: (field: FormField): string | undefined =>
      hasOptions.get(field.code) === false ? '选项加载失败，请重试' : typedTexts.mistakeIn(field),
    /** When the page is closed. */
    stop() {
      pictures.stop();
      recalculations.stop();
    },
  };
}
