import { chinaToday, type DateRange, rangeOn } from '@/components/AnimatedCalendar/range';

/** The dates of a range in a query for cash flows that is sent now. */
export function flowDates(dateRange: DateRange) {
  const { startDate: dateFrom, endDate: dateTo } = rangeOn(chinaToday(), dateRange);
  return { dateFrom, dateTo };
}
