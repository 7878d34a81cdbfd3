import { useGlobalStore } from '@/stores/global';

/**
 * The colour of a price change in the present theme. Reads the theme without following it, so that column functions
 * can call it; a new theme shows at the next drawing.
 */
export function getPriceColor(change: number | string | null | undefined, tradingStatus?: number | null): string {
  const { colors } = useGlobalStore.getState();
  if (tradingStatus === 2 || tradingStatus === 3) return colors.textDisabled; // delisted, halted
  if (change === null || change === undefined) return colors.textTertiary;
  if (Number(change) > 0) return colors.stockRed;
  if (Number(change) < 0) return colors.stockGreen;
  return 'rgb(99, 111, 132)';
}
