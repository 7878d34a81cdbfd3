/*
 * Checks which messages `PageFeed` posts as the chart store changes. `state` builds a whole store
 * state around some bars, `note` logs the posted messages in short form, and `news` empties the
 * log, so that an expectation sees just what came since the previous one. The feed compares bars
 * by identity, so the reused objects of `DAYS` count as unchanged and a new `bar(...)` as changed.
 */
import type { MessageToPage } from '@/chartPage/messages';
import type { ChartBar, ChartItem, ChartTab } from '@/config/charts';
import { useChartStore } from '@/stores/chart';
import type { ChartState } from '@/stores/chart/types';
import { PageFeed } from './pageFeed';

const bar = (day: number, close: number): ChartBar => ({
  openTime: Date.UTC(2024, 0, day, 7),
  open: 10,
  high: 12,
  low: 9,
  close,
  volume: 100,
  value: 1000,
});
const DAYS = [bar(2, 10), bar(3, 10.5), bar(4, 11)];

const state = (
  bars: ChartBar[],
  { tab = 'day', price = 11, ...item }: { tab?: ChartTab; price?: number } & Partial<ChartItem> = {},
): ChartState => {
  const initial = useChartStore.getState();
  return {
    ...initial,
    instrument: { instrumentId: '609001.SH', securityExchange: 'SH', isIndex: false },
    quote: { latestPrice: price, yesterdayClosePrice: 5 },
    activeKey: tab,
    items: {
      ...initial.items,
      [tab]: { bars, version: 1, adjustment: 'normal', status: 'loaded', ...item } satisfies ChartItem,
    },
  };
};

/** A log of the messages to the page: "first new bar + number of bars", prices and resets. */
const told: (string | number)[] = [];
const note = (message: MessageToPage) => {
  if (message.type === 'chartData') told.push(`${message.from}+${message.bars.length}`);
  else told.push(message.type === 'updateQuoteLatestPrice' ? message.latestPrice : message.type);
};
const news = () => told.splice(0);

it('sends only the changes, and everything when another chart is shown', () => {
  const feed = new PageFeed(note);
  const first = state(DAYS);
  feed.restart(first);
  expect(news()).toEqual(['0+3', 11]);
  feed.update({ ...first, adjustmentLoading: true });
  expect(news()).toEqual([]);

  // The first two bars are the same objects and the third is new, so one bar is sent, from index
  // 2.
  const moved = [...DAYS.slice(0, 2), bar(4, 11.2)];
  feed.update(state(moved, { price: 11.2 }));
  expect(news()).toEqual(['2+1', 11.2]);
  // The search starts at the 3 bars sent before and goes back to 2, so the replaced bar and the
  // appended one are sent. The price is still 11.2 and isn't repeated.
  feed.update(state([...moved.slice(0, 2), bar(4, 11.3), bar(5, 11.4)], { price: 11.2 }));
  expect(news()).toEqual(['2+2']);

  feed.update(state(DAYS, { version: 2 }));
  expect(news()).toEqual(['0+3', 11]);
  // The second empty state finds nothing sent before it, so there is a single reset.
  feed.update(state([], { tab: 'week', status: 'loading' }));
  feed.update(state([], { tab: 'week', status: 'loading' }));
  expect(news()).toEqual(['resetChart']);
  feed.update(state(DAYS, { tab: 'week' }));
  expect(news()).toEqual(['0+3', 11]);
  feed.restart(state(DAYS, { tab: 'week' }));
  expect(news()).toEqual(['0+3', 11]);
});

it('sends the latest price with the adjustment of the candles', () => {
  const feed = new PageFeed(note);
  feed.restart(state(DAYS, { adjustment: 'hfq' })); // the adjusted close is 10.5, the real one 5
  // The factor is 10.5 / 5 = 2.1. On the 5min tab below, the price is sent without it.
  expect(news()).toEqual(['0+3', 11 * 2.1]);
  feed.update(state(DAYS, { adjustment: 'hfq', tab: '5min' }));
  expect(news()).toEqual(['0+3', 11]);
});
