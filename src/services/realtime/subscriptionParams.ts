/** Quotes take `instrumentIds`; fund events take `username`, `partyCode` and `orderAccounts`. */
export interface SubscriptionParams {
  instrumentIds?: string[];
  subscribeDOM?: boolean;
  username?: string;
  partyCode?: string;
  /** The one trade account whose orders and positions are wanted. */
  orderAccounts?: string[];
  [key: string]: unknown;
}

/** One frame for all subscribers of a channel: lists are joined, other values and the order account go by the last. */
export function mergeSubscriptionParams(
  type: 'quotes' | 'fund',
  entries: readonly { params: SubscriptionParams }[],
): SubscriptionParams {
  const merged: SubscriptionParams = {};
  for (const { params } of entries) {
    for (const [key, value] of Object.entries(params)) {
      if (type === 'fund' && key === 'orderAccounts') merged[key] = lastAccount(value);
      else if (Array.isArray(value)) merged[key] = union(merged[key], value);
      else merged[key] = value;
    }
  }
  return merged;
}

function lastAccount(value: unknown): string[] {
  const named = [value].flat().filter((account): account is string => typeof account === 'string' && account !== '');
  return named.slice(-1);
}

const union = (held: unknown, added: unknown[]) => [...new Set([...(Array.isArray(held) ? held : []), ...added])];
