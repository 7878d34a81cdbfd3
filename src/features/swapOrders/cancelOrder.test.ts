/*
 * Checks which account and ids a cancellation names, that two presses share one request, and what
 * the user is told for each outcome. Requests go to a fake transport that records them and leaves
 * them open until the test answers, so a test can look at the state in between. Each request sent
 * is answered before its test ends, because `cancelOrder` keeps running cancellations in a map
 * that outlives the test.
 */
import { useToastStore } from '@/components/Toast';
import type { OmsOrder } from '@/services/http/api/orders';
import { clearStorage, startCapitalLogin } from '@/services/session';
import { fakeTransport, type SentRequest, settled } from '@/services/transport/fakeTransport';
import { useAccountStore } from '@/stores/account';
import { cancelOrder } from './cancelOrder';

const order: OmsOrder = {
  orderId: '1',
  clOrderId: 'C1',
  partyCode: 'A',
  accountName: 'account A',
  side: 'Buy',
  orderStatus: 'New',
};
let requests: SentRequest[];
/**
 * Requests for other paths, such as those a login may cause, are not counted.
 */
const sent = () => requests.filter(({ path }) => path.endsWith('/cancelOrder'));
const shownToast = () => useToastStore.getState().toast?.content;

beforeEach(async () => {
  jest.useFakeTimers();
  requests = fakeTransport();
  useToastStore.setState({ toast: null });
  await clearStorage();
  await startCapitalLogin({ token: 'user token', expiredAt: 4e9 });
  // The selected account B differs from the order's account A, so the request body reveals which
  // of the two was used.
  useAccountStore.getState().selectTradeAccount({ partyCode: 'B', accountName: 'account B' });
});

// Each case changes some fields of the order and gives the expected request body. `undefined`
// means that no request may go out and that the toast about wrong parameters appears.
it.each<[string, Partial<OmsOrder>, object | undefined]>([
  [
    'the account of the order, not the selected one',
    {},
    { partyCode: 'A', accountName: 'account A', orderId: '1', clOrderId: 'C1' },
  ],
  [
    'the selected one for an order without',
    { partyCode: '', accountName: '', orderId: '' },
    { partyCode: 'B', accountName: 'account B', orderId: '', clOrderId: 'C1' },
  ],
  [
    "the account by its own name, not by the order system's",
    { partyCode: 'B', accountName: 'OMS-B' },
    { partyCode: 'B', accountName: 'account B', orderId: '1', clOrderId: 'C1' },
  ],
  ['no account made up of two', { accountName: '' }, undefined],
  ['no order without an id', { orderId: '', clOrderId: undefined }, undefined],
])('names %s', async (_, fields, body) => {
  // Not awaited, since the promise stays open until the request is answered below.
  void cancelOrder({ ...order, ...fields });
  await settled();
  expect(sent().map((request) => JSON.parse(String(request.body)))).toEqual(body ? [body] : []);
  expect(shownToast()).toBe(body ? undefined : '撤单参数异常，请重试');
  // The answer ends the cancellation and removes it from the map; otherwise a later case with the
  // same order key would join this one instead of sending its own.
  await sent()[0]?.answer(200, {});
});

it.each<[string, (request?: SentRequest) => Promise<void> | undefined, string | undefined, boolean]>([
  ['is accepted', (request) => request?.answer(200, {}), undefined, true],
  ['is refused', (request) => request?.answer(409, { message: '委托已成交' }), '委托已成交', false],
  ['is refused with status 200', (request) => request?.answer(200, { error: '委托已成交' }), '委托已成交', false],
  ['gets no answer', (request) => request?.fail(), '未收到撤单结果，请稍后核对', false],
  ['meets a broken gateway', (request) => request?.answer(502), '未收到撤单结果，请稍后核对', false],
])('sends one request for two presses, and shows the outcome when it %s', async (_, answer, toast, isDone) => {
  jest.spyOn(console, 'warn').mockReturnValue();
  // The second press passes a copy, so the two must be matched by the order's key and not by
  // object identity.
  const presses = Promise.all([cancelOrder(order), cancelOrder({ ...order })]);
  await settled();
  expect(sent()).toHaveLength(1);
  await answer(sent()[0]);
  // Both callers get the result of the single request.
  expect(await presses).toEqual([isDone, isDone]);
  expect(shownToast()).toBe(toast);

  void cancelOrder(order); // the next press sends a new request
  await settled();
  expect(sent()).toHaveLength(2);
  await sent()[1]?.answer(200, {});
});
