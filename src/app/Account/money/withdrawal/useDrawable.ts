import { useAnswer } from '@/components/hooks/useAnswer';
import type { Currency } from '@/config/currencies';
import { calcMaxWithdrawBalanceApi } from '@/services/http/api/accounts';
import type { Id } from '@/utils/id';
import { readDecimal, withoutSeparators } from '@/utils/number';

/** The maximum withdrawal in a currency. The server calculates it, since it depends on debts in other currencies. */
export function useDrawable(partyCode: Id | undefined, currency: Currency) {
  const question = partyCode ? { partyCodes: [partyCode], maxWithdrawCurrency: currency } : undefined;
  const { data, ...load } = useAnswer(calcMaxWithdrawBalanceApi, question, { topics: ['FUND_UPDATE'] });
  const maximum = readDecimal(withoutSeparators(data?.maxWithdrawEstimate)) ?? undefined;
  return { ...load, maximum, isRateMissing: data?.missingFxRate === true };
}

export type Drawable = ReturnType<typeof useDrawable>;
