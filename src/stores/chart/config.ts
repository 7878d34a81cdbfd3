import { ADJUSTMENT_LABELS, type ChartConfig } from '@/config/charts';
import { readJson, writeJson } from '@/platform/storage';

const STORAGE_KEY = 'chart-storage';
export const INITIAL_CHART_CONFIG: ChartConfig = { showMa: true, adjustment: 'normal' };

/** As they are stored. The time line has no settings yet. */
interface StoredConfig {
  line: Record<string, never>;
  candle: ChartConfig;
}

/** The stored settings, with defaults for missing or unknown values. */
export async function readChartConfig(): Promise<ChartConfig> {
  const stored = await readJson<Partial<StoredConfig & ChartConfig>>(STORAGE_KEY, {});
  const { showMa, adjustment } = stored.candle ?? stored; // some versions stored those of the candles alone
  return {
    showMa: showMa ?? INITIAL_CHART_CONFIG.showMa,
    adjustment: adjustment && adjustment in ADJUSTMENT_LABELS ? adjustment : INITIAL_CHART_CONFIG.adjustment,
  };
}

export function keepChartConfig(candle: ChartConfig): Promise<void> {
  const stored: StoredConfig = { line: {}, candle };
  return writeJson(STORAGE_KEY, stored).catch((error) => console.warn('The chart settings were not kept:', error));
}
