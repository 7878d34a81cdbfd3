import AsyncStorage from '@react-native-async-storage/async-storage';
import { act, renderHook } from '@testing-library/react-native';
import type { OrderCalcBody } from '@/services/http/api/orders';
import { setCurrentTradeAccount, startCapitalLogin, startTradeLogin } from '@/services/session';
import { fakeTransport, type SentRequest, settled } from '@/services/transport/fakeTransport';
import { useCheckTradePassword, useGetSubAccountToken, useOrderCalc } from './requestHooks';

let requests: SentRequest[];
const expiredAt = 4e9;

beforeEach(async () => {
  jest.useFakeTimers();
  await AsyncStorage.clear();
  requests = fakeTransport();
  await startCapitalLogin({ token: 'token', expiredAt });
});

const answer = (index: number, body: unknown) => act(async () => requests[index]?.answer(200, body));

it('calculates at once for each order, and shows nothing of another instrument', async () => {
  const { result } = renderHook(useOrderCalc);
  const calculate = async (order: Partial<OrderCalcBody>) => {
    act(() => void result.current.fetchOrderCalcHandle({ partyCode: 'A', ...order } as OrderCalcBody));
    await act(settled);
  };
  await calculate({ instrumentId: 'X', price: 1 });
  await calculate({ instrumentId: 'X', price: 2 });
  await answer(1, { buyableQuantity: 2 });
  await answer(0, { buyableQuantity: 1 });
  expect(result.current).toMatchObject({ calcContent: { buyableQuantity: 2 }, calcLoading: false });
  expect(await result.current.currentCalcFetch).toEqual({ buyableQuantity: 2 });

  await calculate({ instrumentId: 'Y' });
  expect(result.current).toMatchObject({ calcContent: {}, calcLoading: true });
});

it('asks about the trade password of the selected account', async () => {
  await startTradeLogin('A', { token: 'trade token', expiredAt });
  await setCurrentTradeAccount({ partyCode: 'A' });
  const { result } = renderHook(() => {
    const { trsToken } = useGetSubAccountToken();
    return useCheckTradePassword({ accountType: 'trs', trsToken, init: true });
  });
  await act(settled);
  expect(requests.map(({ headers }) => headers.Authorization)).toEqual(['Bearer trade token']);
  await answer(0, { payPasswordEmpty: true, message: '暂无交易密码' });
  expect(result.current).toMatchObject({ payPasswordEmpty: true, payPasswordEmptyMessage: '暂无交易密码' });
});
