/*
 * Makes a form part by fetching the file's address, which serves blob and data URLs alike.
 */
import type { formPart as phoneFormPart } from './localFile';

export type { LocalFile } from './localFile';

export const formPart: typeof phoneFormPart = async ({ uri, name, type }) => {
  const content = await (await fetch(uri)).blob();
  // The fetched content's type counts only when the picker gave none.
  return new File([content], name, { type: type ?? content.type });
};

export const removePickedFiles = (): void => {}; // a browser makes no copies
