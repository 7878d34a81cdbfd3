import type { Adjustment, ChartBar, ChartConfig, ChartItem, ChartTab, CrosshairField } from '@/config/charts';
import type { Quote } from '@/utils/instrument';

export interface ChartInstrument {
  instrumentId: string;
  /** Decides the trading hours. */
  securityExchange: string;
  isIndex: boolean;
}

/** Everything the chart knows of the one instrument that the stock page shows. */
export interface ChartState {
  instrument: ChartInstrument | null;
  quote: Quote | undefined;
  /** When it came; 0 before the first. */
  quotedAt: number;
  activeKey: ChartTab;
  items: Record<ChartTab, ChartItem>;
  /** Minute bars of the last five trading days, the latest first. The line tabs and 1分 are made of them. */
  dayLines: ChartBar[][];
  /** When the latest of them was last asked for. */
  lineAskedAt: number;
  /** From the choice of another adjustment until all tabs have followed. */
  adjustmentLoading: boolean;
  /** What the crosshair points at; empty without one. */
  selectCandleFieldList: CrosshairField[];
}

export interface ChartStore extends ChartState {
  chartConfig: ChartConfig;
  /**
   * Shows an instrument from the start: the time line first, then the other tabs one after the other. Its quotes come from
   * the quote board and move the last bars, at most twice a second.
   */
  open: (instrument: ChartInstrument) => void;
  /** Forgets the instrument; answers still under way change nothing any more. */
  close: () => void;
  setActiveKey: (tab: ChartTab) => void;
  /** Loads a tab again, as after a failure. */
  reload: (tab: ChartTab) => void;
  /** Adds the page of bars before the first one. */
  loadOlder: (tab: ChartTab) => void;
  /** Brings today's line up to date with the server, and the shown tab into the chosen adjustment. */
  refresh: () => void;
  setShowMa: (showMa: boolean) => void;
  /** "busy", and nothing happens, while the tabs still follow the last choice. After "failed" the old one is back. */
  setAdjustment: (adjustment: Adjustment) => Promise<'changed' | 'busy' | 'failed'>;
  setSelectCandleFieldList: (fields: CrosshairField[]) => void;
}
