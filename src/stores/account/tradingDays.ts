import { getCalendarListApi, type TradingCalendar } from '@/services/http/api/options';
import type { AccountOptions } from '@/services/http/types';
import { type Id, isSameId } from '@/utils/id';

// Days are "YYYY-MM-DD" texts of China. They are computed in UTC, since some phones skip an hour at midnight.

const DEFAULT_CALENDAR = '默认交易日历';
const DAY_MS = 86_400_000;
const addDays = (day: string, count: number) => new Date(Date.parse(day) + count * DAY_MS).toISOString().slice(0, 10);

/** The last ones loaded. They hardly change, so nothing waits for newer ones, which may fail to load. */
let calendars: readonly TradingCalendar[] = [];

/** Loads a calendar, or the default one for an unknown id. Undefined when that has never succeeded. */
export async function loadCalendar(options: AccountOptions, id?: Id): Promise<TradingCalendar | undefined> {
  const update = getCalendarListApi({ ...options, isQuiet: true }).then(({ data }) => {
    if (Array.isArray(data)) calendars = data;
  });
  if (calendars.length === 0) await update;
  return (
    calendars.find((one) => isSameId(one.id, id)) ?? calendars.find((one) => one.calendarName === DEFAULT_CALENDAR)
  );
}

/** Weekend days can be trading days; holidays never are. */
function tradingDaysOf({ businessDays, holidays }: TradingCalendar) {
  const worked = new Set(businessDays?.map(({ businessDay }) => businessDay));
  const free = new Set(holidays?.map(({ holiday }) => holiday));
  return (day: string) => !free.has(day) && (worked.has(day) || ![0, 6].includes(new Date(day).getUTCDay()));
}

/** The date this many trading days after today. Without a calendar all days count. */
export function dayAfterTradingDays(count: number, today: string, calendar?: TradingCalendar): string {
  if (!calendar) return addDays(today, count);
  const isTradingDay = tradingDaysOf(calendar);
  let day = today;
  for (let left = count; left > 0; ) {
    day = addDays(day, 1);
    if (isTradingDay(day)) left--;
  }
  return day;
}

export interface RemainingDays {
  natural: number;
  /** Unknown without a calendar. */
  trading?: number;
}

/** Includes both today and the last day. */
export function remainingDays(dueDate: string, today: string, calendar?: TradingCalendar): RemainingDays {
  const natural = Math.max(0, (Date.parse(dueDate.slice(0, 10)) - Date.parse(today)) / DAY_MS + 1);
  if (!calendar) return { natural };
  const days = Array.from({ length: natural }, (_, index) => addDays(today, index));
  return { natural, trading: days.filter(tradingDaysOf(calendar)).length };
}
