/*
 * Tests how the outcome of a cancellation is judged and how the list of smallest sizes is shared.
 * The table passes finished results to `sendOptionRequest` and checks its outcome and toast; the
 * last test counts the requests that reach a faked transport.
 */
import { useToastStore } from '@/components/Toast';
import type { OptionAnswer } from '@/services/http/api/records';
import type { ApiResult } from '@/services/http/types';
import { startCapitalLogin } from '@/services/session';
import { fakeTransport } from '@/services/transport/fakeTransport';
import { fetchScaleLimitConfigList } from './minimumSize';
import { sendOptionRequest } from './sendOptionRequest';

beforeEach(() => {
  jest.useFakeTimers();
  // The store outlives a test, so the toast of one case would be read by the next.
  useToastStore.setState({ toast: null });
});

const success = (data: OptionAnswer | null): ApiResult<OptionAnswer> => ({ error: false, success: true, data });
const failure = { error: true, success: false, data: null };

// The last column is the toast expected, undefined for none. A 400 counts as refused, but a 502, a
// 409 without a reason and a success without data leave it open whether the order was cancelled.
it.each<[string, ApiResult<OptionAnswer>, string, string | undefined]>([
  ['accepted', success({}), 'accepted', undefined],
  ['accepted without a body', { ...success(null), isEmpty: true }, 'accepted', undefined],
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

it('the smallest sizes are requested once for all callers, and again after a failure', async () => {
  const requests = fakeTransport();
  await startCapitalLogin({ token: 'token', expiredAt: Math.floor(Date.now() / 1000) + 7200 });
  // Advancing by 0 ms lets pending promises run without moving the faked clock.
  const settled = () => jest.advanceTimersByTimeAsync(0);
  const ask = async (status: number, body: object) => {
    // Both callers ask before any answer has come.
    const lists = Promise.all([fetchScaleLimitConfigList(), fetchScaleLimitConfigList()]);
    await settled();
    await requests.at(-1)?.answer(status, body);
    return lists;
  };
  const limits = [{ productType: 'VANILLA', minScale: 0 }];
  expect(await ask(500, {})).toEqual([[], []]);
  expect(await ask(200, { payLoad: limits })).toEqual([limits, limits]);
  expect(await fetchScaleLimitConfigList()).toEqual(limits);
  // Five calls make two requests: one for the failed pair, one for the successful pair and none
  // for the last call.
  expect(requests).toHaveLength(2);
});
