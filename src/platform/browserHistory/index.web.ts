import { pressBackKey } from '../backKey.web';
import type { AddWindow, MatchPageDepth } from './types';

/** After a back step a page may need a moment to close; it may also stay open and go back inside itself. */
const CLOSING_TIME_MS = 300;

let pagesBelow = 0;
let goBackOnePage = () => {};
/** The close functions of the open dialogs and sheets, newest last. */
let windows: (() => void)[] = [];
let entries: number = window.history.state?.entries ?? 0; // after a reload, the entries of the last run
let isStepping = false;

/**
 * Keeps one entry in the browser's history for each page below the present one and for each open dialog or sheet. So
 * the browser's back button goes back one step, and leaves the app only from the first page. The URL never changes,
 * since pages have none.
 */
export const matchPageDepth: MatchPageDepth = (pages, goBack) => {
  pagesBelow = pages;
  goBackOnePage = goBack;
  match();
};

export const addWindow: AddWindow = (close) => {
  const registration = () => close();
  windows.push(registration);
  queueMicrotask(match); // a dialog that replaces another one is registered by then
  return () => {
    windows = windows.filter((other) => other !== registration);
    queueMicrotask(match);
  };
};

function match() {
  if (isStepping) return; // `history.go` is asynchronous and ends with a popstate event
  const steps = pagesBelow + windows.length;
  for (; entries < steps; entries += 1) window.history.pushState({ entries: entries + 1 }, '');
  if (entries === steps) return;
  isStepping = true;
  window.history.go(steps - entries);
}

window.addEventListener('popstate', ({ state }) => {
  const before = entries;
  entries = state?.entries ?? 0;
  if (isStepping || entries > before) {
    isStepping = false;
    match();
    return;
  }
  const closeWindow = windows.at(-1);
  if (closeWindow) closeWindow();
  else if (!pressBackKey()) goBackOnePage();
  setTimeout(match, CLOSING_TIME_MS);
});

// Disables the browser's back gesture: horizontal swipes belong to tabs, tables and charts.
document.documentElement.style.overscrollBehaviorX = 'none';
