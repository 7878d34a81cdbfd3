/*
 * Draws the small text rows that describe the chart: moving averages for candles, price and
 * average for lines, and the price adjustment. Both headers take their values from `selection`
 * while the crosshair is on a bar, and otherwise work them out from the end of `bars`. Colours
 * come from the global store, so a change of theme redraws the rows.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Selection } from '@/chartPage/messages';
import { FittedText } from '@/components/FittedText';
import { Icon } from '@/components/Icon';
import {
  ADJUSTMENT_LABELS,
  type Adjustment,
  type ChartBar,
  type CrosshairField,
  LINE_COLORS,
  MA_COLORS,
  MOVING_AVERAGES,
} from '@/config/charts';
import { useGlobalStore } from '@/stores/global';
import { movingAverage } from '@/utils/barValues';

interface LegendProps {
  bars: ChartBar[];
  /** The bar under the crosshair; without it the last bar is described. */
  selection?: Selection;
  decimals: number;
}

/** An en space, which browsers don't collapse. */
const GAP = '\u2002';

export function CandleHeader({ bars, selection, decimals, showMa }: LegendProps & { showMa: boolean }) {
  // The hook stays above the early return, because React needs the same hooks in each render when
  // `showMa` changes.
  const colors = useGlobalStore((state) => state.colors);
  if (!showMa)
    return (
      <View style={styles.row}>
        <Icon name="market" size={12} color={colors.textSecondary} />
        <Text style={[styles.text, { color: colors.textSecondary }]}>不显示指标</Text>
      </View>
    );
  return (
    <FittedText style={[styles.text, styles.averages, { color: colors.text }]}>
      <Text>MA</Text>
      {MOVING_AVERAGES.map((length) => {
        // A selection brings its averages along, so `bars` is read only without one. A missing
        // average, or one of 0, appears as "--".
        const value = selection ? selection.averages[length] : movingAverage(bars, { index: bars.length - 1, length });
        return (
          <Text key={length} style={{ color: MA_COLORS[`MA${length}`] }}>
            {`${GAP}${length}:${value ? value.toFixed(decimals) : '--'}`}
          </Text>
        );
      })}
    </FittedText>
  );
}

export function LineHeader({ bars, selection, decimals, isIndex }: LegendProps & { isIndex: boolean }) {
  const colors = useGlobalStore((state) => state.colors);
  // The selection's fields hold finished text, so `decimals` applies only to the fallback. The
  // fallback has no 时间 field, so without a crosshair the row has no time at its right end.
  const fields = selection?.fieldList ?? lastPoint(bars.at(-1), decimals);
  const shown = fields.filter(({ label }) => label === '价格' || (label === '均价' && !isIndex));
  const time = fields.find(({ label }) => label === '时间');
  return (
    <View style={[styles.row, styles.fill]}>
      {shown.map(({ label, value, color = colors.textSecondary }) => (
        <Text key={label} style={[styles.text, { color }]}>{`${label}:${value}`}</Text>
      ))}
      {time && <Text style={[styles.text, styles.end, { color: colors.textSecondary }]}>{time.value}</Text>}
    </View>
  );
}

/**
 * A close of 0 or a missing bar gives an empty value, while an average of 0 is still formatted,
 * with two decimals as "0.00".
 */
const lastPoint = (bar: ChartBar | undefined, decimals: number): CrosshairField[] => [
  { label: '价格', value: bar?.close ? bar.close.toFixed(decimals) : '', color: LINE_COLORS.price },
  { label: '均价', value: bar?.avgPrice?.toFixed(decimals) ?? '', color: LINE_COLORS.average },
];

const ADJUSTMENT_ICONS = { qfq: 'arrow-right', hfq: 'arrow-left', normal: 'minus' } as const;

/** The price adjustment of the shown bars. */
export function AdjustmentShow({ adjustment, loading }: { adjustment: Adjustment; loading: boolean }) {
  const color = useGlobalStore((state) => state.colors.textSecondary);
  return (
    <View style={styles.row}>
      <Icon name={ADJUSTMENT_ICONS[adjustment]} size={12} color={color} />
      <Text style={[styles.text, { color }]}>{loading ? '切换中...' : ADJUSTMENT_LABELS[adjustment]}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  averages: { flexShrink: 1 },
  fill: { flex: 1 },
  end: { marginLeft: 'auto' },
  text: { fontSize: 10, lineHeight: 14 },
});
