import { type BusinessUnit, MARKET_CLOSE_TIME_MAP, MARKET_OPEN_TIME_MAP } from '@/config/markets';
import { CHINA_OFFSET_MS, fromChinaTime, toChinaTime } from './chinaTime';

const DAY_MS = 24 * 3600 * 1000;

const runsPastMidnight = (unit: BusinessUnit) => MARKET_CLOSE_TIME_MAP[unit] < MARKET_OPEN_TIME_MAP[unit];

/** Counts trading days by the date of their opening: a US session runs past midnight in China. */
export function sessionDay(unit: BusinessUnit, instant: number): number {
  const start = runsPastMidnight(unit) ? DAY_MS / 2 : 0;
  return Math.floor((instant + CHINA_OFFSET_MS - start) / DAY_MS);
}

/** The trading day as a date, YYYY-MM-DD. */
export const sessionDate = (unit: BusinessUnit, instant: number): string =>
  new Date(sessionDay(unit, instant) * DAY_MS).toISOString().slice(0, 10);

/** The midnight from which the minutes of a trading day are counted. */
export const startOfSession = (unit: BusinessUnit, instant: number): number =>
  sessionDay(unit, instant) * DAY_MS - CHINA_OFFSET_MS;

/** From the opening to the close, the lunch break included. Public holidays are not known here. */
export function isMarketOpen(unit: BusinessUnit, instant: number): boolean {
  const moment = toChinaTime(instant);
  const weekday = new Date(sessionDay(unit, instant) * DAY_MS).getUTCDay();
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
