import type { LocalFile } from '@/platform/localFile';
import type { FormField, FormValues } from '@/services/http/api/applications';
import { foreignLettersMistake } from '@/utils/latinName';
import {
  fieldOf,
  isEmpty,
  isSameText,
  isServerCode,
  isTyped,
  isVerification,
  type PageRecord,
  tidied,
} from './fieldValues';
import type { Form } from './form';
import { createRecalculations } from './recalculations';
import { storedId } from './storedId';

interface EntriesOptions {
  /** The page as it is now. */
  page: () => PageRecord;
  recalculate: (code: string, signal: AbortSignal) => Promise<void>;
  /** Called when the processing of a picture begins (1) and ends (-1). */
  countPictures: (change: 1 | -1) => void;
  isClosed: () => boolean;
}

/** Handles the customer's entries on a page, and reports every change to the server. */
export function createEntries(form: Form, { page, recalculate, countPictures, isClosed }: EntriesOptions) {
  const { flow, session, values, enter, replace, drafts } = form;
  const recalculations = createRecalculations(recalculate);

  /** Uploads, conversions and lists, for which the next step has to wait. */
  const underWay = new Set<Promise<unknown>>();
  /** Typed texts that haven't been normalized since their last change. */
  const unfinished = new Set<string>();
  /** The latest picture by field and side; results for earlier ones are ignored. */
  const pictures = new Map<string, LocalFile>();
  /** Whether the options of a field have ever been loaded, for widgets that load them. */
  const hasOptions = new Map<string, boolean>();

  function waitFor(work: Promise<unknown>) {
    const settled = work.catch(() => {}).finally(() => underWay.delete(settled));
    underWay.add(settled);
  }

  /** Reports a change to the server: debounced or, for text fields, on blur. */
  function followUp(code: string) {
    const field = fieldOf(page(), code);
    if ((field && isVerification(field)) || !isServerCode(code)) return;
    if (field && isTyped(field)) unfinished.add(code);
    else if (field?.doGenerate) recalculations.soon(code);
    drafts.saveSoon(code);
  }

  /** `others` are further values that change with it, by their own codes. */
  function change(code: string, value: unknown, others: FormValues = {}) {
    enter({ ...others, [code]: value });
    followUp(code);
  }

  /** Normalizes a typed text. */
  async function finish(code: string) {
    unfinished.delete(code);
    const field = fieldOf(page(), code);
    if (!field) return;
    const typed = values()[code];
    try {
      const text = await tidied(field, typed);
      if (!isSameText(values()[code], typed)) return; // it was edited again
      if (!isSameText(text, typed)) enter({ [code]: text });
      if (field.doGenerate && !isClosed() && !isSameText(text, page().data?.[code])) recalculations.now(code);
    } catch {
      unfinished.add(code); // the dictionary of names couldn't be loaded
    }
  }

  /** Writes what is recognized on a picture, and the id of the stored one. */
  async function takePicture(code: string, picture: LocalFile, side?: 0 | 1) {
    const place = `${code} ${side}`;
    pictures.set(place, picture);
    const isOutdated = () => pictures.get(place) !== picture;
    const document = { code, showType: fieldOf(page(), code)?.showType ?? '', values: values() };
    const { [code]: known, ...read } = (await flow.readPicture?.(picture, document, { session })) ?? {};
    if (isOutdated()) return;
    replace(read);
    const id = storedId(known) ?? (await flow.storePicture(picture, { session }));
    if (id && !isOutdated()) change(code, side === undefined ? id : withSide(values()[code], side, id));
  }

  async function takeOptions(code: string, loading: Promise<string[] | undefined>) {
    const options = await loading;
    if (isClosed()) return;
    if (!options) return void hasOptions.set(code, hasOptions.get(code) ?? false);
    hasOptions.set(code, true);
    const value = values()[code];
    const [first] = options;
    // an empty list replaces nothing: when the next one has the chosen option again, another would stand in its place
    if (!first || isSameText(value, first) || options.includes(String(value))) return;
    if (isEmpty(value)) enter({ [code]: first });
    else replace({ [code]: first });
    followUp(code);
  }

  return {
    change,
    leaveField: (code: string) => waitFor(finish(code)),
    /** `side` is for a field that holds two pictures. */
    takePicture(code: string, picture: LocalFile, side?: 0 | 1) {
      countPictures(1);
      waitFor(takePicture(code, picture, side).finally(() => countPictures(-1)));
    },
    waitFor,
    takeOptions: (code: string, options: Promise<string[] | undefined>) => waitFor(takeOptions(code, options)),

    /** Resolves when everything that is under way has ended. */
    async settle() {
      waitFor(Promise.all(Array.from(unfinished, finish)));
      while (underWay.size > 0) await Promise.all(underWay);
      await recalculations.settle();
    },

    /** Why a field can't be sent yet. */
    mistakeIn({ code, showType, readonly }: FormField): string | undefined {
      if (hasOptions.get(code) === false) return '选项加载失败，请重试';
      if (showType !== 'englishInput' || readonly) return undefined;
      if (unfinished.has(code)) return '网络异常，未能转换为拼音，请重试';
      return foreignLettersMistake(String(values()[code] ?? ''));
    },

    /** When the page is closed: ignores all pending results. */
    stop() {
      pictures.clear();
      recalculations.stop();
    },
  };
}

function withSide(value: unknown, side: 0 | 1, id: string) {
  const [front = '', back = ''] = Array.isArray(value) ? value : [];
  return side === 0 ? [id, back] : [front, id];
}
