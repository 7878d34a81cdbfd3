import type { OmsOrder } from '@/services/http/api/orders';
import { toQuery, wouldList } from './orderFilter';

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
});

it.each([
  ['New', 'all', '2026-03-09', true],
  ['New', 'New', null, true],
  ['New', 'Canceled', null, false],
  ['PartiallyCanceled', 'Canceled', null, true],
  ['PartiallyCanceled', 'PartiallyCanceled', null, true],
  ['Canceled', 'PartiallyCanceled', null, false],
  ['New', 'all', '2026-03-08', false], // in China it is already the 9th
])('a new order "%s" matches the filter "%s" up to %s: %s', (orderStatus, statusFilter, endDate, isListed) => {
  jest.useFakeTimers({ now: new Date('2026-03-08T17:00:00Z') });
  const filter = { dateRange: { startDate: endDate && '2026-03-01', endDate }, statusFilter };
  expect(wouldList(filter, { orderStatus } as OmsOrder)).toBe(isListed);
  if (endDate) expect(wouldList(filter, { orderStatus, tradeDate: '2026-03-08' } as OmsOrder)).toBe(true);
});
