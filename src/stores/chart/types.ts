import type { Adjustment, ChartBar, ChartConfig, ChartItem, ChartTab, CrosshairField } from '@/config/charts';
import type { Quote } from '@/utils/instrument';

export interface ChartInstrument {
  instrumentId: string;
  /** Decides the trading hours. */
  securityExchange: string;
  isIndex: boolean;
}

/** The state of the chart for the instrument on the stock page. */
export interface ChartState {
  instrument: ChartInstrument | null;
  quote: Quote | undefined;
  /** When the latest quote arrived; 0 before the first. */
  quotedAt: number;
  activeKey: ChartTab;
  items: Record<ChartTab, ChartItem>;
  /** Minute bars of the last five trading days, the latest first. The line tabs and 1分 are made of them. */
  dayLines: ChartBar[][];
  /** When today's line was last requested. */
  lineAskedAt: number;
  /** True after a change of the adjustment until all tabs are loaded with it. */
  adjustmentLoading: boolean;
  /** The values at the crosshair; empty without one. */
  selectCandleFieldList: CrosshairField[];
}

export interface ChartStore extends ChartState {
  chartConfig: ChartConfig;
  /**
   * Opens an instrument: loads the time line first, then the other tabs one after the other. Quotes come from the quote
   * board and update the last bars, at most twice a second.
   */
  open: (instrument: ChartInstrument) => void;
  /** Closes the instrument and aborts its requests. */
  close: () => void;
  setActiveKey: (tab: ChartTab) => void;
  /** Loads a tab again, for example after a failure. */
  reload: (tab: ChartTab) => void;
  /** Loads the page of bars before the first one. */
  loadOlder: (tab: ChartTab) => void;
  /** Reloads today's line if necessary, and the shown tab if it has the wrong adjustment. */
  refresh: () => void;
  setShowMa: (showMa: boolean) => void;
  /** "busy": nothing happens, since the last change is still loading. "failed": the old setting is back. */
  setAdjustment: (adjustment: Adjustment) => Promise<'changed' | 'busy' | 'failed'>;
  setSelectCandleFieldList: (fields: CrosshairField[]) => void;
}
