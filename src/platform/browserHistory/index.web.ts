import { pressBackKey } from '../backKey.web';
import type { MatchPageDepth } from './types';

/** A page may take a moment to close, or stay and go back inside itself. */
const CLOSING_TIME_MS = 300;

let pagesBelow = 0;
let goBackOnePage = () => {};
let entries: number = window.history.state?.entries ?? 0; // those of the last run, after a reload
let isStepping = false;

/**
 * Keeps one entry of the browser's history for each page below the present one, so that the browser's back button
 * goes back one page and leaves the app only from the first. The address stays the same: pages have none of their own.
 */
export const matchPageDepth: MatchPageDepth = (pages, goBack) => {
  pagesBelow = pages;
  goBackOnePage = goBack;
  match();
};

function match() {
  if (isStepping) return; // the browser steps back later than it is asked to; its answer comes as an event
  for (; entries < pagesBelow; entries += 1) window.history.pushState({ entries: entries + 1 }, '');
  if (entries === pagesBelow) return;
  isStepping = true;
  window.history.go(pagesBelow - entries);
  entries = pagesBelow;
}

window.addEventListener('popstate', ({ state }) => {
  if (isStepping) {
    isStepping = false;
  } else {
    const wasBack = (state?.entries ?? 0) < entries;
    entries = state?.entries ?? 0;
    if (wasBack && !pressBackKey()) goBackOnePage();
  }
  setTimeout(match, CLOSING_TIME_MS);
});
