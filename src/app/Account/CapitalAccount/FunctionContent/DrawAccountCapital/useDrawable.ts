import { useAnswer } from '@/components/hooks/useAnswer';
import type { Currency } from '@/config/currencies';
import { calcMaxWithdrawBalanceApi } from '@/services/http/api/accounts';

/** What can be drawn in a currency at most, debts in the other currencies considered. Only the server knows. */
export function useDrawable(partyCode: string | undefined, currency: Currency) {
  const question = partyCode ? { partyCodes: [partyCode], maxWithdrawCurrency: currency } : undefined;
  const { latest, isLoading, reload } = useAnswer(calcMaxWithdrawBalanceApi, question);
  return { maximum: latest?.maxWithdrawEstimate, isRateMissing: latest?.missingFxRate === true, isLoading, reload };
}

export type Drawable = ReturnType<typeof useDrawable>;
