import { type Adjustment, type ChartTab, isPeriodTab } from '@/config/charts';
import { getTradingMinutesCount } from '@/config/markets';
import type { ChartQuery } from '@/services/http/api/market';
import { chinaNow, fromChinaTime } from '@/utils/chinaTime';
import type { ChartInstrument } from './types';

const DAY_MS = 24 * 3600 * 1000;
/** The server may add bars before and after a session. */
const SPARE_MINUTES = 4;

/**
 * The bars that can be requested for a tab; 分时 and 五日 are built from the minute lines. `days` is the range of one page.
 */
const PAGES = {
  day: { interval: 'D', requestLimit: 320, days: 320 },
  week: { interval: 'W', requestLimit: 240, days: 240 * 7 },
  month: { interval: 'M', requestLimit: 480, days: 480 * 31 },
  quarter: { interval: 'Q', requestLimit: 200, days: 200 * 92 },
  year: { interval: 'Y', requestLimit: 50, days: 50 * 366 },
  '1min': { interval: '1', requestLimit: 480, days: 3 },
  '5min': { interval: '5', requestLimit: 320, days: 5 },
  '15min': { interval: '15', requestLimit: 320, days: 10 },
  '30min': { interval: '30', requestLimit: 320, days: 20 },
  '60min': { interval: '60', requestLimit: 320, days: 30 },
} as const;
export type PageTab = keyof typeof PAGES;
/** 1分 is built from the minute lines too: it requests bars only while these are missing. */
export type CandleTab = Exclude<PageTab, '1min'>;

export const hasOwnBars = (tab: ChartTab): tab is CandleTab => tab in PAGES && tab !== '1min';

const ADJUSTMENT_CODES = { normal: 0, qfq: 1, hfq: 2 } as const;
/** Minute candles end with live prices, which aren't adjusted, so they can't be mixed with back-adjusted ones. */
export const adjustmentOf = (tab: CandleTab, adjustment: Adjustment): Adjustment =>
  adjustment === 'hfq' && !isPeriodTab(tab) ? 'normal' : adjustment;

let count = 0;
/** An id that only labels the request. */
function sequenceId() {
  count += 1;
  return Math.max(1_000_000, (Date.now() % 10_000) * 10_000 + (count % 10_000));
}

/** The latest trading day up to now, minute by minute. */
export const lineQuery = ({ instrumentId, securityExchange }: ChartInstrument): ChartQuery => ({
  ...fiveDayQuery({ instrumentId, securityExchange }),
  interval: 'I1',
});

export const fiveDayQuery = ({
  instrumentId,
  securityExchange,
}: Pick<ChartInstrument, 'instrumentId' | 'securityExchange'>) => ({
  sequenceId: sequenceId(),
  symbols: instrumentId,
  requestLimit: getTradingMinutesCount(securityExchange) + SPARE_MINUTES,
});

/** A page of bars that ends before `endTime`, by default with the running bar. */
export function candleQuery(
  { instrumentId }: ChartInstrument,
  tab: PageTab,
  adjustment: Adjustment,
  endTime = isPeriodTab(tab) ? Date.now() : endOfMinutes(),
): ChartQuery {
  const { days, ...page } = PAGES[tab];
  return {
    ...page,
    sequenceId: sequenceId(),
    symbols: instrumentId,
    startTime: Math.min(endTime, Date.now()) - days * DAY_MS,
    endTime,
    adjustedInfo: ADJUSTMENT_CODES[adjustment],
  };
}

/**
 * The running minute's bar has the time of its end, which is in the future, so the range extends past the day's close.
 */
const endOfMinutes = () => Math.max(Date.now(), fromChinaTime({ date: chinaNow().date, time: '17:00:00' }));
