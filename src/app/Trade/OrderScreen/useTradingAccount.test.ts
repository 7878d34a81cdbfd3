/*
 * Follows one trading account hook through a whole session: the selected account is in settlement,
 * another one takes its place, its details fail and are reloaded, and the customer then picks a
 * third. The steps build on each other, so their order matters.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { TradeAccountRecord } from '@/services/http/api/accounts';
import { getTrsPartyCode, startCapitalLogin, startTradeLogin } from '@/services/session';
import { fakeTransport, type SentRequest, settled } from '@/services/transport/fakeTransport';
import { useAccountStore } from '@/stores/account';
import { useTradingAccount } from './useTradingAccount';

/**
 * Only A is in settlement, so B is the first account that can be offered.
 */
const accounts = ['A', 'B', 'C'].map(
  (partyCode) =>
    ({
      partyCode,
      partyName: partyCode,
      accountStatus: partyCode === 'A' ? 'SETTLING' : 'NORMAL',
    }) as TradeAccountRecord,
);
let requests: SentRequest[];
/**
 * Answers the newest request whose path has this ending, so that after a reload the repeated
 * request is meant and not the failed one. Settling before it lets the request go out, and after
 * it lets the hook take in the answer.
 */
const answer = (end: string, status: number, body?: unknown) =>
  act(async () => {
    await settled();
    await requests.findLast(({ path }) => path.endsWith(end))?.answer(status, body);
    await settled();
  });

it('trades with the selected account, and selects another one when that is in settlement', async () => {
  jest.useFakeTimers();
  jest.spyOn(console, 'warn').mockImplementation();
  requests = fakeTransport();
  // In seconds, two hours from now.
  const expiredAt = Math.floor(Date.now() / 1000) + 7200;
  await startCapitalLogin({ token: 'user', expiredAt });
  for (const { partyCode } of accounts) await startTradeLogin(partyCode, { token: partyCode, expiredAt });
  useAccountStore.getState().selectTradeAccount(accounts[0] ?? null);

  const { result } = renderHook(() => useTradingAccount());
  expect(result.current).toMatchObject({ account: undefined, accountsState: 'loading' });
  await answer('order-account/list', 200, accounts);
  expect(result.current.offered.map(({ partyCode }) => partyCode)).toEqual(['B', 'C']);
  expect(result.current).toMatchObject({ account: { partyCode: 'B' }, detailState: 'loading' });
  expect(await getTrsPartyCode()).toBe('B'); // the trade password is that of the account that trades

  await answer('order-account/detail', 500);
  expect(result.current.detailState).toBe('failed');
  act(() => void result.current.reload());
  await answer('order-account/detail', 200, { ...accounts[1], swapTradeOrderVariety: [] });
  expect(result.current.detailState).toBe('loaded');

  act(() => result.current.pick('C'));
  await answer('order-account/list', 200, accounts);
  // The loaded details of B must not count for C.
  expect(result.current).toMatchObject({ account: { partyCode: 'C' }, detailState: 'loading' });
});
