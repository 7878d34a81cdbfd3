import { chinaToday, type DateRange, rangeOn } from '@/components/AnimatedCalendar/range';
import type { Id } from '@/utils/id';

/** The values of the filter bar. */
export interface OrderFilter {
  dateRange: DateRange;
  /** One of `OrderStatusForLog`. */
  statusFilter: string;
}

/** Servers may know partly cancelled orders only as cancelled ones, so the app finds them among all orders. */
export const isForPartlyCancelled = ({ statusFilter }: OrderFilter): boolean => statusFilter === 'PartiallyCanceled';

/** The query for the server today, without filters that aren't set. */
export function toQuery(filter: OrderFilter, partyCode: Id) {
  const { dateRange, statusFilter } = filter;
  const { startDate, endDate } = rangeOn(chinaToday(), dateRange);
  return {
    partyCodes: [partyCode],
    ...(startDate && { orderDateStart: startDate }),
    ...(endDate && { orderDateEnd: endDate }),
    ...(statusFilter !== 'all' && !isForPartlyCancelled(filter) && { orderStatus: [statusFilter] }),
  };
}
