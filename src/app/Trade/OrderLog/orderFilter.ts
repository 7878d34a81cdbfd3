import type { DateRange } from '@/components/AnimatedCalendar';
import { localDay } from '@/components/AnimatedCalendar/range';
import type { OmsOrder } from '@/services/http/api/orders';
import { chinaNow } from '@/utils/chinaTime';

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

/**
 * Whether a current order matches the filter, by the server's rules. After midnight in China, orders of the running US
 * session belong to the day before.
 */
export function wouldList({ dateRange: { startDate, endDate }, statusFilter }: OrderFilter, order: OmsOrder): boolean {
  const day = localDay(order.tradeDate) ?? chinaNow().date;
  if ((startDate && startDate > day) || (endDate && endDate < day)) return false;
  // The server's filter for cancelled orders includes partially filled ones.
  const isPart = order.orderStatus === 'PartiallyCanceled' && statusFilter === 'Canceled';
  return statusFilter === 'all' || statusFilter === order.orderStatus || isPart;
}
