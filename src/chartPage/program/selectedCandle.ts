import type { ChartBar, CrosshairField } from '@/config/charts';
import type { BusinessUnit } from '@/config/markets';
import { formatTradedQuantity, formatTradeVolume } from '@/utils/instrumentPrice';
import type { ChartColors } from '../messages';

interface SelectedCandle {
  bar: ChartBar;
  /** The bar before it, whose close the changes are counted from. */
  previous?: ChartBar;
  time: string;
  /** In the unit in which the market's quotes count. */
  quantity: number;
  unit: BusinessUnit;
  decimals: number;
  colors: ChartColors;
}

/**
 * The fields of the quote block while a candle is under the crosshair. As many as for a quote, so that the layout
 * doesn't shift under the user's finger.
 */
export function describeCandle({
  bar,
  previous,
  time,
  quantity,
  unit,
  decimals,
  colors,
}: SelectedCandle): CrosshairField[] {
  const base = previous?.close;
  const colorOf = (price: number) => {
    if (base === undefined || price === base) return undefined;
    return price > base ? colors.stockRed : colors.stockGreen;
  };
  const price = (label: string, value: number) => ({ label, value: value.toFixed(decimals), color: colorOf(value) });
  const change = (label: string, of: (base: number) => string) => ({
    label,
    value: base ? `${bar.close > base ? '+' : ''}${of(base)}` : '--',
    color: colorOf(bar.close),
  });
  const prices = [
    price('开盘', bar.open),
    price('最高', bar.high),
    change('涨跌额', (from) => (bar.close - from).toFixed(decimals)),
    price('收盘', bar.close),
    price('最低', bar.low),
    change('涨跌幅', (from) => `${(((bar.close - from) / from) * 100).toFixed(2)}%`),
  ];
  if (unit === 'HK') return prices;
  return [
    ...prices,
    { label: '成交量', value: formatTradedQuantity(quantity, unit) },
    { label: '成交额', value: formatTradeVolume(bar.value) },
    { label: '时间', value: time },
  ];
}
