import type { Id } from '@/utils/id';
/** Quotes take `instrumentIds`; fund events take `username`, `partyCode` and `orderAccounts`; notifications `username`. */
export interface SubscriptionParams {
  instrumentIds?: readonly string[];
  username?: string;
  partyCode?: Id;
  /** The one trade account whose orders and positions are wanted. */
  orderAccounts?: readonly Id[];
}

/**
 * Merges the parameters of all subscribers into one frame: all instruments, and of everything else the latest value.
 */
export function mergeSubscriptionParams(subscribers: readonly SubscriptionParams[]): SubscriptionParams {
  const merged: SubscriptionParams = Object.assign({}, ...subscribers);
  const { orderAccounts } = merged;
  if (orderAccounts) merged.orderAccounts = orderAccounts.filter(Boolean).slice(-1);
  if (merged.instrumentIds)
    merged.instrumentIds = [...new Set(subscribers.flatMap((params) => params.instrumentIds ?? []))];
  return merged;
}
