import { useState } from 'react';
import type { OptionTrade } from '@/services/http/api/options';
import { loadCalendar, type RemainingDays, remainingDays } from '@/stores/account/tradingDays';
import { useReloads } from '@/stores/realtime/useReloads';
import { chinaNow } from '@/utils/chinaTime';
import type { Id } from '@/utils/id';
import { dayOf } from '../rules/dates';
import { underlyingOf } from '../rules/positions';

/**
 * The days until the position is due. Undefined until the calendar has been loaded, after that has failed, and without a
 * readable date.
 */
export function useRemainingDays(position: OptionTrade, account: Id): RemainingDays | undefined {
  const { calendarIds } = position;
  const dueDate = dayOf(underlyingOf(position).dueDate);
  const [days, setDays] = useState<RemainingDays>();
  useReloads(
    async () => {
      const calendar = await loadCalendar({ account }, calendarIds);
      setDays(dueDate ? remainingDays(dueDate, chinaNow().date, calendar) : undefined);
      return calendar !== undefined;
    },
    { subject: `${dueDate} ${calendarIds}` },
  );
  return days;
}
