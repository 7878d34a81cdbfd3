/*
 * Runs useCalculation against a fake transport and fake timers, so a test decides when each
 * request is answered and how much time has passed. A test opens the hook with one order, enters
 * changed orders by rerendering, answers requests by their index, and then compares what is shown
 * and what is known. The cases cover when a new calculation is asked for, and which parts of an
 * earlier result survive a failure, a changed order or an emitted change. The last one calls
 * resultAbout directly, without the hook.
 */
import { act, renderHook } from '@testing-library/react-native';
import { InPage } from '@/navigation/InPage';
import type { OrderCalcBody, OrderCalcResult } from '@/services/http/api/orders';
import { changes } from '@/services/http/changes';
import { startCapitalLogin } from '@/services/session';
import { fakeTransport, type SentRequest } from '@/services/transport/fakeTransport';
import { quoteBoard } from '@/stores/market/quoteBoard';
import { news } from '@/stores/realtime/news';
import { resultAbout } from './calculation';
import { useCalculation } from './useCalculation';

/**
 * In the order of sending, so index 0 is the request for the order that the hook was opened with.
 */
let requests: SentRequest[];
const bodies = () => requests.map(({ body }) => JSON.parse(String(body)) as OrderCalcBody);
/**
 * With 0 it only runs what is already due and lets pending promises finish, inside act so that the
 * hook has rendered before the next check.
 */
const pass = (milliseconds = 0) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
const answer = async (index: number, result: OrderCalcResult) => {
  await act(async () => requests[index]?.answer(200, result));
  await pass();
};
const order = (price: string, more: Partial<OrderCalcBody> = {}) =>
  ({ partyCode: 'A', instrumentId: 'X.SH', orderType: 'Limit', price, quantity: 100, ...more }) as OrderCalcBody;

/**
 * The first order goes out without the typing delay, so request 0 exists when this returns.
 */
async function open(first: OrderCalcBody) {
  const form = renderHook(useCalculation, { initialProps: first, wrapper: InPage });
  await pass();
  const enter = async (changed: OrderCalcBody) => {
    form.rerender(changed);
    await pass();
  };
  // Leaves out the function `known`, so that toEqual compares plain data.
  const shown = () => {
    const { result, isLoading } = form.result.current;
    return { result, isLoading };
  };
  return { shown, known: () => form.result.current.known(), enter };
}

// The fake clock must be installed before the login and the hook start timers. As a Unix time in
// seconds, 4e9 lies in 2096, so the login doesn't expire when a test moves the clock.
beforeEach(async () => {
  jest.useFakeTimers();
  jest.spyOn(console, 'warn').mockImplementation();
  requests = fakeTransport();
  await startCapitalLogin({ token: 'token', expiredAt: 4e9 });
});

it('debounces changes of the order, but asks at once for another account and shows nothing of the former', async () => {
  const { shown, enter } = await open(order('1'));
  for (const price of ['2', '3', '4']) await enter(order(price));
  // 299 ms after the last change nothing new is sent; the next millisecond completes the 300, and
  // only price 4 is asked for, not 2 or 3.
  await pass(299);
  expect(bodies().map(({ price }) => price)).toEqual(['1']);
  await pass(1);
  expect(bodies().map(({ price }) => price)).toEqual(['1', '4']);
  await answer(1, { buyableQuantity: '1,400' });
  // This answer to the older request arrives last and must not replace the 1400 of the newer one.
  await answer(0, { buyableQuantity: 100 });
  await enter(order('5'));
  expect(shown()).toEqual({ result: { buyableQuantity: '1400' }, isLoading: false });

  // Price 5 is still within its typing delay and is never sent: the third request is the one for
  // account B.
  await enter(order('5', { partyCode: 'B' }));
  expect(requests).toHaveLength(3);
  expect(shown()).toEqual({ result: {}, isLoading: true });
});

it('calculates again for news and new prices, without a loading state', async () => {
  const market = order('', { orderType: 'Market' });
  const { shown } = await open(market);
  await answer(0, { buyableQuantity: 100 });
  act(() => quoteBoard.putLoaded([{ instrumentId: 'X.SH', quote: { latestPrice: 9 } }], performance.now()));
  act(() => news.emit({ topic: 'ORDER_UPDATE', data: [] }));
  // Less than the 10 seconds of polling, so the second request comes from the news. Its body
  // carries the price 9 that was put on the board after the first one.
  await pass(3000);
  expect(bodies().map(({ lastPrice }) => lastPrice)).toEqual([null, 9]);
  expect(shown().isLoading).toBe(false);
  await answer(1, { buyableQuantity: 90 });
  expect(shown().result).toEqual({ buyableQuantity: 90 });
});

it('a failed calculation leaves no maximum of an earlier price, until that is entered again', async () => {
  const result = { buyableQuantity: 1000, sellableQuantity: 300, predictiveFees: 5 };
  const { shown, known, enter } = await open(order('1'));
  await answer(0, result);
  await enter(order('2'));
  await pass(300);
  // A response with status 200 but without any quantities counts as a failed calculation.
  await answer(1, {});
  // The 1000 was for price 1 and the fees were for that exact order, so only the sellable quantity
  // still holds at price 2.
  expect(shown()).toEqual({ result: { sellableQuantity: 300 }, isLoading: false });
  await enter(order('1'));
  await pass(300);
  await answer(2, {});
  expect([shown().result, known()]).toEqual([result, result]);
});

it('a failed calculation leaves the result for the same order, until the customer has sent one', async () => {
  const result = { buyableQuantity: 1000, sellableQuantity: 300, predictiveFees: 5 };
  const { shown, known, enter } = await open(order('1'));
  await answer(0, result);
  // The polling interval passes, which sends the same order again as request 1.
  await pass(10_000);
  await answer(1, {});
  expect([shown().result, known()]).toEqual([result, result]);
  // Another quantity makes the fees unknown but keeps the maximum; another price, below, removes
  // the maximum as well.
  await enter(order('1', { quantity: 200 }));
  expect(known()).toEqual({ buyableQuantity: 1000, sellableQuantity: 300 });
  await enter(order('2'));
  expect(known()).toEqual({ sellableQuantity: 300 });

  await enter(order('1'));
  // The emitted change marks the held result as outdated. Nothing is known for the press any more,
  // while the page still shows what doesn't depend on the old maximum.
  act(changes.emit);
  expect([shown().result, known()]).toEqual([{ sellableQuantity: 300, predictiveFees: 5 }, undefined]);
});

it('a maximum from before an order does not return with the price that it was for', async () => {
  const { shown, known, enter } = await open(order('1'));
  await answer(0, { buyableQuantity: 1000 });
  act(changes.emit);
  await pass(10_000);
  await answer(1, {});
  // Going to price 2 and back would bring the 1000 back if only the price were compared.
  for (const price of ['2', '1']) {
    await enter(order(price));
    await pass(300);
  }
  expect([shown().result, known()]).toEqual([{}, undefined]);
});

it.each([{ side: 'Sell' }, { orderType: 'Market' }, { quantity: 200 }, { price: '2' }] as const)(
  'fees of an order are no fees of another one: %j',
  (change) => {
    const first = order('1', { side: 'Buy' });
    const held = { order: first, result: { buyableQuantity: 1000, predictiveFees: 5 } };
    // The copy has the same values but another identity, so orders have to be compared by value.
    expect(resultAbout({ ...first }, held)).toEqual(held.result);
    expect(resultAbout({ ...first, ...change }, held)).toEqual({ buyableQuantity: 1000 });
  },
);
