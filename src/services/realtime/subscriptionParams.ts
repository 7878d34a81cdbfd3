/** Quotes take `instrumentIds`; fund events take `username`, `partyCode` and `orderAccounts`; notifications `username`. */
export interface SubscriptionParams {
  instrumentIds?: readonly string[];
  username?: string;
  partyCode?: string;
  /** The one trade account whose orders and positions are wanted. */
  orderAccounts?: readonly string[];
}

/** One frame for all subscribers of a channel: instruments are joined, everything else goes by the last who names it. */
export function mergeSubscriptionParams(subscribers: readonly SubscriptionParams[]): SubscriptionParams {
  const merged: SubscriptionParams = Object.assign({}, ...subscribers);
  const { orderAccounts } = merged;
  if (orderAccounts) merged.orderAccounts = orderAccounts.filter(Boolean).slice(-1);
  if (merged.instrumentIds)
    merged.instrumentIds = [...new Set(subscribers.flatMap((params) => params.instrumentIds ?? []))];
  return merged;
}
