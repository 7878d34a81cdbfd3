import { pressBackKey } from '../backKey.web';
import type { AddWindow, MatchPageDepth } from './types';

/** A page may take a moment to close, or stay and go back inside itself. */
const CLOSING_TIME_MS = 300;

let pagesBelow = 0;
let goBackOnePage = () => {};
/** What closes each open window, newest last. */
let windows: (() => void)[] = [];
let entries: number = window.history.state?.entries ?? 0; // those of the last run, after a reload
let isStepping = false;

/**
 * Keeps one entry of the browser's history for each page below the present one and for each open window, so that the
 * browser's back button goes back one step and leaves the app only from the first page. The address stays the same:
 * pages have none of their own.
 */
export const matchPageDepth: MatchPageDepth = (pages, goBack) => {
  pagesBelow = pages;
  goBackOnePage = goBack;
  match();
};

export const addWindow: AddWindow = (close) => {
  const registration = () => close();
  windows.push(registration);
  queueMicrotask(match); // by then a window that takes the place of another is there, too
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

// Sideways swipes belong to tabs, tables and charts. Some browsers take them for their back button.
document.documentElement.style.overscrollBehaviorX = 'none';
