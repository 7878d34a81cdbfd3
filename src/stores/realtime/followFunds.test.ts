/*
 * Follows one customer through login, account selection, a pushed order, a lost connection, a
 * token renewal and logout. News is recorded in the order of its arrival and removed after each
 * check, so every expectation covers only the steps since the one before.
 */
import { changes } from '@/services/http/changes';
import { fakeSockets } from '@/services/realtime/fakeSockets';
import { webSocketManager } from '@/services/realtime/webSocketManager';
import { refresh, startCapitalLogin } from '@/services/session';
import { fakeTransport } from '@/services/transport/fakeTransport';
import { useAccountStore } from '@/stores/account';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import { announceChanges } from './announceChanges';
import { followFunds } from './followFunds';
import { news } from './news';

const pass = (milliseconds = 0) => jest.advanceTimersByTimeAsync(milliseconds);

it('keeps the store up to date while a customer is logged in, and tells the pages of everything else', async () => {
  jest.useFakeTimers();
  for (const name of ['error', 'warn'] as const) jest.spyOn(console, name).mockImplementation();
  const sockets = fakeSockets();
  const tokens = { token: 'user token', refreshToken: 'r', expiredAt: Math.floor(Date.now() / 1000) + 7200 };
  await startCapitalLogin(tokens);
  const told: [topic: string, orders: number][] = [];
  // Records the number of orders in the store at the moment of the news, which shows whether the
  // store was updated first.
  news.on(({ topic }) => told.push([topic, useAccountStore.getState().entrustedList.length]));
  const removers = [announceChanges(), followFunds()];
  await pass();
  // Without a login status and a user name there is nothing to subscribe to, so no socket is
  // opened.
  expect(sockets).toHaveLength(0);

  useGlobalStore.setState({ loginStatus: true });
  useAppStore.setState({ userInfo: { username: 'U' } });
  await pass();
  sockets[0]?.open();
  await pass();
  useAccountStore.getState().selectTradeAccount({ partyCode: 'A' });
  useAccountStore.setState({ entrustedApiReady: true });
  await pass();
  // Selecting an account sends a second subscription over the same socket; the first had no
  // account to name.
  expect(sockets[0]?.subscriptions.map(({ orderAccounts }) => orderAccounts)).toEqual([undefined, ['A']]);
  sockets[0]?.receive({ topic: 'ORDER_UPDATE', data: [{ orderId: '1', partyCode: 'A' }] });
  expect(told.splice(0)).toEqual([
    ['START', 0],
    ['ORDER_UPDATE', 1], // the store has the order by then
  ]);

  // Gives NOW at once and LATER after 3 and 10 seconds. The third LATER comes from the failing
  // socket, and GAP from the next one that opens.
  changes.emit();
  await pass(10_000);
  sockets[0]?.fail();
  await pass(1000);
  sockets[1]?.open();
  await pass();
  expect(told.splice(0).map(([topic]) => topic)).toEqual(['NOW', 'LATER', 'LATER', 'LATER', 'GAP']);

  const requests = fakeTransport();
  const stopChannels = webSocketManager.initialize();
  void refresh('capital');
  await pass();
  await requests[0]?.answer(200, { ...tokens, token: 'renewed' });
  expect(told.map(([topic]) => topic)).toEqual(['START']); // what has failed may load again

  useGlobalStore.setState({ loginStatus: false });
  await pass(60_000);
  // 3 is the CLOSED state of a WebSocket: after the logout the connection must end, not be opened
  // again.
  expect(sockets.at(-1)?.readyState).toBe(3);
  for (const remove of removers) remove();
  stopChannels();
});
