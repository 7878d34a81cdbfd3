/*
 * Runs the order flow against a fake port: an in-memory store, a clock that the tests move by
 * hand, and recording mocks for `send` and `tell`. `start` builds such a world, with overrides for
 * one test, and its `place` plays the customer: it presses the button, lets the flow come to rest,
 * notes the open question and gives the next reply. The tests then compare the questions asked,
 * the orders sent and the texts told. A question left open keeps its flow running, so it must be
 * answered before the same flow accepts another order.
 */
import type { OrderCalcResult } from '@/services/http/api/orders';
import { sessionNumber, startCapitalLogin } from '@/services/session';
import { sleepMs } from '@/utils/sleep';
import { createOrderFlow, type OrderDraft, type OrderPort, type Reply } from './orderFlow';

/**
 * The fake port's replies are ready at once by default, so this short wait takes the flow to its
 * next question or its end.
 */
const settled = () => sleepMs(0);
const DAY = 24 * 3600 * 1000;
const account = { partyCode: 'A', partyId: 'P', partyName: 'trs', accountName: 'first' };
const buy: OrderDraft = {
  instrumentId: 'X.SH',
  currency: 'CNY',
  lotSize: 100,
  account,
  side: 'Buy',
  orderType: 'Limit',
  price: '10.01',
  quantity: '200',
  tick: '0.01',
};

/**
 * `calculation` feeds the default port method, so it has no effect if `world` brings its own.
 * `send` and `tell` come after the spread: they stay mocks whatever `world` contains, and a `send`
 * from `world` runs inside the mock.
 */
function start(world: Partial<OrderPort> = {}, calculation: OrderCalcResult = { buyableQuantity: 1000 }) {
  const stored = new Map<string, string>();
  const time = { now: 100 * DAY };
  const port = {
    isInFront: () => true,
    now: () => time.now,
    read: async (key: string) => stored.get(key) ?? null,
    write: async (key: string, text: string) => void stored.set(key, text),
    silentDays: () => ({ tickSize: 10, lotSize: 7 }),
    calculation: async () => calculation,
    watchAccount: () => () => undefined,
    isLoggedIn: async () => true,
    checkTradePassword: async () => ({ state: 'exists' }) as const,
    isUnlocked: async () => true,
    askForPassword: async () => false,
    ...world,
    send: jest.fn<ReturnType<OrderPort['send']>, Parameters<OrderPort['send']>>(world.send ?? (async () => 'done')),
    tell: jest.fn<void, [string]>(),
  };
  const flow = createOrderFlow(port);
  /** The result on the page, at a maximum of 120. */
  const shown = { buyableQuantity: 120, predictiveFees: 7 };
  /** Starts an order and gives these replies. Resolves to the questions asked. */
  const place = async (draft: OrderDraft, ...replies: Reply[]) => {
    // Not awaited, because it doesn't resolve while a question is open. The flow freezes the draft
    // it gets, so it gets a copy and the shared `buy` stays unfrozen.
    void flow.start({ ...draft }, () => shown);
    const asked: string[] = [];
    // The extra `undefined` gives one more look after the last reply: a question that is open then
    // is recorded but not answered.
    for (const reply of [...replies, undefined]) {
      await settled();
      const { question } = flow.store.getState();
      // Quantity questions differ only in their text, so the text is recorded for them and the
      // kind for the others.
      if (question) asked.push(question.kind === 'quantity' ? question.message : question.kind);
      if (reply) flow.answer(reply);
    }
    return asked;
  };
  return { flow, port, place, stored, time };
}

const LOTS = '您所下订单不符合最小买卖单位的整数倍，可能导致下单失败，您确定要继续下单吗';

it('sends the confirmed order once, and stays busy until the response', async () => {
  let answer = (_: 'done') => {};
  const { flow, port, place } = start(
    {
      send: () =>
        new Promise((resolve) => {
          answer = resolve;
        }),
    },
    { buyableQuantity: '1000', predictiveFees: 5 },
  );
  // Read before the second login, as the flow does at the press. The order has to carry this
  // number, not the one that is current when it is sent.
  const session = sessionNumber();
  expect(await place(buy)).toEqual(['confirmation']);
  await startCapitalLogin({ token: 'next customer' }); // the client won't send the order under this login
  flow.answer('yes');
  // The first reply has already removed the resolver, so this one reaches nobody.
  flow.answer('yes'); // a double tap
  await settled();
  // Returns at once because the first order is still running. The list of calls below has to stay
  // at the one purchase.
  void flow.start({ ...buy, side: 'Sell' }, () => undefined);
  expect(port.send.mock.calls).toEqual([
    [
      {
        accountName: 'first',
        partyCode: 'A',
        partyId: 'P',
        orderType: 'Limit',
        price: '10.01',
        quantity: 200,
        instrumentId: 'X.SH',
        side: 'Buy',
        predictiveFees: 5,
      },
      { session },
    ],
  ]);
  // `send` hasn't resolved yet, and the flow is released only after it has.
  expect(flow.store.getState().isRunning).toBe(true);
  answer('done');
  await settled();
  expect(flow.store.getState()).toEqual({ isRunning: false, question: undefined });
});

// The second row is also a broken lot (150 at a lot size of 100), but the maximum is checked first
// and ends the quantity check, so one warning appears. In the third row the empty result still
// counts as a result: the page's maximum of 120 isn't used in its place.
it.each<[string, Partial<OrderDraft>, OrderCalcResult, string]>([
  ['a price between two ticks', { price: '10.015' }, { buyableQuantity: 200 }, 'tickSize'],
  [
    'more than can be bought',
    { quantity: '150' },
    { buyableQuantity: 120 },
    '您输入的买入数量150大于最大可买数量120，您确定要继续下单吗',
  ],
  ['a maximum not known yet', {}, {}, '系统正在计算最大可买数量，您确定要继续下单吗'],
  ['a broken lot', { quantity: '150' }, { buyableQuantity: 200 }, LOTS],
  [
    'more than is held',
    { side: 'Sell' },
    { sellableQuantity: 150 },
    '您输入的卖出数量200大于持仓可卖数量150，您确定要继续下单吗',
  ],
])('warns of %s, once', async (_, change, calculation, warning) => {
  // Both orders use the same flow and store. The "no" to the first stores nothing, so the second
  // order gets the same warning again.
  const { place, port } = start({}, calculation);
  expect(await place({ ...buy, ...change }, 'no')).toEqual([warning]);
  expect(await place({ ...buy, ...change }, 'yes', 'yes')).toEqual([warning, 'confirmation']);
  expect(port.send).toHaveBeenCalledTimes(1);
});

it('continues with the result on the page when the server does not calculate the order', async () => {
  const { place, port } = start({ calculation: async () => undefined });
  expect(await place(buy, 'yes', 'yes')).toEqual([
    '您输入的买入数量200大于最大可买数量120，您确定要继续下单吗',
    'confirmation',
  ]);
  // The fees come from the same result as the maximum of 120, so the page's 7 is sent.
  expect(port.send.mock.calls[0]?.[0].predictiveFees).toBe(7);
});

// No warning is due here: 150 is the whole position, 30 comes from a position of 50 that is
// smaller than one lot, a lot size of 1 fits any whole number, and a market order's price isn't
// compared with the tick.
it.each<[Partial<OrderDraft>, OrderCalcResult]>([
  [{ side: 'Sell', quantity: '150' }, { sellableQuantity: '150' }],
  [{ side: 'Sell', quantity: '30' }, { sellableQuantity: 50 }],
  [{ quantity: '150', lotSize: 1 }, { buyableQuantity: 200 }],
  [{ orderType: 'Market', price: '10.015' }, { buyableQuantity: 200 }],
])('shows no warning before the confirmation of %j with %j', async (change, calculation) => {
  expect(await start({}, calculation).place({ ...buy, ...change }, 'no')).toEqual(['confirmation']);
});

it('repeats a warning only after the number of days that the server sets', async () => {
  const { place, time, stored } = start();
  const offTick = { ...buy, price: '10.015' };
  expect(await place(offTick, 'neverAgain', 'no')).toEqual(['tickSize', 'confirmation']);
  // The silence covers ages below 10 days: one millisecond before that the warning is still left
  // out, and at exactly 10 days it returns.
  time.now += 10 * DAY - 1;
  expect(await place(offTick, 'no')).toEqual(['confirmation']);
  time.now += 1;
  expect(await place(offTick, 'no')).toEqual(['tickSize']);

  const brokenLot = { ...buy, quantity: '150' };
  // For a broken lot a plain "yes" is enough to silence the warning, whereas the tick warning
  // needs "neverAgain".
  expect(await place(brokenLot, 'yes', 'no')).toEqual([LOTS, 'confirmation']);
  expect(await place(brokenLot, 'no')).toEqual(['confirmation']);
  stored.clear();

  // With 0 days, "neverAgain" stores a lasting flag instead of a time, so even 1000 days later the
  // warning stays away.
  const forGood = start({ silentDays: () => ({ tickSize: 0, lotSize: 7 }) });
  await forGood.place(offTick, 'neverAgain', 'no');
  forGood.time.now += 1000 * DAY;
  expect(await forGood.place(offTick, 'no')).toEqual(['confirmation']);
});

/** The account is checked after the confirmation and once more after the trade password. */
const settlesDuring = (step: 'the confirmation' | 'the trade password') => () => {
  // One entry for each check that has to pass. An empty list makes the first check fail; a single
  // `undefined` is used up by the first, so the check after the trade password fails.
  const answers = step === 'the confirmation' ? [] : [undefined];
  return () => (answers.length > 0 ? answers.pop() : '交易账户暂不可用，本次操作未提交');
};

// The single "yes" answers the confirmation in the rows that get that far. In the others no
// question is open, and the reply has no effect.
it.each<[string, Partial<OrderDraft>, Partial<OrderPort>]>([
  ['请输入数量', { quantity: '' }, {}],
  ['请输入价格', { price: '0' }, {}],
  ['交易账户未登录或登录已过期，请先登录', {}, { isLoggedIn: async () => false }],
  [
    '订单未提交：请先设置交易密码',
    {},
    { checkTradePassword: async () => ({ state: 'missing', message: '请先设置交易密码' }) },
  ],
  [
    '订单未提交：登录已过期，请重新登录',
    {},
    {
      isLoggedIn: jest.fn().mockResolvedValue(false).mockResolvedValueOnce(true),
      checkTradePassword: async () => ({ state: 'unknown', message: '交易密码状态获取失败' }),
    },
  ],
  ['交易账户暂不可用，本次操作未提交', {}, { watchAccount: settlesDuring('the confirmation') }],
  ['交易账户暂不可用，本次操作未提交', {}, { watchAccount: settlesDuring('the trade password') }],
  ['下单未完成，请先在当前委托中核对', {}, { calculation: () => Promise.reject(new Error('broken')) }],
])('sends nothing and shows "%s"', async (text, change, world) => {
  jest.spyOn(console, 'error').mockImplementation();
  const { port, place, flow } = start(world);
  await place({ ...buy, ...change }, 'yes');
  // The customer gets exactly one text, so a refusal is neither silent nor reported twice.
  expect([port.tell.mock.calls, port.send.mock.calls]).toEqual([[[text]], []]);
  expect(flow.store.getState().isRunning).toBe(false);
});

it('asks nothing over another page, and sends only an order that was confirmed before and needs no trade password', async () => {
  let isInFront = true;
  const askForPassword = jest.fn(async () => true);
  const world = { isInFront: () => isInFront, askForPassword };
  const [unlocked, locked, unconfirmed] = [
    start(world),
    start({ ...world, isUnlocked: async () => false }),
    start(world),
  ];
  for (const { place, flow } of [unlocked, locked]) {
    // The previous round has left the page, and without this the second flow couldn't ask for its
    // confirmation.
    isInFront = true;
    await place(buy);
    flow.answer('yes');
    isInFront = false;
    // Leaving answers "no", but the "yes" came first and counts. The flow goes on only after this,
    // so it finds the page gone when it needs the trade password.
    flow.leave();
    await settled();
  }
  // The page is still away after the loop, so the flow refuses by itself and no question reaches
  // the store.
  expect(await unconfirmed.place(buy, 'yes')).toEqual([]);
  expect(
    [unlocked, locked, unconfirmed].map(({ port }) => [port.send.mock.calls.length, port.tell.mock.calls]),
  ).toEqual([
    [1, []],
    [0, [['订单未提交：未验证交易密码']]],
    [0, [['订单未提交：您已离开页面']]],
  ]);
  expect(askForPassword).not.toHaveBeenCalled();
});

it.each([
  [true, 1, []],
  [false, 0, [['订单未提交：未验证交易密码']]],
])(
  'asks for the trade password of the order’s account after the confirmation; entered: %s',
  async (isGiven, sent, told) => {
    const askForPassword = jest.fn(async () => isGiven);
    const { place, port } = start({ isUnlocked: async () => false, askForPassword });
    // The trade password is requested through the port and not as a question in the store, so it
    // doesn't appear in this list.
    expect(await place(buy, 'yes')).toEqual(['confirmation']);
    expect(askForPassword.mock.calls).toEqual([[account]]);
    expect([port.send.mock.calls.length, port.tell.mock.calls]).toEqual([sent, told]);
  },
);
