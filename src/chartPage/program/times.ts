import type { UTCTimestamp } from 'lightweight-charts';
import { toChinaTime } from '@/utils/chinaTime';

const DAY_SECONDS = 24 * 3600;
const CHINA_OFFSET_SECONDS = 8 * 3600;

/**
 * The library expects seconds and shows every time as UTC, so a time in China is passed as if it were UTC, and a whole
 * day as its midnight.
 */
export function toLibraryTime(instant: number, isWholeDay: boolean) {
  const seconds = instant / 1000 + CHINA_OFFSET_SECONDS;
  return (isWholeDay ? seconds - (seconds % DAY_SECONDS) : seconds) as UTCTimestamp;
}

/** "03/12 10:31" */
export function minuteText(instant: number) {
  const { date, time } = toChinaTime(instant);
  return `${date.slice(5).replace('-', '/')} ${time.slice(0, 5)}`;
}
