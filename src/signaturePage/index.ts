/** Replaced by the text of the page when scripts/framePages.js bundles it. */
declare const BUNDLED_SIGNATURE_PAGE: string;

/** The pad on which the customer signs, with its library. */
export const signaturePage = BUNDLED_SIGNATURE_PAGE;
