import type { ChartBar } from '@/config/charts';
import { type BusinessUnit, TRADING_SESSIONS } from '@/config/markets';
import { startOfSession } from '@/utils/tradingHours';
import { closingMinute, minuteOnLine } from '@/utils/tradingMinutes';
import { foldBars } from './bars';

const MINUTE_MS = 60_000;

/**
 * The time at which so many trading minutes have passed. The end of the morning session is given as the start of the
 * afternoon's.
 */
export function tradingMinutesToTime(unit: BusinessUnit, minutes: number, instant: number): number {
  const sessions = TRADING_SESSIONS[unit];
  let start = 0;
  let left = minutes;
  for (const [index, [opens, closes]] of sessions.entries()) {
    start = opens;
    if (left < closes - opens || index === sessions.length - 1) break;
    left -= closes - opens;
  }
  return startOfSession(unit, instant) + (start + left) * MINUTE_MS;
}

/** The number of the period of `length` minutes that contains a time. The opening minute is number 0. */
const periodNumber = (unit: BusinessUnit, instant: number, length: number) =>
  Math.ceil(minuteOnLine(unit, instant) / length);

/**
 * The end of the period of `length` minutes that contains a time; it is the time of the period's bar. The opening
 * minute has a bar of its own, and the last period ends with the day.
 */
export const getMinutePeriodEndTime = (unit: BusinessUnit, instant: number, length: number): number =>
  tradingMinutesToTime(unit, Math.min(periodNumber(unit, instant, length) * length, closingMinute(unit)), instant);

/** The time of the first one-minute bar in the same period. */
export const getMinutePeriodStartTime = (unit: BusinessUnit, instant: number, length: number): number =>
  tradingMinutesToTime(unit, Math.max((periodNumber(unit, instant, length) - 1) * length + 1, 0), instant);

/** Merges one-minute bars into bars of `length` minutes. */
export function foldMinutes(unit: BusinessUnit, minutes: ChartBar[], length: number): ChartBar[] {
  const periods = new Map<number, ChartBar[]>();
  for (const bar of minutes) {
    const openTime = getMinutePeriodEndTime(unit, bar.openTime, length);
    periods.set(openTime, [...(periods.get(openTime) ?? []), bar]);
  }
  return [...periods].flatMap(([openTime, bars]) => {
    const folded = foldBars(bars);
    return folded ? { ...folded, openTime } : [];
  });
}
