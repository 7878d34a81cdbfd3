/*
 * Drives the option list hook through a fake transport, from the selected account and the pushed
 * news to the requests sent and the rows shown. The tests share the account store and the array of
 * sent requests, which the setup renews after clearing the storage. A request stays open until a
 * test answers it, so the state before, between and after answers can be checked. Time is faked as
 * well, because reloads wait, failed loads are repeated and some queries depend on the day.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useRefresh } from '@/components/hooks/useRefresh';
import { Toast, useToastStore } from '@/components/Toast';
import type { TradeAccountRecord } from '@/services/http/api/accounts';
import { setFailureNotifier } from '@/services/http/failures';
import type { FundEvent } from '@/services/realtime/frames';
import { clearStorage, startCapitalLogin, startTradeLogin } from '@/services/session';
import { fakeTransport, type SentRequest, settled } from '@/services/transport/fakeTransport';
import { useAccountStore } from '@/stores/account';
import { news } from '@/stores/realtime/news';
import { outdated } from '@/stores/realtime/reloads';
import { optionListKey } from '../optionLists';
import { useOptionList } from './useOptionList';

// Without a navigator there is no focus, so a focus effect runs here as a plain effect. React is
// required inside the factory because Jest hoists the mock above the imports.
jest.mock('@react-navigation/native', () => {
  const { useEffect } = jest.requireActual('react');
  return { useFocusEffect: (effect: () => void) => useEffect(effect, [effect]) };
});

/**
 * The expiry is in seconds and lies in the year 2096, beyond every date the tests set. The name in
 * the token later shows in the Authorization header which account a request was made for.
 */
const login = (name: string) => ({ token: `${name} token`, expiredAt: 4e9 });
const select = (partyCode: string) =>
  act(async () => {
    useAccountStore.getState().selectTradeAccount({ partyCode } as TradeAccountRecord);
    await settled();
  });
/**
 * Waits three seconds after the news, since the reload it causes doesn't have to start at once.
 */
const push = (topic: FundEvent['topic']) =>
  act(async () => {
    news.emit({ topic, data: [] });
    await jest.advanceTimersByTimeAsync(3000);
  });

let requests: SentRequest[];
const lists = () => requests.filter(({ path }) => path.endsWith('broker-orders/list'));
/**
 * Answers the newest list request only; older ones stay as they are.
 */
const answer = (status: number, body?: unknown) => act(async () => lists().at(-1)?.answer(status, body));
const orders = (...list: object[]) => ({ payLoad: { list } });

beforeEach(async () => {
  jest.useFakeTimers();
  for (const method of ['log', 'warn'] as const) jest.spyOn(console, method).mockImplementation();
  setFailureNotifier(Toast.fail);
  useToastStore.setState({ toast: null });
  await clearStorage(); // also ends what the lists know from the last test
  requests = fakeTransport();
  await startCapitalLogin(login('user'));
  for (const name of ['A', 'B']) await startTradeLogin(name, login(name));
  await select('A');
});

it('reloads at a push, and loads another list for another account, but nothing while it is hidden', async () => {
  const sent = () => lists().map(({ url, headers }) => [headers.Authorization, url.split('status=')[1]]);
  const page = renderHook(
    ({ isShown }: { isShown: boolean }) => useOptionList('orders', { today: true, status: 'ORDERED' }, { isShown }),
    { initialProps: { isShown: true } },
  );
  await act(settled);
  await answer(200, orders());
  // Emptied in place, because the transport goes on adding to this same array.
  requests.length = 0;

  // News about enquiries doesn't concern the orders, so nothing is sent.
  await push('OPTION_ENQUIRY_REFRESH');
  expect(sent()).toEqual([]);
  await push('OPTION_ORDER_REFRESH');
  expect(sent()).toEqual([['Bearer A token', 'ORDERED']]);
  // The thousands separator is gone from the stored row: 1,000.00 becomes 1000.00.
  await answer(200, orders({ id: '1', orderNotional: '1,000.00' }));
  expect(page.result.current.rows).toEqual([{ id: '1', orderNotional: '1000.00' }]);

  // The account is part of the key under which rows are stored, so A's rows vanish at once instead
  // of showing under B until its answer comes.
  await select('B');
  expect(page.result.current.rows).toBeUndefined();
  expect(sent().at(-1)).toEqual(['Bearer B token', 'ORDERED']);

  await answer(200, orders());
  requests.length = 0;
  jest.setSystemTime(Date.now() + 24 * 3600 * 1000); // the day has ended
  page.rerender({ isShown: true });
  await act(settled);
  // A query for today gets a new key with the new day, so yesterday's empty list no longer counts
  // as an answer and a load starts.
  expect([page.result.current.rows, sent()]).toEqual([undefined, [['Bearer B token', 'ORDERED']]]);

  page.rerender({ isShown: false });
  requests.length = 0;
  await push('OPTION_ORDER_REFRESH');
  expect(sent()).toEqual([]);
});

it('shows the rows of the last run and its own ones also after failures, with a notice', async () => {
  const query = { today: true };
  const keep = (...rows: object[]) =>
    act(async () => useAccountStore.setState({ optionRows: { [optionListKey('orders', 'A', query)]: rows } }));
  await keep(); // there may be orders since then
  const { result } = renderHook(() => useOptionList('orders', query));
  await act(settled);
  const shown = () => [result.current.hasFailed, result.current.rows];
  // An empty list kept from the last run is treated as unknown, while kept rows are shown before
  // any answer.
  expect(shown()).toEqual([false, undefined]);
  await keep({ id: 'old' });
  expect(shown()).toEqual([false, [{ id: 'old' }]]);
  // Each failure is followed by a longer pause, 3, 6 and then 12 seconds, within which the next
  // attempt is sent.
  for (const pause of [3000, 6000, 12_000]) {
    await answer(500);
    await act(() => jest.advanceTimersByTimeAsync(pause));
  }
  expect([...shown(), outdated.getState().size]).toEqual([true, [{ id: 'old' }], 1]);
  await push('OPTION_ORDER_REFRESH');
  await answer(200, orders({ id: 'new' }));
  expect(shown()).toEqual([false, [{ id: 'new' }]]);
  await push('OPTION_ORDER_REFRESH');
  // A 2xx status isn't enough: a body that holds no list counts as a failure, and the rows already
  // there stay.
  await answer(200, '<html>');
  expect(shown()).toEqual([true, [{ id: 'new' }]]);
});

it('finds the positions due soon by trading days, also after midnight and without an answer about the calendar', async () => {
  jest.setSystemTime(new Date('2026-03-05T23:59:57+08:00')); // a Thursday
  const ending = (end: string) => requests.filter(({ path }) => path.endsWith(end));
  const dueDates = () => ending('findTradePaged').map(({ body }) => JSON.parse(String(body)).dueDateTo);
  const { result } = renderHook(() => useOptionList('positions', { due: 'soon' }));
  await act(settled);
  const calendar = { id: '1', calendarName: '默认交易日历' };
  await act(async () => ending('list-all-calendars-details').at(-1)?.answer(200, [calendar]));
  await act(async () =>
    ending('findTradePaged')
      .at(-1)
      ?.answer(200, { data: { page: [{ tradeId: '1' }] } }),
  );
  // Three trading days after Thursday the 5th is Tuesday the 10th, as Friday, Monday and Tuesday
  // count and the weekend doesn't.
  expect([result.current.rows, dueDates()]).toEqual([[{ tradeId: '1' }], ['2026-03-10']]);

  // Midnight comes three seconds in. From Friday the 6th the third trading day is Wednesday the
  // 11th, so the list is requested again with that date.
  await act(() => jest.advanceTimersByTimeAsync(6000));
  expect(dueDates()).toEqual(['2026-03-10', '2026-03-11']);
});

it('is empty without a selected account, and requests nothing', async () => {
  act(() => useAccountStore.getState().selectTradeAccount(null));
  const { result } = renderHook(() => useOptionList('orders', { today: true }));
  await act(settled);
  expect([result.current, lists()]).toMatchObject([{ rows: [], hasFailed: false }, []]);
});

// A refusal inside a 200 is told in the server's own words, and an unreadable body or a 404 with
// the general notice. An empty list, a null list and a null body all mean that there are no rows,
// so nothing is told.
it.each([
  ['alone', 200, { error: '系统清算中' }, '系统清算中'],
  ['alone', 200, '<html>', '刷新失败，请稍后重试'],
  ['alone', 404, {}, '刷新失败，请稍后重试'],
  ['alone', 200, orders(), undefined],
  ['alone', 200, 'null', undefined],
  ['alone', 200, { payLoad: { list: null } }, undefined],
  ['while the app returns from the background', 200, { error: '系统清算中' }, '系统清算中'],
])('a refresh by the customer %s, answered with %s %j, tells %s', async (circumstances, status, body, text) => {
  const { result } = renderHook(() => useRefresh(useOptionList('orders', { today: true }).reload));
  await act(settled);
  await answer(200, orders());
  // Not awaited, since the run ends only after the answer given below.
  act(() => void result.current.run());
  await act(settled);
  // This news asks for a reload while the customer's own is still open; the refusal must be told
  // all the same.
  if (circumstances !== 'alone') act(() => news.emit({ topic: 'NOW' }));
  await act(settled);
  await answer(status, body);
  expect([result.current.pending, useToastStore.getState().toast?.content]).toEqual([false, text]);
});
