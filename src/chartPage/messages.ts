import type { ChartBar, ChartTab, CrosshairField } from '@/config/charts';
import type { BusinessUnit } from '@/config/markets';

/** What the app and the chart page tell each other. Both sides send a message as JSON text. */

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
  /** Decides the trading minutes that a day's line has room for. */
  businessUnit: BusinessUnit;
  isIndex: boolean;
  priceDecimals: number;
  yesterdayClosePrice?: number;
  /** The bars from number `from` on. Those before it are the ones that the page already shows of the same version. */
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
  /** The instrument is left: nothing of it may show or be reported any more. */
  | { type: 'resetChart' }
  | { type: 'ping' };

export type MovingAverages = Partial<Record<5 | 10 | 20 | 30, number>>;

export interface Selection {
  fieldList: CrosshairField[];
  /** Those of the candle. */
  averages: MovingAverages;
}

export type MessageFromPage =
  /** The page can take data. */
  | { type: 'domReady' }
  /** Data is drawn. */
  | { type: 'renderComplete'; instrumentId: string; activeKey: ChartTab }
  /** The page can't continue what it shows, and needs all bars of the tab. */
  | { type: 'requestData' }
  /** The user has scrolled to the oldest bar. */
  | { type: 'getPreChartData'; activeKey: ChartTab }
  | { type: 'selectData'; payload: Selection }
  | { type: 'removeSelectData' }
  /** The width of the plot, without the price axis. */
  | { type: 'updateChartMainWidth'; width: number }
  | { type: 'pong' }
  | { type: 'error'; message: string };
