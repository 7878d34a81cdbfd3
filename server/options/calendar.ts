import type { TradingCalendar } from '@/services/http/api/options';
import { addDays, isWeekday } from '../simulation/days';

export const TRADING_CALENDAR_ID = 'CAL-DEFAULT';

/** A year back and two ahead; every weekday is a business day. */
export function tradingCalendar(today: string): TradingCalendar {
  const days = Array.from({ length: 3 * 365 }, (_, index) => addDays(today, index - 365));
  return {
    id: TRADING_CALENDAR_ID,
    calendarName: '默认交易日历',
    businessDays: days.filter(isWeekday).map((businessDay) => ({ businessDay })),
    holidays: days.filter((day) => !isWeekday(day)).map((holiday) => ({ holiday })),
  };
}
