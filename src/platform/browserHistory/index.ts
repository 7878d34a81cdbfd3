import type { MatchPageDepth } from './types';

/** A phone has no history beside the pages themselves. */
export const matchPageDepth: MatchPageDepth = () => {};
