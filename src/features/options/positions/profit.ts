import { useGlobalStore } from '@/stores/global';
import type { ThemePalette } from '@/stores/theme';
import { formatAmount, readDecimal } from '@/utils/number';

/** The colour of a profit as formatted by `formatAmount`; none for 0. */
export function profitColor(colors: ThemePalette, text: string): string {
  if (!/[1-9]/.test(text)) return colors.common600;
  return text.startsWith('-') ? colors.stockGreen : colors.stockRed;
}
export const useProfitColor = (text: string): string => useGlobalStore((state) => profitColor(state.colors, text));

/** A fraction as a percentage. */
export function percentText(fraction: unknown): string {
  const percent = readDecimal(fraction)?.times(100);
  return percent ? `${formatAmount(percent)}%` : '--';
}
