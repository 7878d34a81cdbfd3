/*
 * Turns a server time into words by trying minutes, hours and days in turn, then weeks, then a
 * date in China time.
 */
import { parseServerTime, toChinaTime } from '@/utils/chinaTime';
import { dayjs } from '@/utils/dayjs';

const DAY_MS = 86_400_000;
/**
 * Must stay ascending: each limit equals one of the next unit, so no gap opens between them.
 */
const UNITS = [
  { ms: 60_000, limit: 60, text: '分钟前' },
  { ms: 3_600_000, limit: 24, text: '小时前' },
  { ms: DAY_MS, limit: 7, text: '天前' },
];

/** How long ago this was; after a month its date, and '' when the time is invalid. */
export function formatRelativeTime(time: string | null | undefined, now = Date.now()): string {
  const instant = parseServerTime(time ?? '');
  if (Number.isNaN(instant)) return '';
  // A time ahead of the phone's clock counts as age 0.
  const age = Math.max(0, now - instant);
  for (const { ms, limit, text: unit } of UNITS) {
    const count = Math.floor(age / ms);
    if (count >= limit) continue;
    // Only minutes get here.
    if (count < 1) return '刚刚';
    return ms === DAY_MS && count === 1 ? '昨天' : `${count}${unit}`;
  }
  const days = Math.floor(age / DAY_MS);
  return days < 30 ? `${Math.floor(days / 7)}周前` : dayjs(toChinaTime(instant).date).format('YYYY年M月D日');
}
