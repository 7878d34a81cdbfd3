import { type BusinessUnit, TRADING_SESSIONS as SESSIONS } from '@/config/markets';
import { addDays, chinaDay, isWeekday, MINUTE, previousWeekday, startOfDay } from './days';

const opensAt = (unit: BusinessUnit) => SESSIONS[unit][0]?.[0] ?? 0;
const closesAt = (unit: BusinessUnit) => SESSIONS[unit].at(-1)?.[1] ?? 0;

/**
 * The times of a day's minute bars in ms: the opening auction, then the end of each trading minute; 241 for Shanghai.
 */
export function minuteStamps(unit: BusinessUnit, day: string) {
  const midnight = startOfDay(day);
  const stamps = [midnight + opensAt(unit) * MINUTE];
  for (const [opens, closes] of SESSIONS[unit])
    for (let minute = opens + 1; minute <= closes; minute++) stamps.push(midnight + minute * MINUTE);
  return stamps;
}

export interface MarketMoment {
  /** The latest day whose trading has begun. */
  day: string;
  /** The index of the running (or last) minute bar. */
  minute: number;
  /** Whether the market trades now. */
  open: boolean;
  /** 1 trading, 4 closed, 5 not yet open. */
  status: 1 | 4 | 5;
}

/**
 * The present state of a market. With `alwaysOpen` prices also move at night and at weekends, in the last minute of the
 * latest day.
 */
export function marketMoment(unit: BusinessUnit, now: number, alwaysOpen: boolean): MarketMoment {
  const begun = chinaDay(now - opensAt(unit) * MINUTE);
  const day = alwaysOpen || isWeekday(begun) ? begun : previousWeekday(begun);
  const elapsed = Math.floor((now - startOfDay(day)) / MINUTE);

  let minute = 0;
  let open = false;
  for (const [opens, closes] of SESSIONS[unit]) {
    if (elapsed >= closes) minute += closes - opens;
    else if (elapsed >= opens) {
      minute += elapsed - opens + 1;
      open = true;
    }
  }
  if (alwaysOpen) return { day, minute, open: true, status: 1 };
  const isBeforeClose = elapsed < closesAt(unit); // the lunch break counts as trading
  if (open || isBeforeClose) return { day, minute, open, status: 1 };
  const opensToday = begun !== chinaDay(now) && isWeekday(chinaDay(now));
  return { day, minute, open, status: opensToday ? 5 : 4 };
}

/** When an order placed now expires: at the close of the present or next trading day. */
export function endOfOrderDay(unit: BusinessUnit, now: number, alwaysOpen: boolean) {
  if (alwaysOpen) return startOfDay(addDays(chinaDay(now), 1));
  let day = addDays(chinaDay(now), -1); // a US session may have begun yesterday
  while (!isWeekday(day) || startOfDay(day) + closesAt(unit) * MINUTE <= now) day = addDays(day, 1);
  return startOfDay(day) + closesAt(unit) * MINUTE;
}

/** Start and end of the lunch break in ms; without one both are the end of the day. */
export function lunchBreak(unit: BusinessUnit, day: string) {
  const [morning, afternoon] = SESSIONS[unit];
  const begins = morning?.[1] ?? 0;
  return { begins: startOfDay(day) + begins * MINUTE, ends: startOfDay(day) + (afternoon?.[0] ?? begins) * MINUTE };
}
