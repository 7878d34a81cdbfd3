import type { FormField } from '@/services/http/api/applications';
import { foreignLetters } from '@/utils/latinName';
import { isSameText, tidied } from './fieldValues';

interface TypedTextsOptions {
  fieldOf: (code: string) => FormField | undefined;
  textOf: (code: string) => unknown;
  /** How a text counts that the customer has finished. */
  onFinished: (field: FormField, text: unknown) => void;
}

/** Texts change with every key, so they are tidied, and the server hears of them, when the customer has left the field. */
export function createTypedTexts({ fieldOf, textOf, onFinished }: TypedTextsOptions) {
  const unfinished = new Set<string>();

  async function finish(code: string) {
    unfinished.delete(code);
    const field = fieldOf(code);
    if (!field) return;
    const typed = textOf(code);
    try {
      const text = await tidied(field, typed);
      if (isSameText(textOf(code), typed)) onFinished(field, text); // else the customer is back in the field
    } catch {
      unfinished.add(code); // the dictionary of names didn't load
    }
  }

  return {
    typed: (code: string) => void unfinished.add(code),
    finish,
    finishAll: () => Promise.all(Array.from(unfinished, finish)),
    /** Why a name can't be sent that has to be in Latin letters; undefined when it can. */
    mistakeIn({ code, showType, readonly }: FormField): string | undefined {
      if (showType !== 'englishInput' || readonly) return undefined;
      if (unfinished.has(code)) return '网络异常，未能转换为拼音，请重试';
      const foreign = foreignLetters(String(textOf(code) ?? ''));
      return foreign ? `“${foreign}”请用英文字母填写` : undefined;
    },
  };
}
