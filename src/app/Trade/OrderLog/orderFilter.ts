import { chinaToday, type DateRange, rangeOn } from '@/components/AnimatedCalendar/range';
import type { Id } from '@/utils/id';

/** The values of the filter bar. */
export interface OrderFilter {
  dateRange: DateRange;
  /** One of `OrderStatusForLog`. */
  statusFilter: string;
}

/** The query for the server today, without filters that aren't set. */
export function toQuery({ dateRange, statusFilter }: OrderFilter, partyCode: Id) {
  const { startDate, endDate } = rangeOn(chinaToday(), dateRange);
  return {
    partyCodes: [partyCode],
    ...(startDate && { orderDateStart: startDate }),
    ...(endDate && { orderDateEnd: endDate }),
    ...(statusFilter !== 'all' && { orderStatus: [statusFilter] }),
  };
}
