/*
 * Combines the month view with buttons for quick ranges and for clearing. Taps and buttons all go
 * through `choose`, which stores the new range and reports it to the parent. The stored range has
 * plain days, as the month view needs them; times are added only to what is reported.
 * `useHeldRange` lets the calendar show a half-chosen range even when the parent doesn't pass it
 * back.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useGlobalStore } from '@/stores/global';
import { MonthView } from './MonthView';
import {
  chinaToday,
  type DateRange,
  EMPTY_RANGE,
  localDay,
  QUICK_RANGES,
  type QuickRange,
  rangeAfterTap,
  rangeOn,
  rollingRange,
  withTimes,
} from './range';

export type { DateRange, QuickRange };

export interface AnimatedCalendarProps {
  /** The range, held by the parent. */
  dateRange?: DateRange;
  /** Called at every change by the user, even when there is only a start. */
  handleDate: (range: DateRange) => void;
  isClearShow?: boolean;
  quickSelectors?: readonly QuickRange[];
  /** Report "YYYY-MM-DD HH:mm:ss" texts. */
  isLocalDateTime?: boolean;
}

/** A drop-down calendar: the user taps the first and the last day, chooses a quick range or clears the range. */
export function AnimatedCalendar({
  dateRange = EMPTY_RANGE,
  handleDate,
  isClearShow = true,
  quickSelectors = [],
  isLocalDateTime = false,
}: AnimatedCalendarProps) {
  const colors = useGlobalStore((state) => state.colors);
  // Read once when the calendar mounts, so the day stays the same while it is open.
  const [today] = useState(chinaToday);
  const [range, setRange] = useHeldRange(rangeOn(today, dateRange));

  const choose = (next: DateRange) => {
    // Choosing the same dates again isn't reported, except for a quick range: "today" can have the
    // same dates as a day picked by hand, yet it also carries `quick`.
    if (!next.quick && next.startDate === range.startDate && next.endDate === range.endDate) return;
    setRange(next);
    handleDate(isLocalDateTime ? withTimes(next) : next);
  };
  // Filtering the full list keeps its order, whatever the order in `quickSelectors`.
  const offered = QUICK_RANGES.filter(({ type }) => quickSelectors.includes(type));

  return (
    <View style={[styles.calendar, { backgroundColor: colors.background }]}>
      <MonthView range={range} today={today} onPressDay={(day) => choose(rangeAfterTap(range, { day, today }))} />
      {(isClearShow || offered.length > 0) && (
        <View style={styles.actions}>
          <View style={styles.quickRanges}>
            {offered.map(({ type, label }) => (
              <Pressable
                key={type}
                style={({ pressed }) => [
                  styles.quickRange,
                  { borderColor: pressed ? colors.primary : colors.opacity15 },
                ]}
                accessibilityRole="button"
                hitSlop={{ top: 8, bottom: 8, left: 4, right: 4 }}
                onPress={() => choose(rollingRange(type, today))}
              >
                <Text style={[styles.quickRangeText, { color: colors.textSecondary }]}>{label}</Text>
              </Pressable>
            ))}
          </View>
          {isClearShow && (
            <Pressable accessibilityRole="button" hitSlop={12} onPress={() => choose(EMPTY_RANGE)}>
              <Text style={[styles.clearText, { color: colors.textLink }]}>清空</Text>
            </Pressable>
          )}
        </View>
      )}
    </View>
  );
}

/** The user's changes, until the parent passes another complete range. */
function useHeldRange(given: DateRange) {
  const startDate = localDay(given.startDate);
  const endDate = localDay(given.endDate);
  const [range, setRange] = useState<DateRange>({ startDate, endDate });
  // The dates last passed by the parent, kept apart from the range on display, which the user may
  // have changed since.
  const [seen, setSeen] = useState<DateRange>(range);

  // Compares texts, so a new object with the same dates doesn't undo the user's choice. Setting
  // state while rendering makes React render again at once, and as `seen` then matches, it happens
  // once per change.
  if (startDate !== seen.startDate || endDate !== seen.endDate) {
    setSeen({ startDate, endDate });
    // A range with a date missing is noted in `seen` but doesn't replace the one on display.
    if (startDate && endDate) setRange({ startDate, endDate });
  }
  return [range, setRange] as const;
}

const styles = StyleSheet.create({
  calendar: { paddingHorizontal: 12, paddingBottom: 12 },
  actions: { flexDirection: 'row', alignItems: 'center', minHeight: 30, marginTop: 8, gap: 10 },
  quickRanges: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  quickRange: { height: 28, justifyContent: 'center', paddingHorizontal: 6, borderWidth: 1, borderRadius: 4 },
  quickRangeText: { fontSize: 12 },
  clearText: { fontSize: 14 },
});
