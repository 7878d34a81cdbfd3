import type { DateRange } from '@/components/AnimatedCalendar';
import type { OmsOrder } from '@/services/http/api/orders';
import { chinaNow } from '@/utils/chinaTime';

/** As the filter bar reports it. */
export interface OrderFilter {
  dateRange: DateRange;
  /** One of `OrderStatusForLog`. */
  statusFilter: string;
}

/** What is not chosen is not sent. */
export const toQuery = ({ dateRange: { startDate, endDate }, statusFilter }: OrderFilter, partyCode: string) => ({
  partyCodes: [partyCode],
  ...(startDate && { orderDateStart: startDate }),
  ...(endDate && { orderDateEnd: endDate }),
  ...(statusFilter !== 'all' && { orderStatus: [statusFilter] }),
});

/** Whether the server would list an order of today under this filter. */
export function wouldList({ dateRange: { startDate, endDate }, statusFilter }: OrderFilter, order: OmsOrder): boolean {
  const today = chinaNow().date;
  if ((startDate && startDate > today) || (endDate && endDate < today)) return false;
  // For the server an order is cancelled, whether or not a part of it had traded.
  const isPart = order.orderStatus === 'PartiallyCanceled' && statusFilter === 'Canceled';
  return statusFilter === 'all' || statusFilter === order.orderStatus || isPart;
}
