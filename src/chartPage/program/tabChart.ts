import type { ChartColors } from '../messages';

/** The chart of one tab of one instrument. Another tab gets another chart, so nothing of the old one can linger. */
export interface TabChart<Message> {
  /** Draws newer data under the same view, and returns how many points show. */
  draw(message: Message): number;
  showLatestPrice(price: number): void;
  showAverages?(visible: boolean): void;
  changeColors(colors: ChartColors): void;
  remove(): void;
}
