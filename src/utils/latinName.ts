/**
 * A name as passports and banks write it: capitals, Chinese characters by their sound, nothing but letters and blanks.
 * Characters that stand together are one word, and the first ones are read as a surname: 曾 is ZENG there, not CENG.
 */
export async function toLatinName(name: string): Promise<string> {
  const { pinyin } = await import('pinyin-pro'); // a whole dictionary, which few pages need
  let isFirst = true;
  const latin = name.replace(/[\u4E00-\u9FA5]+/g, (characters) => {
    const surname = isFirst ? 'head' : 'off';
    isFirst = false;
    return pinyin(characters, { toneType: 'none', surname }).replace(/\s/g, '').replace(/ü/g, 'yu');
  });
  return latin.replace(/[^A-Za-z\s]/g, '').toUpperCase();
}
