import { useToastStore } from '@/components/Toast';
import type { TradeAccountRecord } from '@/services/http/api/accounts';
import type { OptionAnswer } from '@/services/http/api/records';
import type { ApiResult } from '@/services/http/types';
import { startCapitalLogin, startTradeLogin } from '@/services/session';
import { fakeTransport } from '@/services/transport/fakeTransport';
import { useAccountStore } from '@/stores/account';
import { useAppStore } from '@/stores/app';
import { reloadSmallestSizes, smallestSizeOf } from './minimumSize';
import { refreshOptionList } from './refreshOptionList';
import { sendOptionRequest } from './sendOptionRequest';

beforeEach(() => {
  jest.useFakeTimers();
  useToastStore.setState({ toast: null });
});

const success = (data: OptionAnswer | null): ApiResult<OptionAnswer> => ({ error: false, success: true, data });
const failure = { error: true, success: false, data: null };

it.each<[string, ApiResult<OptionAnswer>, string, string | undefined]>([
  ['accepted', success({}), 'accepted', undefined],
  ['refused in a successful answer', success({ error: '订单已成交' }), 'refused', '订单已成交'],
  ['refused and told by the client', { ...failure, status: 400, message: '参数错误' }, 'refused', undefined],
  ['not sent', { ...failure, noToastShown: true }, 'refused', '撤单失败，请重试'],
  [
    'refused without a reason',
    { ...failure, status: 409, noToastShown: true },
    'unknown',
    '未收到撤单结果，请稍后核对',
  ],
  ['answered by half a body', success(null), 'unknown', '未收到撤单结果，请稍后核对'],
  ['not answered', { ...failure, noToastShown: true, mayBeDone: true }, 'unknown', '未收到撤单结果，请稍后核对'],
  ['lost in the server', { ...failure, status: 502 }, 'unknown', '未收到撤单结果，请稍后核对'],
])('a cancellation that is %s', async (_, result, outcome, text) => {
  expect(await sendOptionRequest('cancellation', Promise.resolve(result))).toBe(outcome);
  expect(useToastStore.getState().toast?.content).toBe(text);
});

it('requests the minimum sizes once for all callers, and again after a failure', async () => {
  const requests = fakeTransport();
  await startCapitalLogin({ token: 'token', expiredAt: Math.floor(Date.now() / 1000) + 7200 });
  const settled = () => jest.advanceTimersByTimeAsync(0);
  const variables = useAppStore.getState().systemConfig.systemVariable;
  useAppStore.setState({ systemConfig: { systemVariable: { ...variables, OPTION_MIN_EXECUTE_NOTIONAL: 80 } } });

  reloadSmallestSizes();
  const first = Promise.all([smallestSizeOf('VANILLA'), smallestSizeOf('SNOW_BALL')]);
  await settled();
  expect(requests).toHaveLength(1);
  await requests[0]?.answer(500, {});
  expect(await first).toEqual([80, 80]);

  const second = Promise.all([smallestSizeOf('VANILLA'), smallestSizeOf('SNOW_BALL')]);
  await settled();
  await requests[1]?.answer(200, { payLoad: [{ productType: 'VANILLA', minScale: 0 }] });
  expect(await second).toEqual([0, 80]);
  expect(await smallestSizeOf('VANILLA')).toBe(0);
  expect(requests).toHaveLength(2);
});

it.each([
  ['alone', 200, { error: '系统清算中' }, '系统清算中'],
  ['alone', 200, {}, '刷新失败，请稍后重试'],
  ['alone', 404, {}, '刷新失败，请稍后重试'],
  ['alone', 200, { payLoad: { list: [] } }, undefined],
  ['while the server pushes that it has changed', 404, {}, '刷新失败，请稍后重试'],
])(
  'a list refreshed by the customer %s and answered with %s %j tells %s',
  async (circumstances, status, body, text) => {
    const requests = fakeTransport();
    const expiredAt = Math.floor(Date.now() / 1000) + 7200;
    await startCapitalLogin({ token: 'token', expiredAt });
    await startTradeLogin('A', { token: 'trade token', expiredAt });
    useAccountStore.getState().selectTradeAccount({ partyCode: 'A' } as TradeAccountRecord);
    const refreshed = refreshOptionList('orders', { today: true });
    await jest.advanceTimersByTimeAsync(0);
    const { loadOptionListHandle } = useAccountStore.getState();
    if (circumstances !== 'alone') void loadOptionListHandle('orders', { today: true }, { isQuiet: true });
    await jest.advanceTimersByTimeAsync(0);
    expect(requests.filter(({ path }) => path.endsWith('/list'))).toHaveLength(circumstances === 'alone' ? 1 : 2);
    await requests.findLast(({ path }) => path.endsWith('broker-orders/list'))?.answer(status, body);
    await refreshed;
    expect(useToastStore.getState().toast?.content).toBe(text);
  },
);
