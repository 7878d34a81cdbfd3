import type { DateRange } from '@/components/AnimatedCalendar';
import { toChinaTime } from '@/utils/chinaTime';

/** When something was applied for, as "YYYY-MM-DD HH:mm:ss" in China. */
export const recordTime = (text: string | undefined): string => inChina(text) ?? '--';

/** Most times come without a zone: those are China's already, and reading them as the phone's would move them. */
function inChina(text: string | undefined): string | undefined {
  const [, date, time] = /^(\d{4}-\d{2}-\d{2})(?:[T ](\d{2}:\d{2}(?::\d{2})?))?/.exec(text ?? '') ?? [];
  if (!text || !date) return undefined;
  if (time && /(Z|[+-]\d{2}:?\d{2})$/.test(text)) {
    const instant = Date.parse(text.replace(' ', 'T')); // the phone reads no other form
    if (Number.isNaN(instant)) return undefined;
    const there = toChinaTime(instant);
    return `${there.date} ${there.time}`;
  }
  return time ? `${date} ${time}` : date;
}

/** Both days included. Without a range, and without a time that could be outside, a record counts. */
export function isWithin({ startDate, endDate }: DateRange, time: string | undefined): boolean {
  const day = inChina(time)?.slice(0, 10);
  return !startDate || !endDate || !day || (day >= startDate && day <= endDate);
}
