import { TickMarkType, type Time, type UTCTimestamp } from 'lightweight-charts';
import { toChinaTime } from '@/utils/chinaTime';

const DAY_SECONDS = 24 * 3600;
const CHINA_OFFSET_SECONDS = 8 * 3600;

/**
 * The library counts in seconds and takes every time for UTC, so a minute in China is given as the same minute in UTC,
 * and a whole day as its midnight.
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

/** A label on the time axis; the library tells what begins there. */
export function tickText(time: Time, type: TickMarkType): string {
  const text = new Date((time as number) * 1000).toISOString();
  if (type === TickMarkType.Year) return text.slice(0, 4);
  if (type === TickMarkType.Month) return text.slice(0, 7);
  if (type === TickMarkType.DayOfMonth) return text.slice(5, 10).replace('-', '/');
  return text.slice(11, 16);
}
