/**
 * Tells how many pages lie below the one on show, whenever that may have changed, and how to leave a page that has no
 * way back of its own.
 */
export type MatchPageDepth = (pagesBelow: number, goBack: () => void) => void;
