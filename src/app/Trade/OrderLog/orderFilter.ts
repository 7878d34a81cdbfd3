import type { DateRange } from '@/components/AnimatedCalendar';

/** The values of the filter bar. */
export interface OrderFilter {
  dateRange: DateRange;
  /** One of `OrderStatusForLog`. */
  statusFilter: string;
}

/** The query for the server, without filters that aren't set. */
export const toQuery = ({ dateRange: { startDate, endDate }, statusFilter }: OrderFilter, partyCode: string) => ({
  partyCodes: [partyCode],
  ...(startDate && { orderDateStart: startDate }),
  ...(endDate && { orderDateEnd: endDate }),
  ...(statusFilter !== 'all' && { orderStatus: [statusFilter] }),
});
