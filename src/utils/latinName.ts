import { withTimeout } from './withTimeout';

/** A browser may wait for the dictionary's script for ever. */
const DICTIONARY_MS = 10_000;

/**
 * A name as passports and banks write it: capitals, Chinese characters by their sound, nothing but letters and blanks.
 * Characters that stand together are one word, and the first ones are read as a surname: 曾 is ZENG there, not CENG. What
 * `foreignLetters` finds stays as it is. Rejects when the dictionary of Chinese names can't be loaded.
 */
export async function toLatinName(name: string): Promise<string> {
  const letters = plain(name).replace(/[^\p{L}\s]/gu, '');
  const latin = /[\u4E00-\u9FA5]/.test(letters) ? await spelled(letters) : letters;
  return latin.toUpperCase();
}

async function spelled(name: string): Promise<string> {
  // a whole dictionary, which few pages need
  const { pinyin } = await withTimeout(import('pinyin-pro'), DICTIONARY_MS, 'The dictionary of names is not loading');
  let isFirst = true;
  return name.replace(/[\u4E00-\u9FA5]+/g, (characters) => {
    const surname = isFirst ? 'head' : 'off';
    isFirst = false;
    return pinyin(characters, { toneType: 'none', surname }).replace(/\s/g, '').replace(/ü/g, 'yu');
  });
}

/** Letters that only the customer can write in Latin: rare characters, whose sound may be a guess, and other scripts. */
export const foreignLetters = (name: string): string => plain(name).replace(/[A-Za-z\u4E00-\u9FA5]|\P{L}/gu, '');

/** The validation message for a name with `foreignLetters`. */
export function foreignLettersMistake(name: string): string | undefined {
  const letters = foreignLetters(name);
  return letters ? `“${letters}”请用英文字母填写` : undefined;
}

/** Without accents, and without the full width that Chinese keyboards give to letters and blanks. */
const plain = (name: string) => name.normalize('NFKD');
