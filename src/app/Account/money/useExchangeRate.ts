import { useAnswer } from '@/components/hooks/useAnswer';
import type { Currency } from '@/config/currencies';
import { getSystemConfigExchangeRateApi } from '@/services/http/api/capital';
import { readDecimal } from '@/utils/number';

export const RATE_MISSING = '汇率获取失败，请联系客户经理';

interface Conversion {
  affectedModule: 'CURRENCY_EXCHANGE' | 'FINANCING_QUOTA' | 'SINGLE_STOCK_QUOTA';
  from?: Currency;
  to?: Currency;
}

/**
 * The exchange rate between two currencies; undefined until it is loaded. For the same currency it is 1, without a
 * request.
 */
export function useExchangeRate({ affectedModule, from, to }: Conversion) {
  const isSame = from !== undefined && from === to;
  const isPair = from !== undefined && to !== undefined && !isSame;
  const { latest, isLoading, reload } = useAnswer(
    getSystemConfigExchangeRateApi,
    isPair ? { affectedModule, baseCurrency: from, quoteCurrency: to } : undefined,
  );
  const rate = isSame ? 1 : readDecimal(latest)?.toNumber() || undefined;
  /** The server has no rate, or the request failed. */
  const isMissing = isPair && !isLoading && !rate;
  return { rate, isMissing, isLoading, refresh: reload };
}
