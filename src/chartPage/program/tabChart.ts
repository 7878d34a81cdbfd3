import type { ChartColors, ChartDataMessage } from '../messages';

/** The chart of one tab of one instrument. Another tab gets another chart, so nothing of the old one can linger. */
export interface TabChart {
  /** Draws newer data under the same view. */
  draw(data: ChartDataMessage): void;
  showLatestPrice(price: number): void;
  showAverages?(visible: boolean): void;
  changeColors(colors: ChartColors): void;
  remove(): void;
}
