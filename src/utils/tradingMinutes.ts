import { type BusinessUnit, TRADING_SESSIONS } from '@/config/markets';
import { fromChinaTime, toChinaTime } from './chinaTime';
import { sessionDate } from './tradingHours';

const MINUTE_MS = 60_000;

const startOfSession = (unit: BusinessUnit, instant: number) =>
  fromChinaTime({ date: sessionDate(unit, toChinaTime(instant)), time: '00:00:00' });

/** How many minutes of the day's trading are over: 0 at the opening, 120 throughout Shanghai's lunch break. */
export function timeToTradingMinutes(unit: BusinessUnit, instant: number): number {
  const elapsed = Math.floor((instant - startOfSession(unit, instant)) / MINUTE_MS);
  const sessions = TRADING_SESSIONS[unit];
  return sessions.reduce((sum, [opens, closes], index) => {
    const isLast = index === sessions.length - 1; // it has no end here: in winter the US close an hour later
    return sum + Math.max(0, Math.min(elapsed, isLast ? elapsed : closes) - opens);
  }, 0);
}
