import type { ChartBar, ChartTab, CrosshairField } from '@/config/charts';
import type { BusinessUnit } from '@/config/markets';

/** The messages between the app and the chart page. Both sides send them as JSON text. */

/** The colours of the app's theme that the page draws with. */
export interface ChartColors {
  background: string;
  textSecondary: string;
  textTertiary: string;
  border: string;
  primary: string;
  stockRed: string;
  stockGreen: string;
}

/** What the page finds in `window.chartSettings` when it starts. */
export interface ChartSettings {
  colors: ChartColors;
  maVisible: boolean;
}

/** One tab of one instrument. */
export interface ChartDataMessage {
  type: 'chartData';
  activeKey: ChartTab;
  instrumentId: string;
  /** The page needs it to know how many trading minutes a day has. */
  businessUnit: BusinessUnit;
  isIndex: boolean;
  priceDecimals: number;
  yesterdayClosePrice?: number;
  /** The bars from index `from` on; the page already has those before it, from the same version. */
  bars: ChartBar[];
  from: number;
  version: number;
  /** How many of the bars belong to each of the five days, oldest first. */
  dayLengths?: number[];
}

export type MessageToPage =
  | ChartDataMessage
  /** The latest price, in the adjustment of the candles. */
  | { type: 'updateQuoteLatestPrice'; latestPrice: number }
  | { type: 'changeMaVisible'; maVisible: boolean }
  | { type: 'changeColors'; colors: ChartColors }
  /** The user has left the instrument: clear its chart and report nothing more about it. */
  | { type: 'resetChart' }
  | { type: 'ping' };

export type MovingAverages = Partial<Record<5 | 10 | 20 | 30, number>>;

export interface Selection {
  fieldList: CrosshairField[];
  /** The moving averages at the selected candle. */
  averages: MovingAverages;
}

export type MessageFromPage =
  /** The page has loaded and can receive data. */
  | { type: 'domReady' }
  /** The data has been drawn. */
  | { type: 'renderComplete'; instrumentId: string; activeKey: ChartTab }
  /** The page doesn't have the bars before `from`, and needs all bars of the tab. */
  | { type: 'requestData' }
  /** The user has scrolled to the oldest bar. */
  | { type: 'getPreChartData'; activeKey: ChartTab }
  | { type: 'selectData'; payload: Selection }
  | { type: 'removeSelectData' }
  /** The width of the plot, without the price axis. */
  | { type: 'updateChartMainWidth'; width: number }
  | { type: 'pong' }
  | { type: 'error'; message: string };
