/*
 * Drives the calculator with fake timers and requests that are answered by hand. Each test calls
 * `start` for a fresh calculator and a list of the requests sent so far, in order. Tests then
 * change the order with `follow`, report news with `refresh`, answer requests in any sequence and
 * look at what `resultAbout` makes of the held result.
 */
import type { OrderCalcBody, OrderCalcResult } from '@/services/http/api/orders';
import type { ApiResult } from '@/services/http/types';
import { createOrderCalculator, resultAbout } from './orderCalculator';

interface Asked {
  body: OrderCalcBody;
  answer: (data: OrderCalcResult | null) => void;
}

function start() {
  jest.useFakeTimers();
  const asked: Asked[] = [];
  const calculator = createOrderCalculator(
    (body, { signal } = {}) =>
      new Promise<ApiResult<OrderCalcResult>>((resolve) => {
        const answer: Asked['answer'] = (data) => resolve({ success: !!data, error: !data, data });
        // An aborted request resolves like a failed one. Since a promise settles only once,
        // answering it later has no effect.
        signal?.addEventListener('abort', () => answer(null));
        asked.push({ body, answer });
      }),
  );
  return { calculator, asked };
}

const order = (price: string, partyCode = 'A') => ({ partyCode, instrumentId: 'X.SH', price }) as OrderCalcBody;
/**
 * The async variant also lets pending promises continue, so `pass()` without a time is enough for
 * an answer to reach the store.
 */
const pass = (milliseconds = 0) => jest.advanceTimersByTimeAsync(milliseconds);

it('debounces changes of the order, but sends a request at once for another account', async () => {
  const { calculator, asked } = start();
  calculator.follow(order('1'));
  for (const price of ['2', '3', '4']) calculator.follow(order(price));
  // The pause is 300 ms and restarts with each price, so 2 and 3 are never requested. One
  // millisecond later the request for 4 goes out.
  await pass(299);
  expect(asked).toHaveLength(1);
  await pass(1);
  expect(asked.map(({ body }) => body.price)).toEqual(['1', '4']);
  asked[1]?.answer({ buyableQuantity: 400 });
  asked[0]?.answer({ buyableQuantity: 100 });
  await pass();
  expect(resultAbout(order('5'), calculator.store.getState().held)).toEqual({ buyableQuantity: 400 });

  calculator.follow(order('4', 'B'));
  expect(asked).toHaveLength(3);
  // An empty object counts as no result. What is held is still about account A, so B gets nothing
  // from it.
  asked[2]?.answer({});
  await pass();
  expect(resultAbout(order('4', 'B'), calculator.store.getState().held)).toEqual({}); // nothing of account A
  expect(calculator.store.getState().isLoading).toBe(false);
});

it('frequent news lets a calculation finish, and an order waits for one that began after the latest news', async () => {
  const { calculator, asked } = start();
  calculator.follow(order('1'));
  // News during a request only marks it as outdated. Three of them lead to one further request,
  // sent after the answer.
  for (let news = 0; news < 3; news += 1) calculator.refresh();
  expect(asked).toHaveLength(1);
  asked[0]?.answer({ buyableQuantity: 100 });
  await pass();
  expect(resultAbout(order('1'), calculator.store.getState().held)).toEqual({ buyableQuantity: 100 });
  expect(asked).toHaveLength(2);

  calculator.refresh();
  // The second request is outdated by the news above, so this starts a third at once. The news
  // below comes after the call: it causes a fourth request, but the order doesn't wait for that
  // one.
  const settled = calculator.settled(order('1'));
  calculator.refresh();
  asked[1]?.answer({ buyableQuantity: 200 });
  asked[2]?.answer({ buyableQuantity: '1,300' });
  expect(await settled).toEqual({ buyableQuantity: '1300' });
  expect(asked).toHaveLength(4);
});

it('an order waits for the calculation of its own price', async () => {
  const { calculator, asked } = start();
  calculator.follow(order('1'));
  // This waits for the first request. When price 2 supersedes it, its promise passes on the
  // outcome of the second, so the wait goes on until that is answered.
  const settled = calculator.settled(order('2'));
  calculator.follow(order('2'));
  await pass(300);
  asked[1]?.answer({ buyableQuantity: 200 });
  expect(await settled).toEqual({ buyableQuantity: 200 }); // not the empty result of the aborted request
});

it('new market prices of a market order hold up no calculation', async () => {
  const { calculator, asked } = start();
  const orderAt = (lastPrice: number) => ({ ...order('1'), lastPrice });
  calculator.follow(orderAt(1));
  // Prices come every 200 ms, within the pause, but don't restart the timer. It runs out after
  // 300, 700, 1100 and 1500 ms, each time just marking the running request as outdated.
  for (let price = 2; price < 10; price += 1) {
    calculator.follow(orderAt(price));
    await pass(200);
  }
  expect(asked).toHaveLength(1);
  asked[0]?.answer({ buyableQuantity: 100, predictiveFees: 5 });
  await pass();
  expect(asked.map(({ body }) => body.lastPrice)).toEqual([1, 9]);
  expect(calculator.store.getState().isLoading).toBe(false); // it would flash with every price
  expect(resultAbout(orderAt(9), calculator.store.getState().held).predictiveFees).toBe(5);
});

it.each([{ side: 'Sell' }, { orderType: 'Market' }, { quantity: '200' }, { price: '2' }])(
  'fees of an order are no fees of another one: %j',
  async (change) => {
    const { calculator, asked } = start();
    const first = { ...order('1'), side: 'Buy', orderType: 'Limit', quantity: '100' } as OrderCalcBody;
    calculator.follow(first);
    asked[0]?.answer({ buyableQuantity: 1000, predictiveFees: 5 });
    await pass();
    const { held } = calculator.store.getState();
    expect(resultAbout({ ...first }, held)).toEqual({ buyableQuantity: 1000, predictiveFees: 5 });
    // A single differing field drops the fees, while the maximum stays until a new calculation.
    expect(resultAbout({ ...first, ...change } as OrderCalcBody, held)).toEqual({ buyableQuantity: 1000 });
  },
);

it('a failed calculation leaves no maximum and no fees of an earlier price, and an order tries again', async () => {
  const { calculator, asked } = start();
  calculator.follow(order('1'));
  asked[0]?.answer({ buyableQuantity: 1000, sellableQuantity: 300, availableAmount: 1000, predictiveFees: 5 });
  await pass();
  calculator.follow(order('2'));
  await pass(300);
  // The failure removes the maximum from what is held. The fees are still held, but for price 1,
  // so they don't show for price 2.
  asked[1]?.answer(null);
  await pass();
  const rest = { sellableQuantity: 300, availableAmount: 1000 };
  expect(resultAbout(order('2'), calculator.store.getState().held)).toEqual(rest);
  // With no maximum and nothing running, the calculation starts here without the pause.
  const settled = calculator.settled(order('2'));
  asked[2]?.answer({ buyableQuantity: 500 });
  expect(await settled).toEqual({ buyableQuantity: 500 });
});

it('is loaded again without a loading state, and first by the form itself', async () => {
  const { calculator, asked } = start();
  calculator.follow(order('1'));
  // Joins the request that `follow` has sent. Only a quiet load sends one itself.
  const first = calculator.load({ isQuiet: false });
  asked[0]?.answer({ buyableQuantity: 100 });
  expect([await first, asked.length]).toEqual([true, 1]);
  const second = calculator.load({ isQuiet: true });
  expect([asked.length, calculator.store.getState().isLoading]).toEqual([2, false]);
  asked[1]?.answer(null);
  expect(await second).toBe(false);
});
