/*
 * Loads the partial closings of a position and the calendar for its remaining days, on focus and
 * through `reload`. Both requests start together, and an answer is kept only if its turn is still
 * current.
 */
import { useState } from 'react';
import { useOnFocus } from '@/components/hooks/useOnFocus';
import { type OptionTrade, type UnwindEvent, unwindTradeEventApi } from '@/services/http/api/options';
import { createTurns } from '@/services/http/turns';
import { chinaNow } from '@/utils/chinaTime';
import { withoutSeparators } from '@/utils/number';
import { underlyingOf } from '../rules/positions';
import { loadCalendar, remainingDays } from '../rules/tradingDays';

/** Loads what the record of a position lacks: its partial closings and the remaining days. */
export function usePositionHistory(position: OptionTrade, account: string) {
  // React calls `createTurns` once, so all loads of this component share one `takeTurn`.
  const [takeTurn] = useState(createTurns);
  const [events, setEvents] = useState<readonly UnwindEvent[]>();
  const [hasFailed, setHasFailed] = useState(false);
  const [remaining, setRemaining] = useState<ReturnType<typeof remainingDays>>();

  const load = async () => {
    const { signal, isCurrent } = takeTurn();
    const { tradeId, counterpartyId = '', calendarIds } = position;
    const { dueDate } = underlyingOf(position);
    setHasFailed(false);
    // Not awaited yet, or the closings would have to wait for the calendar.
    const calendar = dueDate ? loadCalendar(account, calendarIds) : undefined;
    const closings = unwindTradeEventApi(
      { tradeIds: [tradeId], counterpartyIds: [counterpartyId] },
      { account, signal },
    );

    const { data } = await closings;
    if (isCurrent()) {
      // An empty list is a success; an answer without a list is a failure.
      if (Array.isArray(data?.data)) setEvents(withoutSeparators(data.data));
      else setHasFailed(true);
    }
    const days = await calendar;
    // Asked again, as a newer load may have begun meanwhile.
    if (isCurrent() && dueDate) setRemaining(remainingDays(dueDate, chinaNow().date, days));
  };
  useOnFocus(() => void load(), String(position.notional));
  // A failed reload isn't reported while earlier closings can be shown.
  return { events, hasFailed: hasFailed && !events, remaining, reload: load };
}
