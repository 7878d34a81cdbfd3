import { useAnswer } from '@/components/hooks/useAnswer';
import type { Currency } from '@/config/currencies';
import { getSystemConfigExchangeRateApi } from '@/services/http/api/capital';
import type { ApiCall } from '@/services/http/types';
import { readDecimal } from '@/utils/number';

export const RATE_MISSING = '汇率获取失败，请联系客户经理';

type RateQuestion = Parameters<typeof getSystemConfigExchangeRateApi>[0];

interface Conversion extends Pick<RateQuestion, 'affectedModule'> {
  from?: Currency;
  to?: Currency;
}

/** Without a published rate the response is empty, which is no failure: the last rate doesn't count any more. */
const askRate: ApiCall<RateQuestion, number> = async (question, options) => {
  const result = await getSystemConfigExchangeRateApi(question, options);
  return result.isEmpty ? { ...result, data: 0 } : result;
};

/**
 * The exchange rate between two currencies; undefined until it is loaded. For the same currency it is 1, without a
 * request.
 */
export function useExchangeRate({ affectedModule, from, to }: Conversion) {
  const isSame = !!from && from === to;
  const isPair = !!from && !!to && !isSame;
  const { data, isLoading, freshness, reload } = useAnswer(
    askRate,
    isPair ? { affectedModule, baseCurrency: from, quoteCurrency: to } : undefined,
  );
  const rate = isSame ? 1 : readDecimal(data)?.toNumber() || undefined;
  /** The server has no rate, or the request failed. */
  const isMissing = isPair && !isLoading && !rate;
  return { rate, isMissing, isLoading, freshness, reload };
}
