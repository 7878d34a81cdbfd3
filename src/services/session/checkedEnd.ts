import type { TokenInfo } from './types';

const SHORTEST_LIFE_MS = 60_000;

/**
 * Marks new tokens that already seem to expire: the phone's clock is ahead then. Without the mark every request would
 * refresh them, and the login would count as expired.
 */
export function checkedEnd<Tokens extends Partial<TokenInfo>>(
  tokens: Tokens,
  shortestLifeMs = SHORTEST_LIFE_MS,
): Tokens {
  const end = Number(tokens.expiredAt) * 1000;
  return { ...tokens, isEndUnknown: end > 0 && end - Date.now() < shortestLifeMs };
}
