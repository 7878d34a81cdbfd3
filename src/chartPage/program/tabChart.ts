import type { ChartColors, ChartDataMessage } from '../messages';

/** The chart of one tab of one instrument. Each tab gets a new one, so that no state of the old one is left. */
export interface TabChart {
  /** Draws newer data and keeps the scroll position. */
  draw(data: ChartDataMessage): void;
  showLatestPrice(price: number): void;
  showAverages?(visible: boolean): void;
  changeColors(colors: ChartColors): void;
  remove(): void;
}
