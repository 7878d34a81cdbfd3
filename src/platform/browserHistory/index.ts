import type { AddWindow, MatchPageDepth } from './types';

/** Only browsers have such a history. On a phone, dialogs and sheets get the back key themselves. */
export const matchPageDepth: MatchPageDepth = () => {};

export const addWindow: AddWindow = () => () => {};
