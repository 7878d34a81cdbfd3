import { useEffect, useEffectEvent, useRef } from 'react';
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

/**
 * The account's financing after a transfer, calculated by the server. `whenCalculated` resolves once the calculation for
 * the latest amount has ended.
 */
export function useFinancingQuota({ account, currency, amount, isWanted, onFailure }: QuotaQuestion) {
  const settled = useSettled(amount, TYPING_MS);
  const partyId = account?.partyId;
  const answer = useAnswer(
    getFinancingQuotaInfoApi,
    isWanted && partyId && currency
      ? { partyId, currency, amount: readDecimal(settled)?.toNumber() ?? null }
      : undefined,
  );
  const { latest, failure } = answer;
  const isLoading = isWanted && (answer.isLoading || settled !== amount);
  const giveUp = useEffectEvent((result: NonNullable<typeof failure>) => {
    tellLoadFailure(result, '融资额度测算失败，请稍后重试');
    onFailure();
  });
  useEffect(() => {
    if (failure) giveUp(failure);
  }, [failure]);
  return { quota: withoutSeparators(latest) ?? undefined, isLoading, whenCalculated: useEndOf(isLoading) };
}

/** The returned function resolves as soon as `isLoading` is false, or when the page is closed. */
function useEndOf(isLoading: boolean): () => Promise<void> {
  const waiting = useRef<(() => void)[]>([]);
  useEffect(() => {
    if (!isLoading) return undefined;
    return () => {
      for (const resolve of waiting.current.splice(0)) resolve();
    };
  }, [isLoading]);
  return () =>
    new Promise((resolve) => {
      if (isLoading) waiting.current.push(resolve);
      else resolve();
    });
}
