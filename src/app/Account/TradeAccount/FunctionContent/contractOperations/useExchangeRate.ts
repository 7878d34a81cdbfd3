import { useEffect, useState } from 'react';
import type { Currency } from '@/config/currencies';
import { getSystemConfigExchangeRateApi } from '@/services/http/api/capital';

export const RATE_MISSING = '汇率获取失败，请联系客户经理';

interface Conversion {
  affectedModule: 'FINANCING_QUOTA' | 'SINGLE_STOCK_QUOTA';
  from?: Currency;
  to?: Currency;
}

/** What one unit of a currency is worth in another. A new pair begins without a rate. */
export function useExchangeRate({ affectedModule, from, to }: Conversion) {
  const [answer, setAnswer] = useState<{ pair: string; rate: number | null }>();
  const pair = `${from} ${to}`;
  useEffect(() => {
    if (!from || !to) return undefined;
    const request = new AbortController();
    const body = { affectedModule, baseCurrency: from, quoteCurrency: to };
    void getSystemConfigExchangeRateApi(body, { signal: request.signal }).then(({ data }) => {
      if (!request.signal.aborted) setAnswer({ pair: `${from} ${to}`, rate: data });
    });
    return () => request.abort();
  }, [affectedModule, from, to]);
  const isAnswered = answer?.pair === pair;
  const rate = (isAnswered && answer.rate) || undefined;
  /** The server has none, or the request failed. */
  const isMissing = isAnswered && !rate;
  return { rate, isMissing };
}
