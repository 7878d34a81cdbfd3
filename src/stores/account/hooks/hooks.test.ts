/*
 * Checks that the fund channel hook subscribes again once a trade account is selected, and that a
 * pushed order is in the account store before the page hears of it. Sockets and timers are fakes,
 * so pending work is flushed after each step that the next one depends on.
 */
import { act, renderHook } from '@testing-library/react-native';
import { fakeSockets } from '@/services/realtime/fakeSockets';
import type { FundEvent } from '@/services/realtime/frames';
import { startCapitalLogin } from '@/services/session';
import { useAccountStore } from '@/stores/account';
import { useAppStore } from '@/stores/app';
import { useFundChannel } from '.';

beforeAll(() => startCapitalLogin({ token: 'user token', expiredAt: Math.floor(Date.now() / 1000) + 7200 }));

it('follows the selected trade account on the fund channel, and fills the store with what comes', async () => {
  jest.useFakeTimers();
  const sockets = fakeSockets();
  const pass = () => act(() => jest.advanceTimersByTimeAsync(0));
  useAppStore.setState({ userInfo: { username: 'U' } });
  // Returns the length of the store's list at the moment of the call, so a 1 proves that the event
  // was applied first.
  const onEvent = jest.fn(() => useAccountStore.getState().entrustedList.length);
  const page = renderHook(() => useFundChannel({ onEvent, onGap: () => {} }));
  await pass();
  sockets[0]?.open();
  await pass();
  act(() => useAccountStore.getState().selectTradeAccount({ partyCode: 'A' }));
  await pass();
  expect(sockets[0]?.subscriptions.map(({ orderAccounts }) => orderAccounts)).toEqual([undefined, ['A']]);
  const event = { topic: 'ORDER_UPDATE', data: [{ orderId: '1', partyCode: 'A' }] } as FundEvent;
  act(() => sockets[0]?.receive(event));
  expect(onEvent).toHaveReturnedWith(1);
  page.unmount();
});
