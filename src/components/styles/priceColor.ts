import { useGlobalStore } from '@/stores/global';
import type { ThemePalette } from '@/stores/theme';
import { TradingStatus } from '@/utils/instrument';

/** The colour of an unchanged price, in both themes. */
const UNCHANGED_COLOR = 'rgb(99, 111, 132)';

type Change = number | string | null | undefined;

/** The colour of a price change. */
export function priceColor(colors: ThemePalette, change: Change, tradingStatus?: number | null): string {
  if (tradingStatus === TradingStatus.DELISTED || tradingStatus === TradingStatus.HALTED) return colors.textDisabled;
  if (change === null || change === undefined) return colors.textTertiary;
  if (Number(change) > 0) return colors.stockRed;
  if (Number(change) < 0) return colors.stockGreen;
  return UNCHANGED_COLOR;
}

/** The colour of a profit or loss as `formatGain` shows it. */
export function gainColor(colors: ThemePalette, gain: string): string {
  if (gain === '--') return colors.text;
  return gain.startsWith('-') ? colors.stockGreen : colors.stockRed;
}

export const sideColor = (colors: ThemePalette, side: string): string =>
  side === 'Buy' ? colors.stockRed : colors.stockGreen;

/**
 * `priceColor` in the present theme. Not a hook, so column functions can call it; a new theme applies at the next
 * render.
 */
export const getPriceColor = (change: Change, tradingStatus?: number | null): string =>
  priceColor(useGlobalStore.getState().colors, change, tradingStatus);
