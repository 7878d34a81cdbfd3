import { useState } from 'react';
import { useOnFocus } from '@/components/hooks/useOnFocus';
import type { OptionTrade, TradingCalendar } from '@/services/http/api/options';
import { chinaNow } from '@/utils/chinaTime';
import { underlyingOf } from '../rules/positions';
import { loadCalendar, remainingDays } from '../rules/tradingDays';

/** The days until the position is due. Undefined until the calendar has been loaded, or that has failed. */
export function useRemainingDays(position: OptionTrade, account: string) {
  const { calendarIds } = position;
  const { dueDate } = underlyingOf(position);
  const [loaded, setLoaded] = useState<{ calendar?: TradingCalendar }>();
  useOnFocus(() => void loadCalendar(account, calendarIds).then((calendar) => setLoaded({ calendar })), calendarIds);
  return dueDate && loaded ? remainingDays(dueDate, chinaNow().date, loaded.calendar) : undefined;
}
