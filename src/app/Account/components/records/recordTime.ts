import type { DateRange } from '@/components/AnimatedCalendar';
import { toChinaTime } from '@/utils/chinaTime';

/** The time of an application in China, as "YYYY-MM-DD HH:mm:ss". */
export const recordTime = (text: string | undefined): string => inChina(text) ?? '--';

/** Most times have no time zone and are China's already. Parsing them as the phone's local time would shift them. */
function inChina(text: string | undefined): string | undefined {
  const [, date, time] = /^(\d{4}-\d{2}-\d{2})(?:[T ](\d{2}:\d{2}(?::\d{2})?))?/.exec(text ?? '') ?? [];
  if (!text || !date) return undefined;
  if (time && /(Z|[+-]\d{2}:?\d{2})$/.test(text)) {
    const instant = Date.parse(text.replace(' ', 'T')); // phones only parse the format with a "T"
    if (Number.isNaN(instant)) return undefined;
    const there = toChinaTime(instant);
    return `${there.date} ${there.time}`;
  }
  return time ? `${date} ${time}` : date;
}

/** Includes both days. Records without a time are always included, and without a range all records are. */
export function isWithin({ startDate, endDate }: DateRange, time: string | undefined): boolean {
  const day = inChina(time)?.slice(0, 10);
  return !startDate || !endDate || !day || (day >= startDate && day <= endDate);
}
