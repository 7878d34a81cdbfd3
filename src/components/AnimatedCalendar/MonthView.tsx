/*
 * Renders a month as rows of seven cells and passes the tapped day to its parent. The month on
 * display is its own state, moved by the two arrows, while the range comes from outside and is
 * never changed here. `weeksOf` turns the month into day texts, and `Day` compares these texts
 * with the range and with today to choose its look and whether it can be tapped.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Icon, type IconName } from '@/components/Icon';
import { globalColor, globalFont } from '@/components/styles';
import { useGlobalStore } from '@/stores/global';
import { dayjs } from '@/utils/dayjs';
import type { DateRange } from './range';

interface MonthViewProps {
  /**
   * Must hold plain "YYYY-MM-DD" days without times, because the cells compare them as strings:
   * "2025-03-05" sorts before "2025-03-05 00:00:00", so a start with a time would leave its own
   * day unmarked.
   */
  range: DateRange;
  /** The last day that can be tapped. */
  today: string;
  onPressDay: (day: string) => void;
}

/** Shows one month, with the range highlighted as a band across its days. */
export function MonthView({ range, today, onPressDay }: MonthViewProps) {
  const colors = useGlobalStore((state) => state.colors);
  // Computed at the first render only, so a later change of the range doesn't turn the page under
  // the user. The end of the range is preferred, then its start, then today.
  const [month, setMonth] = useState(() => dayjs(range.endDate ?? range.startDate ?? today).startOf('month'));

  return (
    <View>
      <View style={styles.header}>
        <MonthArrow label="上个月" icon="chevron-thin-left" onPress={() => setMonth(month.subtract(1, 'month'))} />
        <Text style={[styles.title, { color: colors.text }]} accessibilityRole="header" aria-live="polite">
          {`${month.year()}年${month.month() + 1}月`}
        </Text>
        <MonthArrow
          label="下个月"
          icon="chevron-thin-right"
          disabled={month.isSame(today, 'month')}
          onPress={() => setMonth(month.add(1, 'month'))}
        />
      </View>
      {weeksOf(month).map((week, index) => (
        <View key={index} style={styles.week}>
          {week.map((day, weekday) =>
            day ? (
              <Day key={day} day={day} range={range} today={today} onPress={onPressDay} />
            ) : (
              <View key={weekday} style={styles.day} />
            ),
          )}
        </View>
      ))}
    </View>
  );
}

/** The days of a month in rows of seven, Sunday first; null before the first and after the last. */
function weeksOf(month: dayjs.Dayjs) {
  // Counts the empty cells before the 1st, as Sunday is 0. This relies on `month` being the first
  // day of its month, which `startOf` ensures and adding or subtracting whole months preserves.
  const blanks = month.day();
  const weeks = Math.ceil((blanks + month.daysInMonth()) / 7);
  return Array.from({ length: weeks }, (_, week) =>
    Array.from({ length: 7 }, (_, weekday) => {
      // March 2025 begins on a Saturday, so there are 6 blanks and ceil(37 / 7) = 6 rows. Row 0,
      // column 6 gives 0 + 6 - 6 + 1 = 1, and row 5, column 1 gives 35 + 1 - 6 + 1 = 31; the cells
      // outside 1 to 31 become null.
      const date = week * 7 + weekday - blanks + 1;
      return date >= 1 && date <= month.daysInMonth() ? month.date(date).format('YYYY-MM-DD') : null;
    }),
  );
}

interface MonthArrowProps {
  label: string;
  icon: IconName;
  disabled?: boolean;
  onPress: () => void;
}

function MonthArrow({ label, icon, disabled = false, onPress }: MonthArrowProps) {
  const disabledColor = useGlobalStore((state) => state.colors.textDisabled);
  return (
    <Pressable
      style={styles.arrow}
      accessibilityRole="button"
      accessibilityLabel={label}
      disabled={disabled}
      onPress={onPress}
    >
      <Icon name={icon} size={16} color={disabled ? disabledColor : globalColor.activeColor.color} />
    </Pressable>
  );
}

interface DayProps {
  day: string;
  range: DateRange;
  today: string;
  onPress: (day: string) => void;
}

function Day({ day, range, today, onPress }: DayProps) {
  const colors = useGlobalStore((state) => state.colors);
  const first = range.startDate;
  // With only a start, the band covers that single day.
  const last = range.endDate ?? first;
  const marked = first !== null && last !== null && day >= first && day <= last;
  const disabled = day > today;
  // The order matters: a marked day is white on the band even if it is today or can't be tapped.
  const textColor = () => {
    if (marked) return 'white';
    if (disabled) return colors.textDisabled;
    return day === today ? colors.textLink : colors.text;
  };

  return (
    <Pressable
      style={styles.day}
      accessibilityRole="button"
      accessibilityLabel={dayjs(day).format('YYYY年M月D日')}
      aria-selected={marked}
      disabled={disabled}
      onPress={() => onPress(day)}
    >
      <View
        style={[
          styles.band,
          marked && { backgroundColor: colors.primary },
          day === first && styles.bandStart,
          // With only a start, the band is open towards the missing end.
          day === range.endDate && styles.bandEnd,
        ]}
      >
        <Text style={[styles.dayText, { color: textColor() }]}>{Number(day.slice(-2))}</Text>
      </View>
    </Pressable>
  );
}

/**
 * The cells share the row's width without gaps, so the bands of neighbouring days join into one. A
 * radius of 16, half the band's height, makes its ends semicircles.
 */
const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  title: { fontSize: 14, fontWeight: '500' },
  arrow: { width: 56, height: 44, alignItems: 'center', justifyContent: 'center' },
  week: { flexDirection: 'row' },
  day: { flex: 1, height: 40, justifyContent: 'center' },
  band: { height: 32, justifyContent: 'center' },
  bandStart: { borderTopLeftRadius: 16, borderBottomLeftRadius: 16 },
  bandEnd: { borderTopRightRadius: 16, borderBottomRightRadius: 16 },
  dayText: { ...globalFont.numberRegular, fontSize: 16, textAlign: 'center' },
});
