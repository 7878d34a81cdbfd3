/*
 * Runs `useOptionList` against the real account store and a fake transport, and follows one
 * rendered list through a push, a change of account, the end of the day and being hidden. The
 * steps build on each other: each answers or clears the earlier requests, so that the next check
 * sees only its own. Time is faked, so delays pass only when the test advances them.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { TradeAccountRecord } from '@/services/http/api/accounts';
import type { FundEvent } from '@/services/realtime/frames';
import { startCapitalLogin, startTradeLogin } from '@/services/session';
import { fakeTransport, settled } from '@/services/transport/fakeTransport';
import { useAccountStore } from '@/stores/account';
import { news } from '@/stores/realtime/news';
import { useOptionList } from './useOptionList';

// Stands in for a focused screen, as no navigator is rendered. React is required inside the
// factory because Jest hoists this call above the imports.
jest.mock('@react-navigation/native', () => {
  const { useEffect } = jest.requireActual('react');
  return { useIsFocused: () => true, useFocusEffect: (effect: () => void) => useEffect(effect, [effect]) };
});

const login = (name: string) => ({ token: `${name} token`, expiredAt: 4e9 });
/**
 * Waiting inside `act` lets the requests and renders that follow the selection finish before the
 * next check.
 */
const select = (partyCode: string) =>
  act(async () => {
    useAccountStore.getState().selectTradeAccount({ partyCode } as TradeAccountRecord);
    await settled();
  });

it('reloads at a push, and loads another list for another account, but nothing while it is hidden', async () => {
  jest.useFakeTimers();
  jest.spyOn(console, 'log').mockImplementation();
  const requests = fakeTransport();
  await startCapitalLogin(login('user'));
  for (const name of ['A', 'B']) await startTradeLogin(name, login(name));
  await select('A');
  // Pairs token and status, so one comparison shows for which account and which query a list was
  // requested.
  const sent = () =>
    requests
      .filter(({ path }) => path.endsWith('broker-orders/list'))
      .map(({ url, headers }) => [headers.Authorization, url.split('status=')[1]]);
  // Three seconds pass after the push, so a delayed reload is counted too, also where none is
  // expected.
  const push = (topic: FundEvent['topic']) =>
    act(async () => {
      news.emit({ topic, data: [] });
      await jest.advanceTimersByTimeAsync(3000);
    });

  const page = renderHook(
    ({ isShown }: { isShown: boolean }) => useOptionList('orders', { today: true, status: 'ORDERED' }, { isShown }),
    { initialProps: { isShown: true } },
  );
  await act(settled);
  await act(async () => requests.at(-1)?.answer(200, { payLoad: { list: [] } }));
  // Empties the array in place, since `sent` reads this same one; the first load must not count as
  // a reload.
  requests.length = 0;

  await push('OPTION_ENQUIRY_REFRESH');
  expect(sent()).toEqual([]);
  await push('OPTION_ORDER_REFRESH');
  expect(sent()).toEqual([['Bearer A token', 'ORDERED']]);
  await act(async () => requests.at(-1)?.answer(200, { payLoad: { list: [{ id: '1' }] } }));
  expect(page.result.current.rows).toEqual([{ id: '1' }]);

  // A's rows must vanish at once, before B's answer arrives, or they would pass for B's.
  await select('B');
  expect(page.result.current.rows).toBeUndefined();
  expect(sent().at(-1)).toEqual(['Bearer B token', 'ORDERED']);

  await act(async () => requests.at(-1)?.answer(200, { payLoad: { list: [] } }));
  requests.length = 0;
  // Passing time doesn't change the store, so the rerender is needed to make the selectors compute
  // the new day's key. The old rows then no longer belong to the list, and it is requested again.
  jest.setSystemTime(Date.now() + 24 * 3600 * 1000); // the day has ended
  page.rerender({ isShown: true });
  await act(settled);
  expect([page.result.current.rows, sent()]).toEqual([undefined, [['Bearer B token', 'ORDERED']]]);

  // Cleared after hiding, so whatever is counted next was caused by the push.
  page.rerender({ isShown: false });
  requests.length = 0;
  await push('OPTION_ORDER_REFRESH');
  expect(sent()).toEqual([]);
  page.unmount();
});
