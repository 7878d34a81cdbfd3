import { type BusinessUnit, TRADING_MINUTES_COUNT_MAP, TRADING_SESSIONS } from '@/config/markets';
import { startOfSession } from './tradingHours';

const MINUTE_MS = 60_000;

/** How many minutes of the day's trading are over: 0 at the opening, 120 throughout Shanghai's lunch break. */
export function timeToTradingMinutes(unit: BusinessUnit, instant: number): number {
  const elapsed = Math.floor((instant - startOfSession(unit, instant)) / MINUTE_MS);
  const sessions = TRADING_SESSIONS[unit];
  return sessions.reduce((sum, [opens, closes], index) => {
    const isLast = index === sessions.length - 1; // it has no end here: in winter the US close an hour later
    return sum + Math.max(0, Math.min(elapsed, isLast ? elapsed : closes) - opens);
  }, 0);
}

/** The place of a time on the line of its day. What lies behind the close belongs to it, except in US winters. */
export const minuteOnLine = (unit: BusinessUnit, instant: number): number =>
  Math.min(timeToTradingMinutes(unit, instant), unit === 'US' ? Infinity : TRADING_MINUTES_COUNT_MAP[unit] - 1);

/** How many places a day's line has: those of all trading minutes, and more where it went on longer. */
export const lineLength = (unit: BusinessUnit, minutes: readonly number[]): number =>
  Math.max(TRADING_MINUTES_COUNT_MAP[unit], ...minutes.map((minute) => minute + 1));
