/*
 * Draws the two ends of a date range in a rounded pill, each with a calendar icon and a dash
 * between them. The range comes from the props and is resolved against today's date before it is
 * shown. Nothing here reacts to a press or changes the range.
 */
import { StyleSheet, Text, View } from 'react-native';
import { type DateRange, EMPTY_RANGE, localDay, rangeOn } from '@/components/AnimatedCalendar/range';
import { FittedText } from '@/components/FittedText';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { useToday } from '@/components/hooks/useToday';
import { Icon } from '@/components/Icon';
import { globalFont } from '@/components/styles';
import { useGlobalStore } from '@/stores/global';

interface DateRangeButtonProps extends Partial<DateRange> {
  fontSize?: number;
}

/** Shows a date range. The parent handles the press. */
export function DateRangeButton({ fontSize = 14, ...range }: DateRangeButtonProps) {
  const colors = useGlobalStore((state) => state.colors);
  // `EMPTY_RANGE` supplies the ends that the parent leaves out; the parent's own props are spread
  // later and win.
  const { startDate, endDate } = rangeOn(useToday(), { ...EMPTY_RANGE, ...range });
  return (
    <View style={[styles.band, { backgroundColor: colors.secondBackground }]}>
      <View style={[styles.pill, { backgroundColor: colors.background }]}>
        <RangeEnd date={startDate} fontSize={fontSize} />
        <Text style={[styles.dash, { color: colors.textTertiary }]}>—</Text>
        <RangeEnd date={endDate} fontSize={fontSize} />
      </View>
    </View>
  );
}

/**
 * One half of the pill. An end for which `localDay` gives null or undefined shows the prompt to
 * select a date instead.
 */
function RangeEnd({ date, fontSize }: { date?: string | null; fontSize: number }) {
  const color = useQuietColor();
  // Also the size of the icon, so text and icon grow together: the default font size 14 gives 16,
  // a font size of 20 gives 20.
  const lineHeight = Math.max(fontSize, 16);
  return (
    <View style={styles.end}>
      <FittedText style={[globalFont.numberRegular, styles.date, { color, fontSize, lineHeight }]}>
        {localDay(date) ?? '选择日期'}
      </FittedText>
      <Icon name="calendar" size={lineHeight} color={color} />
    </View>
  );
}

const styles = StyleSheet.create({
  band: { height: 43, justifyContent: 'center' },
  pill: { height: 34, borderRadius: 17, flexDirection: 'row', alignItems: 'center', overflow: 'hidden' },
  end: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 6 },
  date: { flexShrink: 1 },
  dash: { fontSize: 18 },
});
