import { useAnswer } from '@/components/hooks/useAnswer';
import type { Currency } from '@/config/currencies';
import { calcMaxWithdrawBalanceApi } from '@/services/http/api/accounts';
import { readDecimal } from '@/utils/number';

/** What can be drawn in a currency at most, debts in the other currencies considered. Only the server knows. */
export function useDrawable(partyCode: string | undefined, currency: Currency) {
  const question = partyCode ? { partyCodes: [partyCode], maxWithdrawCurrency: currency } : undefined;
  const { latest, isLoading, reload } = useAnswer(calcMaxWithdrawBalanceApi, question);
  const maximum = readDecimal(latest?.maxWithdrawEstimate) ?? undefined;
  return { maximum, isRateMissing: latest?.missingFxRate === true, isLoading, reload };
}

export type Drawable = ReturnType<typeof useDrawable>;
