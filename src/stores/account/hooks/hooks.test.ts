import { act, renderHook } from '@testing-library/react-native';
import type { BankAccountRecord } from '@/services/http/api/bankCards';
import type { OrderCalcBody } from '@/services/http/api/orders';
import { startCapitalLogin } from '@/services/session';
import { fakeTransport } from '@/services/transport/fakeTransport';
import { useOrderCalc } from '.';
import { groupByCurrency } from './useGetAccountBank';

it('calculates for the newest form only, and keeps a result until there is a better one', async () => {
  jest.useFakeTimers();
  jest.spyOn(console, 'log').mockImplementation();
  const requests = fakeTransport();
  await startCapitalLogin({ token: 'user token', expiredAt: Math.floor(Date.now() / 1000) + 7200 });
  const { result, unmount } = renderHook(() => useOrderCalc());
  const ask = () => act(async () => void result.current.fetchOrderCalcHandle({} as OrderCalcBody));
  const answer = (index: number, body: unknown) => act(async () => requests[index]?.answer(200, body));

  await ask();
  await ask();
  await answer(0, { buyableQuantity: 100 });
  expect(result.current).toMatchObject({ calcLoading: true, calcContent: {} });
  await answer(1, { buyableQuantity: 200 });
  expect(result.current).toMatchObject({ calcLoading: false, calcContent: { buyableQuantity: 200 } });
  expect(await result.current.currentCalcFetch).toEqual({ buyableQuantity: 200 });

  await ask();
  await answer(2, {});
  expect(result.current).toMatchObject({ calcLoading: false, calcContent: { buyableQuantity: 200 } });

  await ask();
  const pending = result.current.currentCalcFetch;
  unmount();
  expect(await pending).toBeNull();
});

it('offers a card in use under each of its currencies; one without any hides no other', () => {
  const card = (id: string, enabled: boolean, availableCurrency?: string[]) =>
    ({ bankAccountId: id, enabled, availableCurrency }) as BankAccountRecord;
  const cards = [card('1', true), card('2', true, ['CNY', 'USD']), card('3', false, ['CNY'])];
  expect(groupByCurrency(cards)).toEqual({ CNY: [cards[1]], HKD: [], USD: [cards[1]] });
});
