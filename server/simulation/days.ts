import { fromChinaTime, toChinaTime } from '@/utils/chinaTime';

export const MINUTE = 60_000;
export const DAY = 24 * 60 * MINUTE;

/** Days are texts "YYYY-MM-DD" and mean days in China. */
export const chinaDay = (epochMs: number) => toChinaTime(epochMs).date;
export const startOfDay = (day: string) => fromChinaTime({ date: day, time: '00:00:00' });
export const addDays = (day: string, count: number) => chinaDay(startOfDay(day) + count * DAY);

/** The same day of the month `count` months on, or that month's last day. */
export function addMonths(day: string, count: number) {
  const [year = 0, month = 1, date = 1] = day.split('-').map(Number);
  const result = new Date(Date.UTC(year, month + count, 0));
  result.setUTCDate(Math.min(date, result.getUTCDate()));
  return result.toISOString().slice(0, 10);
}

export const isWeekday = (day: string) => ![0, 6].includes(new Date(`${day}T00:00:00Z`).getUTCDay());

export function previousWeekday(day: string) {
  let previous = addDays(day, -1);
  while (!isWeekday(previous)) previous = addDays(previous, -1);
  return previous;
}

/** The day itself, or the Monday after it. */
export function weekdayFrom(day: string) {
  let next = day;
  while (!isWeekday(next)) next = addDays(next, 1);
  return next;
}
