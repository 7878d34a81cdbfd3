/** What the app and the chart page tell each other. Both sides send a message as JSON text. */

/** The colours of the app's theme that the page draws with. */
export interface ChartColors {
  background: string;
  text: string;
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

/** A minute of the time line; `time` in milliseconds. */
export interface LinePoint {
  time: number;
  value: number;
  avgPrice: number;
  volume: number;
}

/** A bar; `time` in milliseconds on minute tabs, "YYYY-MM-DD" on the tabs from day to year. `value` is the turnover. */
export interface CandlePoint {
  time: number | string;
  open: number;
  high: number;
  low: number;
  close: number;
  volume: number;
  value: number;
}

export interface AveragePoint {
  time: number | string;
  value: number;
}

export type AverageKey = 'ma5' | 'ma10' | 'ma20' | 'ma30';

/** A list from element `from` on; the elements before it are those that the page already holds. */
export interface ListTail<Element> {
  from: number;
  elements: Element[];
}

interface TabData {
  activeKey: string;
  instrumentId: string;
  /** Names this version of the tab's data; "renderComplete" gives it back. */
  lastUpdated: number;
  /** The version that the lists continue. A page that doesn't show it asks with "requestData" for everything. */
  continues?: number;
  /** 0 when unknown. */
  yesterdayClosePrice: number;
  /** Decimals of the instrument's prices. */
  priceDecimals: number;
}

export interface LineDataMessage extends TabData {
  type: 'lineData';
  data: ListTail<LinePoint>;
  /** Minutes of trading that are still to come, negative when there are more points than minutes. */
  rightOffset: number;
  /** When each of the five days begins, oldest first; 0 for a day that the instrument lacks. */
  dayStarts?: number[];
  isIndexInstrument: boolean;
}

export interface CandleDataMessage extends TabData, Record<AverageKey, ListTail<AveragePoint>> {
  type: 'candleData';
  data: ListTail<CandlePoint>;
}

export type MessageToPage =
  | LineDataMessage
  | CandleDataMessage
  /** The latest price, in the adjustment of the candles. */
  | { type: 'updateQuoteLatestPrice'; latestPrice: number }
  | { type: 'changeMaVisible'; maVisible: boolean }
  | { type: 'changeColors'; colors: ChartColors }
  /** The instrument is left: nothing of it may show or be reported any more. */
  | { type: 'resetChart' }
  | { type: 'ping' };

/** One value of the point under the crosshair, ready to be shown. */
export interface SelectedField {
  label: string;
  value: string;
  color?: string;
}

export interface Selection {
  chartType: 'line' | 'candle';
  fieldList: SelectedField[];
  /** The moving averages at that point. */
  data: Partial<Record<AverageKey, { value: number }>>;
}

export type MessageFromPage =
  /** The page can take data. */
  | { type: 'domReady' }
  /** A data message is drawn; a count of 0 says that nothing shows. */
  | { type: 'renderComplete'; activeKey: string; lastUpdated: number; hasSetDataCount: number }
  /** The page lacks the data of a tab. */
  | { type: 'requestData'; activeKey: string }
  /** The user has scrolled to the oldest bar. */
  | { type: 'getPreChartData'; activeKey: string }
  | { type: 'selectData'; payload: Selection }
  | { type: 'removeSelectData' }
  /** The width of the plot, without the price axis. */
  | { type: 'updateChartMainWidth'; width: number }
  | { type: 'pong' }
  | { type: 'error'; message: string };
