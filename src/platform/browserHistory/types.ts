import type { Remover } from '@/utils/types';

/**
 * Call it when the number of pages below the present one may have changed. `goBack` leaves a page that doesn't handle
 * the back key itself.
 */
export type MatchPageDepth = (pagesBelow: number, goBack: () => void) => void;

/** Registers a dialog or sheet while it is open: the browser's back button then calls `close` and no page's handler. */
export type AddWindow = (close: () => void) => Remover;
