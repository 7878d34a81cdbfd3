import { type BusinessUnit, TRADING_SESSIONS as SESSIONS } from '@/config/markets';
import { addDays, chinaDay, isWeekday, MINUTE, previousWeekday, startOfDay } from './days';

const opensAt = (unit: BusinessUnit) => SESSIONS[unit][0]?.[0] ?? 0;
const closesAt = (unit: BusinessUnit) => SESSIONS[unit].at(-1)?.[1] ?? 0;

/** The ends of a day's trading minutes in ms, after the opening auction's own stamp: 241 for Shanghai. */
export function minuteStamps(unit: BusinessUnit, day: string) {
  const midnight = startOfDay(day);
  const stamps = [midnight + opensAt(unit) * MINUTE];
  for (const [opens, closes] of SESSIONS[unit])
    for (let minute = opens + 1; minute <= closes; minute++) stamps.push(midnight + minute * MINUTE);
  return stamps;
}

export interface MarketMoment {
  /** The latest day that has begun trading. */
  day: string;
  /** Which of its minute stamps is running or was the last. */
  minute: number;
  /** Whether prices move now. */
  open: boolean;
  /** 1 trading, 4 closed, 5 not yet open. */
  status: 1 | 4 | 5;
}

/**
 * Where a market stands. "Always open" lets prices move by night and at weekends, for daily work:
 * they then move the last minute of the latest day.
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
  const atLunch = !open && elapsed < closesAt(unit);
  const opensToday = !open && begun !== chinaDay(now) && isWeekday(chinaDay(now));
  return { day, minute, open, status: open || atLunch ? 1 : opensToday ? 5 : 4 };
}

/** When an order given now ends by itself: at the close of the running or else of the next trading day. */
export function endOfOrderDay(unit: BusinessUnit, now: number, alwaysOpen: boolean) {
  if (alwaysOpen) return startOfDay(addDays(chinaDay(now), 1));
  let day = addDays(chinaDay(now), -1); // an American day may have begun yesterday
  while (!isWeekday(day) || startOfDay(day) + closesAt(unit) * MINUTE <= now) day = addDays(day, 1);
  return startOfDay(day) + closesAt(unit) * MINUTE;
}

/** The lunch break's bounds in ms; without one both are the day's end. */
export function lunchBreak(unit: BusinessUnit, day: string) {
  const [morning, afternoon] = SESSIONS[unit];
  const begins = morning?.[1] ?? 0;
  return { begins: startOfDay(day) + begins * MINUTE, ends: startOfDay(day) + (afternoon?.[0] ?? begins) * MINUTE };
}
