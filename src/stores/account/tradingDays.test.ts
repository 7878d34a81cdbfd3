/*
 * Checks the day arithmetic against one small calendar that is passed in directly, then the
 * loading of calendars through a fake transport. The arithmetic needs no set-up. The loading test
 * needs logins and fake timers, and the list it loads stays in the module afterwards.
 */
import { clearStorage, startCapitalLogin, startTradeLogin } from '@/services/session';
import { fakeTransport, settled } from '@/services/transport/fakeTransport';
import { dayAfterTradingDays, loadCalendar, remainingDays } from './tradingDays';

/**
 * The 17th is in both lists, which shows that a holiday wins over a worked day.
 */
const calendar = {
  id: '1',
  calendarName: '默认交易日历',
  businessDays: [{ businessDay: '2026-03-14' }, { businessDay: '2026-03-17' }], // a Saturday, and a holiday
  holidays: [{ holiday: '2026-03-17' }],
};

it.each([
  ['2026-03-05', '2026-03-10'], // Thursday to Tuesday
  ['2026-03-12', '2026-03-16'], // over a Saturday that is worked
  ['2026-03-13', '2026-03-18'], // and over a Tuesday that is free
])('three trading days after %s: %s', (today, day) => {
  expect(dayAfterTradingDays(3, today, calendar)).toBe(day);
});

// Of the 7 days from the 12th to the 18th, Sunday the 15th and the holiday drop out, leaving 5. A
// due date in the past gives 0, not a negative count.
it.each([
  ['2026-03-12', { natural: 1, trading: 1 }],
  ['2026-03-18 15:00:00', { natural: 7, trading: 5 }],
  ['2026-03-01', { natural: 0, trading: 0 }],
])('from the twelfth to %s: %j', (dueDate, days) => {
  expect(remainingDays(dueDate, '2026-03-12', calendar)).toEqual(days);
});

it('counts every day when the clocks of the phone skip midnight', () => {
  expect(remainingDays('2026-04-27', '2026-04-24', calendar)).toEqual({ natural: 4, trading: 2 });
});

it('counts all days without a calendar, and calls none of them a trading day', () => {
  expect(dayAfterTradingDays(3, '2026-02-27')).toBe('2026-03-02');
  expect(remainingDays('2026-04-10', '2026-03-12')).toEqual({ natural: 30 });
});

it('finds the calendar whose id is the same number, and otherwise the default one', async () => {
  jest.useFakeTimers();
  const requests = fakeTransport();
  await clearStorage();
  await startCapitalLogin({ token: 'user', expiredAt: 4e9 });
  await startTradeLogin('A', { token: 'A', expiredAt: 4e9 });
  const loaded = loadCalendar({ account: 'A' }, 2);
  await settled();
  await requests[0]?.answer(200, [calendar, { id: '2', calendarName: '港股' }]);
  expect(await loaded).toMatchObject({ calendarName: '港股' });
  // Resolves from the list already held, while its own new request is still unanswered.
  expect(await loadCalendar({ account: 'A' })).toEqual(calendar);
});
