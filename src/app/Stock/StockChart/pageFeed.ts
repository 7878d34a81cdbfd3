import type { ChartDataMessage, MessageToPage } from '@/chartPage/messages';
import type { ChartBar } from '@/config/charts';
import { isTimeLineHidden, shownHfqFactor } from '@/stores/chart';
import { unitOf } from '@/stores/chart/liveBars';
import type { ChartState } from '@/stores/chart/types';
import { quoteDecimals } from '@/utils/instrumentPrice';

/** Sends the changes of the chart store to the chart page. */
export class PageFeed {
  private sent: ChartDataMessage | undefined;
  private sentPrice: number | undefined;

  constructor(private readonly post: (message: MessageToPage) => void) {}

  /** Sends everything again, after the page was reloaded or has lost its state. */
  restart(state: ChartState) {
    this.sent = undefined;
    this.sentPrice = undefined;
    this.update(state);
  }

  update(state: ChartState) {
    const data = dataOf(state);
    if (!data) {
      if (this.sent) this.post({ type: 'resetChart' });
      this.sent = undefined;
      this.sentPrice = undefined;
      return;
    }
    const from = this.sent ? firstNewBar(this.sent, data) : 0;
    if (!this.sent || from < data.bars.length || data.yesterdayClosePrice !== this.sent.yesterdayClosePrice) {
      this.post({ ...data, from, bars: data.bars.slice(from) });
    }
    this.sent = data;
    const price = latestPriceOf(state);
    if (price && price !== this.sentPrice) this.post({ type: 'updateQuoteLatestPrice', latestPrice: price });
    this.sentPrice = price;
  }
}

/** The number of decimals for prices in chart and legend. */
export const shownDecimals = ({ instrument, quote }: ChartState) => quoteDecimals({ ...instrument, type: quote?.type });

/** Undefined when the tab has no bars to show. */
function dataOf(state: ChartState): ChartDataMessage | undefined {
  const { instrument, activeKey, items, quote, dayLines } = state;
  const { bars, version } = items[activeKey];
  const isHidden = activeKey === 'time' && isTimeLineHidden(state, Date.now());
  if (!instrument || bars.length === 0 || isHidden) return undefined;
  const { instrumentId, isIndex } = instrument;
  return {
    type: 'chartData',
    activeKey,
    instrumentId,
    isIndex,
    businessUnit: unitOf(instrument),
    priceDecimals: shownDecimals(state),
    yesterdayClosePrice: quote?.yesterdayClosePrice,
    bars,
    from: 0,
    version,
    dayLengths: activeKey === 'fiveDay' ? fiveDays(dayLines).map(({ length }) => length) : undefined,
  };
}

/** The days, oldest first. A recent listing has empty days at the start. */
export const fiveDays = (dayLines: ChartBar[][]): ChartBar[][] =>
  [4, 3, 2, 1, 0].map((daysAgo) => dayLines[daysAgo] ?? []);

/** Live prices replace the last bar or append others. The unchanged bars aren't sent again. */
function firstNewBar(sent: ChartDataMessage, data: ChartDataMessage): number {
  const isSameChart = (['activeKey', 'instrumentId', 'version', 'priceDecimals'] as const).every(
    (field) => sent[field] === data[field],
  );
  if (!isSameChart || sent.bars.length > data.bars.length) return 0;
  let from = sent.bars.length;
  while (from > 0 && sent.bars[from - 1] !== data.bars[from - 1]) from -= 1;
  return from;
}

/** Backward-adjusted (后复权) candles are higher than the present price, so it is adjusted as well. */
const latestPriceOf = (state: ChartState): number | undefined =>
  state.quote?.latestPrice && state.quote.latestPrice * (shownHfqFactor(state) ?? 1);
