import type { ChartBar, CrosshairField } from '@/config/charts';
import type { ChartColors } from '../messages';

interface SelectedCandle {
  bar: ChartBar;
  /** The bar before it, whose close the changes are counted from. */
  previous?: ChartBar;
  time: string;
  decimals: number;
  colors: ChartColors;
}

/** What the quote block shows while a candle is under the crosshair. */
export function describeCandle({ bar, previous, time, decimals, colors }: SelectedCandle): CrosshairField[] {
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
  return [
    { label: '时间', value: time },
    price('开盘', bar.open),
    price('收盘', bar.close),
    price('最高', bar.high),
    price('最低', bar.low),
    change('涨跌额', (from) => (bar.close - from).toFixed(decimals)),
    change('涨跌幅', (from) => `${(((bar.close - from) / from) * 100).toFixed(2)}%`),
  ];
}
