import { fromChinaTime, toChinaTime } from './chinaTime';

const DAY_MS = 24 * 3600 * 1000;

interface DayRange {
  startTime: number;
  /** Now for today, else the last millisecond of the day. */
  endTime: number;
  label: string;
  /** YYYY-MM-DD */
  date: string;
}

/** Today and the four calendar days before it, latest first. */
export function getFiveDayRanges(): DayRange[] {
  const now = Date.now();
  const today = fromChinaTime({ date: toChinaTime(now).date, time: '00:00:00' });
  return ['今天', '昨天', '前2天', '前3天', '前4天'].map((label, daysAgo) => {
    const startTime = today - daysAgo * DAY_MS;
    return { startTime, endTime: Math.min(now, startTime + DAY_MS - 1), label, date: toChinaTime(startTime).date };
  });
}
