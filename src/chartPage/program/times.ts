import { TickMarkType, type Time, type UTCTimestamp } from 'lightweight-charts';
import { toChinaTime } from '@/utils/chinaTime';

const CHINA_OFFSET_SECONDS = 8 * 3600;

/** The library counts in seconds and takes every time for UTC, so a minute in China is given as the same minute in UTC. */
export const toLibraryTime = (time: number | string) =>
  (typeof time === 'number' ? time / 1000 + CHINA_OFFSET_SECONDS : Date.parse(time) / 1000) as UTCTimestamp;

/** "03/12" for the date of a day, "03/12 10:31" for a minute. */
export function minuteText(milliseconds: number) {
  const { date, time } = toChinaTime(milliseconds);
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
