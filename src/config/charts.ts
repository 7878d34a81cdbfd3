import { table } from './table';

/**
 * The tabs of the stock chart. Line tabs draw the price minute by minute; period and minute tabs draw candles, and a
 * candle of a period tab stands for whole trading days.
 */
export const LINE_TABS = ['time', 'fiveDay'] as const;
export const PERIOD_TABS = ['day', 'week', 'month', 'quarter', 'year'] as const;
export const MINUTE_TABS = ['1min', '5min', '15min', '30min', '60min'] as const;
export const CHART_TABS = [...LINE_TABS, ...PERIOD_TABS, ...MINUTE_TABS] as const;

export type LineTab = (typeof LINE_TABS)[number];
export type PeriodTab = (typeof PERIOD_TABS)[number];
export type MinuteTab = (typeof MINUTE_TABS)[number];
export type ChartTab = (typeof CHART_TABS)[number];

const isOneOf =
  <Tab extends ChartTab>(tabs: readonly Tab[]) =>
  (tab: ChartTab): tab is Tab =>
    (tabs as readonly ChartTab[]).includes(tab);
export const isLineTab = isOneOf(LINE_TABS);
export const isPeriodTab = isOneOf(PERIOD_TABS);
export const isMinuteTab = isOneOf(MINUTE_TABS);

/** The row of buttons. Quarters have none. */
export const BASE_TAB_OPTIONS: { label: string; value: ChartTab }[] = [
  { label: '分时', value: 'time' },
  { label: '五日', value: 'fiveDay' },
  { label: '日K', value: 'day' },
  { label: '周K', value: 'week' },
  { label: '月K', value: 'month' },
  { label: '年K', value: 'year' },
];

/** The choices behind 更多. */
export const MINUTE_TAB_OPTIONS: { label: string; value: MinuteTab }[] = [
  { label: '1分', value: '1min' },
  { label: '5分', value: '5min' },
  { label: '15分', value: '15min' },
  { label: '30分', value: '30min' },
  { label: '60分', value: '60min' },
];

/**
 * Prices as they were paid, or made comparable across dividends and splits: forward (today's price is the real one) or
 * back (the oldest is). Back adjustment can't be chosen, but a stored choice of it still counts.
 */
export type Adjustment = 'normal' | 'qfq' | 'hfq';
export const ADJUSTMENT_OPTIONS: { label: string; value: Adjustment }[] = [
  { label: '前复权', value: 'qfq' },
  { label: '不复权', value: 'normal' },
];
export const ADJUSTMENT_LABELS = table({ qfq: '前复权', normal: '不复权', hfq: '后复权' });

/** The customer's own settings of the chart, stored on the phone. */
export interface ChartConfig {
  showMa: boolean;
  adjustment: Adjustment;
}

/** One bar, as the server sends it and as live prices make it. */
export interface ChartBar {
  /**
   * Epoch milliseconds. Minute bars carry the end of their minute (09:31 is what was traded from 09:30 on), longer ones
   * some time on their last trading day.
   */
  openTime: number;
  open: number;
  high: number;
  low: number;
  close: number;
  /** On the minute lines the average of the day so far. */
  avgPrice?: number;
  volume: number;
  /** Turnover in money. */
  value: number;
}

/** What one tab of the chart shows. */
export interface ChartItem {
  /** In time order, one for each time. Bars are never changed, only replaced. */
  bars: ChartBar[];
  /**
   * Changes with each load, not with live prices: those only replace the last bar or append new ones. So a chart that
   * has drawn this version needs only the bars from its last one on.
   */
  version: number;
  /** The price adjustment in which the bars were fetched; the setting may already be another. */
  adjustment: Adjustment;
  /** "failed": the first load failed. A tab that shows bars keeps them and stays "loaded" when a later load fails. */
  status: 'idle' | 'loading' | 'loaded' | 'failed';
}

/** A value of the bar under the crosshair, as the quote block shows it. */
export interface CrosshairField {
  label: string;
  value: string;
  color?: string;
}

export const MOVING_AVERAGES = [5, 10, 20, 30] as const;
export const MA_COLORS = table({ MA5: '#FF9800', MA10: '#2196F3', MA20: '#4CAF50', MA30: '#FF5722' });

/** The price and its average on the line tabs. */
export const LINE_COLORS = table({ price: '#2572F6', average: '#F18126' });

/** Heights of the chart's parts. */
export const CHART_HEIGHTS = {
  tabHeader: 48,
  tabMb: 10,
  /** The legend above the chart. */
  webviewHeader: 24,
  webviewBody: 260,
  /** At the foot of the chart page. On the line tabs the app draws the labels there. */
  timeAxis: 26,
  extra: 10,
  fullscreenBaseInfo: 56,
} as const;
