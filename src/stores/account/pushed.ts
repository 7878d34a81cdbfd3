import type { CapitalAccount, FundSummary } from '@/services/http/api/accounts';
import type { OmsOrder, OmsPosition } from '@/services/http/api/orders';
import type { AccountStatusUpdate } from '@/services/realtime/frames';

/**
 * Collects what a live channel pushes while a list is being loaded. The response may be older than those records, so
 * they are merged into it.
 */
export function createPushedRecords<Item>() {
  const waiting = new Set<Item[]>();
  return {
    add(records: readonly Item[]): void {
      for (const missed of waiting) missed.push(...records);
    },
    /**
     * Awaits a request that has just been sent, and returns its response with the records pushed since, oldest first.
     */
    async during<Answer>(request: Promise<Answer>): Promise<[Answer, readonly Item[]]> {
      const missed: Item[] = [];
      waiting.add(missed);
      try {
        return [await request, missed];
      } finally {
        waiting.delete(missed);
      }
    },
  };
}

/** The records that the fund channel pushes into the account store. */
export const pushed = {
  capitalAccounts: createPushedRecords<CapitalAccount>(),
  summaries: createPushedRecords<FundSummary>(),
  positions: createPushedRecords<OmsPosition>(),
  orders: createPushedRecords<OmsOrder>(),
  accountStatuses: createPushedRecords<AccountStatusUpdate>(),
};
