/*
 * Serves price bars from the simulated market in two forms, one for a requested interval and range
 * and one split into days. Both derive the bars from the context's seed, the market state and the
 * listing that `symbols` names.
 */
import type { ChartQuery } from '@/services/http/api/market';
import { MANAGER_V1 } from '../paths';
import { type Area, post } from '../route';
import { chart, fiveDays } from '../simulation/charts';
import { listingOf } from '../simulation/instruments';
import { marketOf } from '../simulation/state';

const CHART = `${MANAGER_V1}/candlestickChart`;

export const charts: Area = {
  routes: [
    post<ChartQuery>('capital', `${CHART}/chart`, ({ context, body }) => {
      const { symbols, interval, requestLimit: limit, startTime, endTime, adjustedInfo: adjustment = 0 } = body;
      const request = { interval, limit, startTime, endTime, adjustment };
      return { lines: [{ bodies: chart(context.seed, marketOf(context), listingOf(symbols), request) }] };
    }),
    post<Pick<ChartQuery, 'symbols' | 'requestLimit'>>('capital', `${CHART}/ulist/get`, ({ context, body }) => {
      const days = fiveDays(context.seed, marketOf(context), listingOf(body.symbols));
      // Keys count from 1, not 0: the first set of bars is `i1`, the second `i2`.
      return Object.fromEntries(days.map((bars, index) => [`i${index + 1}`, bars]));
    }),
  ],
};
