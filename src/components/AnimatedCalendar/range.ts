import { chinaNow } from '@/utils/chinaTime';
import { dayjs } from '@/utils/dayjs';

/**
 * A date range, as local "YYYY-MM-DD" texts or, with times, "YYYY-MM-DD HH:mm:ss" texts. While the user is choosing, it
 * may have only a start.
 */
export interface DateRange {
  startDate: string | null;
  endDate: string | null;
  /** Set for a quick range, which goes on with the days: `rangeOn` gives its present dates. */
  quick?: QuickRange;
}

export type QuickRange = 'today' | 'week' | 'month' | 'threeMonth' | 'halfYear';

/** In the order in which they are offered. */
export const QUICK_RANGES: readonly { type: QuickRange; label: string }[] = [
  { type: 'today', label: '今天' },
  { type: 'week', label: '最近一周' },
  { type: 'month', label: '最近一月' },
  { type: 'threeMonth', label: '最近三月' },
  { type: 'halfYear', label: '最近半年' },
];

const DAY = 'YYYY-MM-DD';

export const EMPTY_RANGE: DateRange = { startDate: null, endDate: null };

/** Days in China, like those of the broker's records, wherever the phone is. */
export const chinaToday = () => chinaNow().date;

/**
 * The day of a date text, in local time. `new Date('2025-03-05')` would give the day before in time zones west of
 * Greenwich.
 */
export function localDay(date: string | null | undefined): string | null {
  const read = dayjs(date || null);
  return read.isValid() ? read.format(DAY) : null;
}

/** The range after a tap on a day. All days are "YYYY-MM-DD", so they can be compared as strings. */
export function rangeAfterTap(held: DateRange, { day, today }: { day: string; today: string }): DateRange {
  const { startDate, endDate } = held;
  if (day === (startDate ?? today)) return { startDate: day, endDate: day };
  if (!startDate || endDate || day < startDate) return { startDate: day, endDate: null };
  return { startDate, endDate: day };
}

export function quickRange(type: QuickRange, today: string): DateRange {
  const [year = 0, month = 0, day = 0] = today.split('-').map(Number);
  // Overflowing days continue into the next month (one month before 31 March is 3 March), whereas dayjs would stop at
  // its end.
  const before = ({ months = 0, days = 0 }) => dayjs(new Date(year, month - 1 - months, day - days)).format(DAY);
  const starts: Record<QuickRange, string> = {
    today,
    week: before({ days: 7 }),
    month: before({ months: 1 }),
    threeMonth: before({ months: 3 }),
    halfYear: before({ months: 6 }),
  };
  return { startDate: starts[type], endDate: today };
}

/** A quick range for pages that may stay open overnight: it goes on with the days. */
export const rollingRange = (quick: QuickRange, today: string): DateRange => ({ ...quickRange(quick, today), quick });

/** The dates of a range on a day. Those picked in the calendar stay. */
export const rangeOn = (today: string, range: DateRange): DateRange =>
  range.quick ? rollingRange(range.quick, today) : range;

/** The range with times: from the first second of its first day to the last second of its last. */
export const withTimes = ({ startDate, endDate }: DateRange): DateRange => ({
  startDate: startDate && `${startDate} 00:00:00`,
  endDate: endDate && `${endDate} 23:59:59`,
});
