/*
 * Runs the fund channel hook inside a page, against fake sockets and timers. One test follows an
 * order event from the socket through the store to the page's callback; the other cuts the
 * connection and records which pages poll, and which reload when it is back. Both need the login
 * and the user name set beforehand, since the hook has no subscription parameters without a user
 * name.
 */
import { act, renderHook } from '@testing-library/react-native';
import { InPage } from '@/navigation/InPage';
import { fakeSockets } from '@/services/realtime/fakeSockets';
import type { FundEvent } from '@/services/realtime/frames';
import { globalTaskScheduler } from '@/services/realtime/taskScheduler';
import { startCapitalLogin } from '@/services/session';
import { useAccountStore } from '@/stores/account';
import { useAppStore } from '@/stores/app';
import { useFundChannel } from '.';

const pass = (milliseconds = 0) => act(() => jest.advanceTimersByTimeAsync(milliseconds));

beforeEach(async () => {
  jest.useFakeTimers();
  for (const name of ['error', 'warn'] as const) jest.spyOn(console, name).mockImplementation();
  await startCapitalLogin({ token: 'user token', expiredAt: Math.floor(Date.now() / 1000) + 7200 });
  useAppStore.setState({ userInfo: { username: 'U' } });
});

it('subscribes for the selected trade account, and applies the events to the store', async () => {
  const sockets = fakeSockets();
  const onEvent = jest.fn(() => useAccountStore.getState().entrustedList.length);
  const page = renderHook(() => useFundChannel({ onEvent, onGap: () => {}, onPoll: () => {} }), { wrapper: InPage });
  await pass();
  sockets[0]?.open();
  await pass();
  act(() => useAccountStore.getState().selectTradeAccount({ partyCode: 'A' }));
  await pass();
  // The first subscription went out before an account was selected, so it names none; the
  // selection adds a second one for A.
  expect(sockets[0]?.subscriptions.map(({ orderAccounts }) => orderAccounts)).toEqual([undefined, ['A']]);
  const event = { topic: 'ORDER_UPDATE', data: [{ orderId: '1', partyCode: 'A' }] } as FundEvent;
  act(() => sockets[0]?.receive(event));
  expect(onEvent).toHaveReturnedWith(1);
  page.unmount();
  await pass();
});

it('lets every page poll while there is no connection, and reload once when it opens', async () => {
  const sockets = fakeSockets();
  globalTaskScheduler.start();
  const loads: string[] = [];
  // A poll is logged in lower case and a reload after a gap in upper case, so one array tells both
  // the page and the reason.
  const loadAs = (name: string) => ({
    onGap: () => loads.push(name.toUpperCase()),
    onPoll: () => loads.push(name),
  });
  const pages = renderHook(
    () => {
      useFundChannel(loadAs('a'));
      useFundChannel(loadAs('b'));
    },
    { wrapper: InPage },
  );
  await pass();
  sockets.at(-1)?.fail();
  await pass(7000);
  // Taking the entries out with splice lets the next check see only what was loaded since.
  expect(loads.splice(0).sort()).toEqual(['a', 'b']);
  await pass(6000);
  expect(loads.splice(0).sort()).toEqual(['a', 'b']);
  sockets.at(-1)?.open();
  await pass(12_000);
  // Twelve seconds would have been enough for further polls, so the two capitals alone show that
  // polling has stopped.
  expect(loads).toEqual(['A', 'B']);
  pages.unmount();
  globalTaskScheduler.stop();
});
