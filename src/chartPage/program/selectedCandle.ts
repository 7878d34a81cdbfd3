import type { AverageKey, AveragePoint, CandlePoint, ChartColors, SelectedField, Selection } from '../messages';
import { minuteText } from './times';

interface SelectedCandle {
  bar: CandlePoint;
  /** The bar before it, whose close the change is counted from. */
  previous?: CandlePoint;
  averages: Partial<Record<AverageKey, AveragePoint>>;
  decimals: number;
  colors: ChartColors;
}

/** What the quote block shows while a candle is under the crosshair. */
export function describeCandle({ bar, previous, averages, decimals, colors }: SelectedCandle): Selection {
  const colorOf = (change: number) => (change > 0 ? colors.stockRed : change < 0 ? colors.stockGreen : undefined);
  const base = previous?.close;
  const price = (label: string, value: number): SelectedField => ({
    label,
    value: value.toFixed(decimals),
    color: base === undefined ? undefined : colorOf(value - base),
  });
  const change = base === undefined ? undefined : Number((bar.close - base).toFixed(decimals));
  const signed = (value: number, digits: number) => `${value > 0 ? '+' : ''}${value.toFixed(digits)}`;
  const color = colorOf(change ?? 0);
  return {
    chartType: 'candle',
    fieldList: [
      { label: '时间', value: typeof bar.time === 'number' ? minuteText(bar.time) : bar.time },
      price('开盘', bar.open),
      price('收盘', bar.close),
      price('最高', bar.high),
      price('最低', bar.low),
      { label: '涨跌额', value: change === undefined ? '--' : signed(change, decimals), color },
      { label: '涨跌幅', value: change === undefined || !base ? '--' : `${signed((change / base) * 100, 2)}%`, color },
    ],
    data: averages,
  };
}
