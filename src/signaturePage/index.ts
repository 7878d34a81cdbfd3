/** Stands for the text of the page; scripts/framePages.js bundles it where it is read. */
declare const BUNDLED_SIGNATURE_PAGE: string;

/** The pad on which the customer signs, with its library. */
export const signaturePage = BUNDLED_SIGNATURE_PAGE;
