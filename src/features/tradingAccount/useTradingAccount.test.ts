/*
 * Runs the hook with the real account store over a fake transport, so a test decides when each
 * request is answered and with what. The first test is one long story: the selected account, the
 * account the hook remembers and the count of `onReplaced` calls carry over from step to step, so
 * its steps can't be reordered. Account states change through list answers, direct store updates
 * and a logout, and the expectations then check which account the form ends up with and whether a
 * notice came with it.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { TradeAccountRecord } from '@/services/http/api/accounts';
import { getTrsPartyCode, logoutTrs, startCapitalLogin, startTradeLogin } from '@/services/session';
import { fakeTransport, type SentRequest, settled } from '@/services/transport/fakeTransport';
import { selectedPartyCode, useAccountStore } from '@/stores/account';
import { news } from '@/stores/realtime/news';
import { useTradingAccount } from './useTradingAccount';

/**
 * Read at each render, so a change takes effect only with the next `rerender`. Jest lets a mock
 * factory refer to an outer variable only if its name begins with "mock".
 */
let mockIsFocused = true;
jest.mock('@react-navigation/native', () => {
  const { useEffect } = jest.requireActual('react');
  return { useFocusEffect: (effect: () => void) => useEffect(effect, [effect]), useIsFocused: () => mockIsFocused };
});

/**
 * At first A can't trade because of its status, and the form below doesn't suit B, which leaves C.
 */
const accounts = ['A', 'B', 'C'].map(
  (partyCode) =>
    ({
      partyCode,
      partyName: partyCode,
      accountStatus: partyCode === 'A' ? 'SETTLING' : 'NORMAL',
    }) as TradeAccountRecord & { partyCode: string },
);
let requests: SentRequest[];
/**
 * Answers the latest request with this ending, because a reload may have sent the same path again.
 * The first wait lets pending work send its request, the second lets the answer reach the hook.
 */
const answer = (end: string, status: number, body?: unknown) =>
  act(async () => {
    await settled();
    await requests.findLast(({ path }) => path.endsWith(end))?.answer(status, body);
    await settled();
  });

it('trades with the selected account; when that is in settlement and nothing is being sent, a suitable one replaces it', async () => {
  jest.useFakeTimers();
  jest.spyOn(console, 'warn').mockImplementation();
  requests = fakeTransport();
  const expiredAt = Math.floor(Date.now() / 1000) + 7200;
  await startCapitalLogin({ token: 'user', expiredAt });
  // An account is offered only if it is NORMAL and logged in, so each one needs its own login
  // here.
  for (const { partyCode } of accounts) await startTradeLogin(partyCode, { token: partyCode, expiredAt });
  useAccountStore.getState().selectTradeAccount(accounts[0] ?? null);

  const onReplaced = jest.fn();
  const form = { suits: ({ partyCode }: TradeAccountRecord) => partyCode !== 'B', onReplaced };
  const { result, rerender } = renderHook(useTradingAccount, { initialProps: { ...form, isSending: false } });
  expect(result.current).toMatchObject({ account: undefined, accountsState: 'loading' });
  // A is selected but not offered, so the hook takes C, the first offered account that suits. It
  // knew no account before, so this first choice counts as no replacement and gives no notice.
  await answer('order-account/list', 200, accounts);
  expect(result.current.offered.map(({ partyCode }) => partyCode)).toEqual(['B', 'C']);
  expect(result.current).toMatchObject({ account: { partyCode: 'C' }, detailState: 'loading', notice: undefined });
  expect(await getTrsPartyCode()).toBe('C'); // the trade password is that of the account that trades

  act(() => news.emit({ topic: 'NOW' }));
  await act(settled);
  expect(result.current.detailState).toBe('loading'); // the first request was replaced, it hasn't failed
  await answer('order-account/detail', 500);
  expect(result.current.detailState).toBe('failed');
  act(() => void result.current.reload());
  // An empty array still counts as a loaded detail; only undefined means that nothing has come.
  await answer('order-account/detail', 200, { ...accounts[2], swapTradeOrderVariety: [] });
  expect(result.current.detailState).toBe('loaded');

  // Puts the named accounts in settlement and all others back to NORMAL, then announces it. The
  // clock is fake, so timers run only when it is advanced.
  const settle = (...settling: string[]) =>
    act(async () => {
      const accountStatus = (partyCode: string) => (settling.includes(partyCode) ? 'SETTLING' : 'NORMAL');
      useAccountStore.setState({
        trsAccountList: accounts.map((one) => ({ ...one, accountStatus: accountStatus(one.partyCode) })),
      });
      news.emit({ topic: 'ACCOUNT_STATUS_UPDATE', data: [] });
      await jest.advanceTimersByTimeAsync(3000);
    });
  // C stays offered despite its settlement because it is the account being sent for.
  rerender({ ...form, isSending: true });
  await settle('A', 'C');
  expect(result.current).toMatchObject({
    account: { partyCode: 'C' },
    offered: [{ partyCode: 'B' }, { partyCode: 'C' }],
  });
  mockIsFocused = false; // after sending, another page has opened
  rerender({ ...form, isSending: false });
  await act(settled);
  expect(selectedPartyCode(useAccountStore.getState())).toBe('C');
  expect(onReplaced).not.toHaveBeenCalled();
  mockIsFocused = true;
  // With focus back, the replacement that was held up takes place. Only B can trade now; the form
  // doesn't suit it, but the first offered account is the last resort.
  rerender({ ...form, isSending: false });
  await act(settled);
  expect(result.current).toMatchObject({ account: { partyCode: 'B' }, notice: '原账户暂不可用，已切换为B' });
  // Now A and C can trade and both suit, so the first in the list wins: A, the second replacement.
  const others = accounts.map((one) => ({ ...one, accountStatus: one.partyCode === 'B' ? 'SETTLING' : 'NORMAL' }));
  await answer('order-account/list', 200, others);
  expect(result.current).toMatchObject({ account: { partyCode: 'A' }, notice: '原账户暂不可用，已切换为A' });
  expect(onReplaced).toHaveBeenCalledTimes(2);

  // The customer's own choice clears the notice and isn't reported as a replacement.
  act(() => result.current.pick('C'));
  expect(result.current).toMatchObject({ account: { partyCode: 'C' }, detailState: 'loading', notice: undefined });
  expect(onReplaced).toHaveBeenCalledTimes(2);

  await settle();
  // C no longer suits, yet stays while it can trade, since the form already has it. Only the
  // logout forces a change, and then A, selected by the store, is passed over for B.
  rerender({ ...form, suits: ({ partyCode }: TradeAccountRecord) => partyCode === 'B', isSending: false });
  await act(() => logoutTrs('C')); // the store then selects the first account
  await act(settled);
  expect(result.current).toMatchObject({ account: { partyCode: 'B' }, notice: '原账户暂不可用，已切换为B' });
  expect(onReplaced).toHaveBeenCalledTimes(3);
});

it('takes the permissions from the list if the detail has come without them', async () => {
  requests = fakeTransport();
  const expiredAt = Math.floor(Date.now() / 1000) + 7200;
  await startCapitalLogin({ token: 'next user', expiredAt });
  await startTradeLogin('D', { token: 'D', expiredAt });
  const account = { partyCode: 'D', partyName: 'D', accountStatus: 'NORMAL' };
  const varieties = [{ marketType: 'A_SHARE', orderVarieties: ['STOCK'] }];
  useAccountStore.getState().selectTradeAccount(account as TradeAccountRecord);

  const { result } = renderHook(() => useTradingAccount({ suits: () => true, isSending: false }));
  await answer('order-account/list', 200, [{ ...account, swapTradeOrderVariety: varieties }]);
  // The listed permissions alone don't make the detail loaded; they only fill a gap once it has
  // been answered.
  expect(result.current).toMatchObject({ account, detailState: 'loading' });
  await answer('order-account/detail', 200, { ...account, swapTradeOrderVariety: null });
  expect(result.current).toMatchObject({ detail: { swapTradeOrderVariety: varieties }, detailState: 'loaded' });
  act(() => news.emit({ topic: 'NOW' }));
  // An empty array is an answer too, so it isn't replaced by the listed permissions as null was.
  await answer('order-account/detail', 200, { ...account, swapTradeOrderVariety: [] });
  expect(result.current.detail.swapTradeOrderVariety).toEqual([]);
});
