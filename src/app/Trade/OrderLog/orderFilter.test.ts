/*
 * Checks how the values of the filter bar become the server's query: an unset filter leaves no key
 * behind, and a quick range moves on with the current day.
 */
import { rollingRange } from '@/components/AnimatedCalendar/range';
import { toQuery } from './orderFilter';

const anyDay = { startDate: null, endDate: null };

it("omits filters that aren't set", () => {
  expect(toQuery({ dateRange: anyDay, statusFilter: 'all' }, 'A')).toEqual({ partyCodes: ['A'] });
  const dateRange = { startDate: '2026-03-01', endDate: '2026-03-08' };
  expect(toQuery({ dateRange, statusFilter: 'Canceled' }, 'A')).toEqual({
    partyCodes: ['A'],
    orderDateStart: '2026-03-01',
    orderDateEnd: '2026-03-08',
    orderStatus: ['Canceled'],
  });
  expect(toQuery({ dateRange: anyDay, statusFilter: 'PartiallyCanceled' }, 'A')).toEqual({ partyCodes: ['A'] });
});

it('goes on with the days for a quick range', () => {
  // In UTC it is still 8 March (16:00:01), so the expected end of 9 March also proves that the day
  // is taken in China's time.
  jest.useFakeTimers({ now: new Date('2026-03-09T00:00:01+08:00') });
  const dateRange = rollingRange('week', '2026-03-08');
  expect(toQuery({ dateRange, statusFilter: 'all' }, 'A')).toMatchObject({
    orderDateStart: '2026-03-02',
    orderDateEnd: '2026-03-09',
  });
});
