import { act, renderHook } from '@testing-library/react-native';
import type { BankAccountRecord } from '@/services/http/api/bankCards';
import { fakeSockets } from '@/services/realtime/fakeSockets';
import type { FundEvent } from '@/services/realtime/frames';
import { startCapitalLogin } from '@/services/session';
import { fakeTransport } from '@/services/transport/fakeTransport';
import { useAccountStore } from '@/stores/account';
import { useAppStore } from '@/stores/app';
import { useFundChannel } from '.';
import { groupByCurrency, useGetAccountBank } from './useGetAccountBank';

beforeAll(() => startCapitalLogin({ token: 'user token', expiredAt: Math.floor(Date.now() / 1000) + 7200 }));

it('keeps the cards of a party until there is a newer list, and shows them for no other', async () => {
  jest.useFakeTimers();
  const requests = fakeTransport();
  const { result, rerender } = renderHook(({ party }: { party: string }) => useGetAccountBank(party), {
    initialProps: { party: 'P' },
  });
  const answer = async (status: number, body: unknown) => {
    await act(() => jest.advanceTimersByTimeAsync(0));
    await act(async () => requests.at(-1)?.answer(status, body));
    return result.current.accountBankList.length;
  };
  expect(await answer(200, [{ bankAccountId: '1' }])).toBe(1);
  for (const [status, body] of [[500], [200, '<html>']] as const) {
    act(() => void result.current.getAccountBankListHandle('P'));
    expect(await answer(status, body)).toBe(1);
  }
  rerender({ party: 'Q' });
  expect(await answer(500, {})).toBe(0);
});

it('follows the selected trade account on the fund channel, and fills the store with what comes', async () => {
  jest.useFakeTimers();
  const sockets = fakeSockets();
  const pass = () => act(() => jest.advanceTimersByTimeAsync(0));
  useAppStore.setState({ userInfo: { username: 'U' } });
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

it('offers a card in use under each of its currencies; one without any hides no other', () => {
  const card = (id: string, enabled: boolean, availableCurrency?: string[]) =>
    ({ bankAccountId: id, enabled, availableCurrency }) as BankAccountRecord;
  const cards = [card('1', true), card('2', true, ['CNY', 'USD']), card('3', false, ['CNY'])];
  expect(groupByCurrency(cards)).toEqual({ CNY: [cards[1]], HKD: [], USD: [cards[1]] });
});
