import { type BusinessUnit, TRADING_MINUTES_COUNT_MAP, TRADING_SESSIONS } from '@/config/markets';
import { startOfSession } from './tradingHours';

const MINUTE_MS = 60_000;

/** The trading minutes since the opening: 0 at the opening, 120 throughout Shanghai's lunch break. */
export function timeToTradingMinutes(unit: BusinessUnit, instant: number): number {
  const elapsed = Math.floor((instant - startOfSession(unit, instant)) / MINUTE_MS);
  const sessions = TRADING_SESSIONS[unit];
  return sessions.reduce((sum, [opens, closes], index) => {
    const isLast = index === sessions.length - 1; // no cap: in winter the US close an hour later
    return sum + Math.max(0, Math.min(elapsed, isLast ? elapsed : closes) - opens);
  }, 0);
}

/** The last minute of a day. The US have none here, since they close an hour later in winter. */
export const closingMinute = (unit: BusinessUnit): number =>
  unit === 'US' ? Infinity : TRADING_MINUTES_COUNT_MAP[unit] - 1;

/** The index of a time on its day's line. Times after the close count as the last minute. */
export const minuteOnLine = (unit: BusinessUnit, instant: number): number =>
  Math.min(timeToTradingMinutes(unit, instant), closingMinute(unit));

/** The number of points on a day's line: all trading minutes, or more when trading went on longer. */
export const lineLength = (unit: BusinessUnit, minutes: readonly number[]): number =>
  Math.max(TRADING_MINUTES_COUNT_MAP[unit], ...minutes.map((minute) => minute + 1));
