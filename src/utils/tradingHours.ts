import { type BusinessUnit, MARKET_CLOSE_TIME_MAP, MARKET_OPEN_TIME_MAP } from '@/config/markets';
import { type ChinaTime, fromChinaTime, toChinaTime } from './chinaTime';

const DAY_MS = 24 * 3600 * 1000;

const runsPastMidnight = (unit: BusinessUnit) => MARKET_CLOSE_TIME_MAP[unit] < MARKET_OPEN_TIME_MAP[unit];

/** The trading day of a moment, as the date of its opening: a US session runs past midnight in China. */
export function sessionDate(unit: BusinessUnit, { date, time }: ChinaTime): string {
  if (!runsPastMidnight(unit) || time >= '12:00:00') return date;
  return toChinaTime(fromChinaTime({ date, time }) - DAY_MS).date;
}

/** The midnight from which the minutes of a trading day are counted. */
export const startOfSession = (unit: BusinessUnit, instant: number): number =>
  fromChinaTime({ date: sessionDate(unit, toChinaTime(instant)), time: '00:00:00' });

/** From the opening to the close, the lunch break included. Public holidays are not known here. */
export function isMarketOpen(unit: BusinessUnit, instant: number): boolean {
  const moment = toChinaTime(instant);
  const weekday = new Date(sessionDate(unit, moment)).getUTCDay();
  const hasOpened = moment.time >= MARKET_OPEN_TIME_MAP[unit];
  const isBeforeClose = moment.time < MARKET_CLOSE_TIME_MAP[unit];
  const isWithin = runsPastMidnight(unit) ? hasOpened || isBeforeClose : hasOpened && isBeforeClose;
  return isWithin && weekday > 0 && weekday < 6;
}

/** The instant of a quote, which only has a time of day: the day is chosen so that it is nearest to `now`. */
export function instantOfQuote(quoteTimestamp: string, now: number): number {
  const today = fromChinaTime({ date: toChinaTime(now).date, time: quoteTimestamp });
  return today - Math.round((today - now) / DAY_MS) * DAY_MS;
}
