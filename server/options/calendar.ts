import type { TradingCalendar } from '@/services/http/api/options';
import { areaState, type Context } from '../context';
import { addDays, isWeekday, weekdayFrom } from '../simulation/days';

export const TRADING_CALENDAR_ID = 'CAL-DEFAULT';

/** A weekday soon after the start that is a public holiday. */
const publicHoliday = areaState(({ clock }) => weekdayFrom(addDays(clock.day(), 6)));

/** The years in the calendar: one back and two ahead. */
export function tradingCalendar(context: Context): TradingCalendar {
  const days = Array.from({ length: 3 * 365 }, (_, index) => addDays(context.clock.day(), index - 365));
  const isBusinessDay = (day: string) => isWeekday(day) && day !== publicHoliday(context);
  return {
    id: TRADING_CALENDAR_ID,
    calendarName: '默认交易日历',
    businessDays: days.filter(isBusinessDay).map((businessDay) => ({ businessDay })),
    holidays: days.filter((day) => !isBusinessDay(day)).map((holiday) => ({ holiday })),
  };
}
