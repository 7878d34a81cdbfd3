import type { FormField } from '@/services/http/api/applications';
import { foreignLettersMistake } from '@/utils/latinName';
import { isSameText, tidied } from './fieldValues';

interface TypedTextsOptions {
  fieldOf: (code: string) => FormField | undefined;
  textOf: (code: string) => unknown;
  /** Called with the normalized text of a field that was blurred. */
  onFinished: (field: FormField, text: unknown) => void;
}

/** Normalizes texts and reports them to the server when their field is blurred, not after every key. */
export function createTypedTexts({ fieldOf, textOf, onFinished }: TypedTextsOptions) {
  const unfinished = new Set<string>();

  async function finish(code: string) {
    unfinished.delete(code);
    const field = fieldOf(code);
    if (!field) return;
    const typed = textOf(code);
    try {
      const text = await tidied(field, typed);
      if (isSameText(textOf(code), typed)) onFinished(field, text); // else it was edited again
    } catch {
      unfinished.add(code); // the dictionary of names couldn't be loaded
    }
  }

  return {
    typed: (code: string) => void unfinished.add(code),
    finish,
    finishAll: () => Promise.all(Array.from(unfinished, finish)),
    /** The validation message for a name that must be in Latin letters; undefined when it is valid. */
    mistakeIn({ code, showType, readonly }: FormField): string | undefined {
      if (showType !== 'englishInput' || readonly) return undefined;
      if (unfinished.has(code)) return '网络异常，未能转换为拼音，请重试';
      return foreignLettersMistake(String(textOf(code) ?? ''));
    },
  };
}
