import AsyncStorage from '@react-native-async-storage/async-storage';
import { act, renderHook } from '@testing-library/react-native';
import type { OrderCalcBody } from '@/services/http/api/orders';
import { setCurrentTradeAccount, startCapitalLogin, startTradeLogin } from '@/services/session';
import { fakeTransport, type SentRequest, settled } from '@/services/transport/fakeTransport';
import { useCheckTradePassword, useOrderCalc } from './requestHooks';

let requests: SentRequest[];
const expiredAt = 4e9;

beforeEach(async () => {
  jest.useFakeTimers();
  await AsyncStorage.clear();
  requests = fakeTransport();
  await startCapitalLogin({ token: 'token', expiredAt });
});

const answer = (index: number, body: unknown) => act(async () => requests[index]?.answer(200, body));

it('shows the newest calculation, even when an older one is answered last', async () => {
  const { result } = renderHook(useOrderCalc);
  for (const price of [1, 2]) act(() => void result.current.fetchOrderCalcHandle({ price } as OrderCalcBody));
  await act(settled);
  await answer(1, { buyableQuantity: 2 });
  await answer(0, { buyableQuantity: 1 });
  expect(result.current).toMatchObject({ calcContent: { buyableQuantity: 2 }, calcLoading: false });

  act(() => void result.current.fetchOrderCalcHandle({} as OrderCalcBody));
  await act(settled);
  expect(result.current.calcLoading).toBe(true);
  await answer(2, {});
  expect(result.current).toMatchObject({ calcContent: { buyableQuantity: 2 }, calcLoading: false });
});

it('asks about the trade password of the selected account', async () => {
  await startTradeLogin('A', { token: 'trade token', expiredAt });
  await setCurrentTradeAccount({ partyCode: 'A' });
  const { result } = renderHook(() => useCheckTradePassword({ accountType: 'trs', init: true }));
  await act(settled);
  expect(requests.map(({ headers }) => headers.Authorization)).toEqual(['Bearer trade token']);
  await answer(0, { payPasswordEmpty: true, message: '暂无交易密码' });
  expect(result.current).toMatchObject({ payPasswordEmpty: true, payPasswordEmptyMessage: '暂无交易密码' });
});
