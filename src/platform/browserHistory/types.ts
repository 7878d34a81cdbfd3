import type { Remover } from '@/utils/types';

/**
 * Tells how many pages lie below the one on show, whenever that may have changed, and how to leave a page that has no
 * way back of its own.
 */
export type MatchPageDepth = (pagesBelow: number, goBack: () => void) => void;

/** Registers a dialog or sheet while it is open: the browser's back button then calls `close` and no page's handler. */
export type AddWindow = (close: () => void) => Remover;
