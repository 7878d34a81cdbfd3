/*
 * Asks the server for the financing once the typed amount has rested, and reports a failure to the
 * customer and the caller. Until the answer for the current amount is there, it counts as loading.
 */
import { useEffect, useEffectEvent } from 'react';
import { useAnswer } from '@/components/hooks/useAnswer';
import { useSettled } from '@/components/hooks/useSettled';
import { tellLoadFailure } from '@/components/requests/tellFailure';
import { getFinancingQuotaInfoApi } from '@/services/http/api/capital';
import type { Amount } from '@/services/http/api/records';
import { readDecimal, withoutSeparators } from '@/utils/number';
import type { TransferIn } from './transfer';

const TYPING_MS = 300;

interface QuotaQuestion extends Partial<Pick<TransferIn, 'currency' | 'account'>> {
  amount: Amount;
  isWanted: boolean;
  /** Called when the request fails. */
  onFailure: () => void;
}

/** The account's financing after a transfer, calculated by the server. */
export function useFinancingQuota({ account, currency, amount, isWanted, onFailure }: QuotaQuestion) {
  const settled = useSettled(amount, TYPING_MS);
  const partyId = account?.partyId;
  const { data, failure, ...answer } = useAnswer(
    getFinancingQuotaInfoApi,
    isWanted && partyId && currency
      ? { partyId, currency, amount: readDecimal(settled)?.toNumber() ?? null }
      : undefined,
  );
  // Covers the pause before the request. After 1000 becomes 2000, the settled amount is still 1000
  // for 300 ms; without this the old quota would pass as current.
  const isLoading = answer.isLoading || (isWanted && settled !== amount);
  // An effect event sees the latest onFailure without making it a dependency, so a new callback
  // doesn't repeat the alert.
  const giveUp = useEffectEvent((result: NonNullable<typeof failure>) => {
    tellLoadFailure(result, '融资额度测算失败，请稍后重试');
    onFailure();
  });
  useEffect(() => {
    if (failure) giveUp(failure);
  }, [failure]);
  return { ...answer, quota: withoutSeparators(data), isLoading, freshness: isLoading ? 'loading' : answer.freshness };
}
