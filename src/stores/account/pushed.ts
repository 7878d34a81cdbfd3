import type { CapitalAccount, FundSummary } from '@/services/http/api/accounts';
import type { OmsOrder, OmsPosition } from '@/services/http/api/orders';
import type { AccountStatusUpdate } from '@/services/realtime/frames';

/**
 * Records that a live channel pushes while a list is being loaded are newer than the answer, which may have been made
 * before them: they have to be laid over it.
 */
export function createPushedRecords<Item>() {
  const waiting = new Set<Item[]>();
  return {
    add(records: readonly Item[]): void {
      for (const missed of waiting) missed.push(...records);
    },
    /** Waits for the answer to a request that has just been sent. With it comes what was pushed since, oldest first. */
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

/** What the fund channel pushes into the account store. */
export const pushed = {
  capitalAccounts: createPushedRecords<CapitalAccount>(),
  summaries: createPushedRecords<FundSummary>(),
  positions: createPushedRecords<OmsPosition>(),
  orders: createPushedRecords<OmsOrder>(),
  accountStatuses: createPushedRecords<AccountStatusUpdate>(),
};
