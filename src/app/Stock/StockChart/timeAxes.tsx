/*
 * Draws the labels under the two line charts, as overlays that let touches through. For one day,
 * the tick times are turned into trading minutes and placed by their share of the line's length.
 * For five days, the width is split into fifths with a date below each, and dashed lines separate
 * them.
 */
import { StyleSheet, Text, View } from 'react-native';
import { CHART_HEIGHTS, type ChartBar } from '@/config/charts';
import { type BusinessUnit, TIME_GRID_TICKS_MAP } from '@/config/markets';
import { Path, Svg } from '@/platform/svg';
import { useGlobalStore } from '@/stores/global';
import { chinaNow, fromChinaTime, toChinaTime } from '@/utils/chinaTime';
import { lineLength, minuteOnLine, timeToTradingMinutes } from '@/utils/tradingMinutes';

interface TimeGridProps {
  width: number;
  unit: BusinessUnit;
  bars: ChartBar[];
}

/** The hours below the time line, each at its minute. So Hong Kong's noon is left of the centre. */
export function TimeGrid({ width, unit, bars }: TimeGridProps) {
  const color = useGlobalStore((state) => state.colors.textSecondary);
  // Places count from 0, so the last one is the length minus 1. Without bars the time 0 is used
  // for the last bar.
  const lastPlace = lineLength(unit, [minuteOnLine(unit, bars.at(-1)?.openTime ?? 0)]) - 1;
  return (
    <View style={[styles.strip, { width }]}>
      {TIME_GRID_TICKS_MAP[unit].map((tick) => {
        // A share of 0 puts the label's left edge at the left end, 0.5 centres it, and 1 puts its
        // right edge at the right end, so the outer labels stay inside the strip.
        const share = minuteOfTick(unit, tick) / lastPlace;
        return (
          <View
            key={tick}
            style={[styles.tick, { left: `${share * 100}%`, transform: [{ translateX: `${-share * 100}%` }] }]}
          >
            <Text style={[styles.text, { color }]}>{tick}</Text>
          </View>
        );
      })}
    </View>
  );
}

const ANY_DAY = '2024-01-02';

/**
 * A tick such as "9:30" is completed to "09:30:00".
 */
const minuteOfTick = (unit: BusinessUnit, tick: string) =>
  timeToTradingMinutes(unit, fromChinaTime({ date: ANY_DAY, time: `${tick.padStart(5, '0')}:00` }));

interface FiveDayGridProps {
  width: number;
  /** Oldest first. */
  days: ChartBar[][];
}

const LONGER_THAN_ANY_PLOT = 4000;

/** The dates below the five days, with lines between the days. */
export function FiveDayGrid({ width, days }: FiveDayGridProps) {
  const colors = useGlobalStore((state) => state.colors);
  // The half pixel keeps a line of width 1 on one pixel column instead of across two. A width of
  // 375 gives x = 75.5, 150.5, 225.5 and 300.5.
  const lines = [0.2, 0.4, 0.6, 0.8].map((share) => `M${Math.round(width * share) + 0.5} 0V${LONGER_THAN_ANY_PLOT}`);
  return (
    <View style={[styles.chart, { width }]}>
      <Svg width={width} height="100%" style={styles.plot}>
        <Path d={lines.join('')} stroke={colors.border} strokeWidth={1} strokeDasharray="4 2" />
      </Svg>
      <View style={[styles.strip, { width }]}>
        {days.map((bars, index) => (
          <Text key={index} style={[styles.text, styles.day, { color: colors.textSecondary }]}>
            {dateText(bars[0], index === days.length - 1)}
          </Text>
        ))}
      </View>
    </View>
  );
}

/** The latest day has a date even before the first trade. */
function dateText(first: ChartBar | undefined, isLatest: boolean) {
  if (!first && !isLatest) return '';
  // "2024-01-02" becomes "01/02".
  const { date } = first ? toChinaTime(first.openTime) : chinaNow();
  return date.slice(5).replace('-', '/');
}

/**
 * `chart` keeps the height of the time axis free at its bottom, where `strip` lies, so the lines
 * end above the dates.
 */
const styles = StyleSheet.create({
  chart: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    left: 0,
    paddingBottom: CHART_HEIGHTS.timeAxis,
    pointerEvents: 'none',
  },
  plot: { flex: 1 },
  strip: {
    position: 'absolute',
    bottom: 0,
    left: 0,
    height: CHART_HEIGHTS.timeAxis,
    flexDirection: 'row',
    alignItems: 'center',
    pointerEvents: 'none',
  },
  tick: { position: 'absolute' },
  text: { fontSize: 10, lineHeight: 14 },
  day: { flex: 1, textAlign: 'center' },
});
