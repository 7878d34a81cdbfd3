import { useEffect, useState } from 'react';
import { getOrderCalcApi, type OrderCalcBody, type OrderCalcResult } from '@/services/http/api/orders';
import { latestOnly } from '@/services/http/latestOnly';

/** What the account can buy or sell with the order form as it stands. Only the newest request's answer counts. */
export function useOrderCalc() {
  const [calculate] = useState(() => latestOnly(getOrderCalcApi));
  const [calcLoading, setCalcLoading] = useState(false);
  const [calcContent, setCalcContent] = useState<OrderCalcResult>({});
  const [currentCalcFetch, setCurrentCalcFetch] = useState<Promise<OrderCalcResult | null> | null>(null);

  useEffect(() => calculate.abort, [calculate]);

  const answerTo = async (body: OrderCalcBody) => {
    const start = performance.now();
    const result = await calculate(body);
    console.log(`[订单计算请求] 返回结果耗时: ${Math.round(performance.now() - start)}ms`);
    if (!result) return null; // the newer request has the loading flag now
    setCalcLoading(false);
    if (result.data && Object.keys(result.data).length > 0) setCalcContent(result.data);
    return result.data;
  };

  return {
    calcLoading,
    calcContent,
    /** The order flow waits for it before it checks quantities. */
    currentCalcFetch,
    fetchOrderCalcHandle: (body: OrderCalcBody) => {
      const answer = answerTo(body);
      setCalcLoading(true);
      setCurrentCalcFetch(answer);
      return answer;
    },
  };
}
