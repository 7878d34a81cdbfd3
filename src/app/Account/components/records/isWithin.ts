import type { DateRange } from '@/components/AnimatedCalendar';
import { recordTime } from '@/utils/chinaTime';

/** Includes both days. Records without a time are always included, and without a range all records are. */
export function isWithin({ startDate, endDate }: DateRange, time: string | undefined): boolean {
  const day = recordTime(time, '').slice(0, 10);
  return !startDate || !endDate || !day || (day >= startDate && day <= endDate);
}
