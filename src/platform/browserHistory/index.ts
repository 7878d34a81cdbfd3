import type { AddWindow, MatchPageDepth } from './types';

/** A phone has no history beside the pages themselves, and its windows receive the back key by themselves. */
export const matchPageDepth: MatchPageDepth = () => {};

export const addWindow: AddWindow = () => () => {};
