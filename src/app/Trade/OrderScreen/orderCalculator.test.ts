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
    (body) =>
      new Promise<ApiResult<OrderCalcResult>>((resolve) => {
        asked.push({ body, answer: (data) => resolve({ success: !!data, error: !data, data }) });
      }),
  );
  return { calculator, asked };
}

const order = (price: string, partyCode = 'A') => ({ partyCode, instrumentId: 'X.SH', price }) as OrderCalcBody;
const pass = (milliseconds = 0) => jest.advanceTimersByTimeAsync(milliseconds);

it('debounces changes of the order, but sends a request at once for another account', async () => {
  const { calculator, asked } = start();
  calculator.follow(order('1'));
  for (const price of ['2', '3', '4']) calculator.follow(order(price));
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
  asked[2]?.answer({});
  await pass();
  expect(resultAbout(order('4', 'B'), calculator.store.getState().held)).toEqual({}); // nothing of account A
  expect(calculator.store.getState().isLoading).toBe(false);
});

it('an order waits for the latest calculation, even if newer requests replace the pending one', async () => {
  const { calculator, asked } = start();
  calculator.follow(order('1'));
  asked[0]?.answer({ buyableQuantity: 100 });
  await pass();
  calculator.follow(order('2'));
  const settled = calculator.settled(order('2'));
  expect(asked).toHaveLength(2); // without the debounce
  calculator.refresh(); // an order was filled meanwhile
  asked[1]?.answer({ buyableQuantity: 200 });
  asked[2]?.answer({ buyableQuantity: '1,300' });
  expect(await settled).toEqual({ buyableQuantity: '1300' });
});

it('a failed calculation leaves no maximum and no fees of an earlier price, and an order tries again', async () => {
  const { calculator, asked } = start();
  calculator.follow(order('1'));
  asked[0]?.answer({ buyableQuantity: 1000, sellableQuantity: 300, availableAmount: 1000, predictiveFees: 5 });
  await pass();
  calculator.follow(order('2'));
  await pass(300);
  asked[1]?.answer(null);
  await pass();
  const rest = { sellableQuantity: 300, availableAmount: 1000 };
  expect(resultAbout(order('2'), calculator.store.getState().held)).toEqual(rest);
  const settled = calculator.settled(order('2'));
  asked[2]?.answer({ buyableQuantity: 500 });
  expect(await settled).toEqual({ buyableQuantity: 500 });
  void calculator.poll();
  asked[3]?.answer(null); // a poll for the same order
  await pass();
  expect(resultAbout(order('2'), calculator.store.getState().held)).toEqual({ buyableQuantity: 500 });
});

it('polls without a loading state, and only while no other request is pending', async () => {
  const { calculator, asked } = start();
  calculator.follow(order('1'));
  void calculator.poll();
  asked[0]?.answer({ buyableQuantity: 100 });
  await pass();
  void calculator.poll();
  expect([asked.length, calculator.store.getState().isLoading]).toEqual([2, false]);
  calculator.follow(order('2'));
  void calculator.poll();
  asked[1]?.answer({ buyableQuantity: 200 });
  await pass(300);
  expect(asked.map(({ body }) => body.price)).toEqual(['1', '1', '2']);
});
