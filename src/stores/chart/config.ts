import { ADJUSTMENT_LABELS, type ChartConfig } from '@/config/charts';
import { readJson, writeJson } from '@/platform/storage';

const STORAGE_KEY = 'chart-storage';
export const INITIAL_CHART_CONFIG: ChartConfig = { showMa: true, adjustment: 'normal' };

/** The stored settings, with defaults for missing or unknown values. */
export async function readChartConfig(): Promise<ChartConfig> {
  const { showMa, adjustment } = await readJson<Partial<ChartConfig>>(STORAGE_KEY, {});
  return {
    showMa: showMa ?? INITIAL_CHART_CONFIG.showMa,
    adjustment: adjustment && adjustment in ADJUSTMENT_LABELS ? adjustment : INITIAL_CHART_CONFIG.adjustment,
  };
}

export const keepChartConfig = (config: ChartConfig) =>
  writeJson(STORAGE_KEY, config).catch((error) => console.warn('The chart settings were not kept:', error));
