import type { TokenInfo } from './types';

const SHORTEST_LIFE_MS = 60_000;

/**
 * Tokens that have just arrived, with a note when they seem to end at once: the phone's clock is ahead then. Without it
 * every request would renew them, and the login would be taken for a dead one.
 */
export function checkedEnd<Tokens extends Partial<TokenInfo>>(
  tokens: Tokens,
  shortestLifeMs = SHORTEST_LIFE_MS,
): Tokens {
  const end = Number(tokens.expiredAt) * 1000;
  return { ...tokens, isEndUnknown: end > 0 && end - Date.now() < shortestLifeMs };
}
