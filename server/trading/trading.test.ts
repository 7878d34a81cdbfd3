/** @jest-environment node */
import { BigNumber } from 'bignumber.js';
import type { SwapFundDetail } from '@/services/http/api/accounts';
import { type Context, createContext } from '../context';
import { flowsOf } from '../money/flows';
import { listingOf } from '../simulation/instruments';
import { marketOf } from '../simulation/state';
import { orderDeskOf } from './orderDesk';
import { accountDetail, tradeAccountsOf } from './tradeAccounts';

/**
 * Not among the instruments of the seeded orders, so T1 holds none of it when a test starts, and
 * quantities can be checked without subtracting older ones.
 */
const SHARE = '609007.SH';
let context: Context;

// The timers are faked before the context is created, so that its clock runs on them. The start is
// a Wednesday morning, and with `alwaysOpen` off the market closes later that day, which one of
// the tests needs.
beforeEach(() => {
  jest.useFakeTimers({ now: Date.parse('2026-03-18T10:00:00+08:00') });
  context = createContext(1, { alwaysOpen: false });
});
afterEach(() => {
  context.clock.stop();
  jest.useRealTimers();
});

/**
 * A function like the helpers below, because `context` is replaced before each test.
 */
const party = (wanted = 'T1') =>
  context.directory.parties.find(({ partyId }) => partyId === wanted) ?? fail('no account');
const account = () => tradeAccountsOf(context).of(party());
const latest = () => marketOf(context).latestPrice(listingOf(SHARE));
/**
 * Relies on the order desk listing the latest order first.
 */
const newest = () => orderDeskOf(context).records(party())[0];
/**
 * The default price is read at each call, so an order without one is placed at the current price
 * and can be filled at once.
 */
const place = (side: 'Buy' | 'Sell', quantity: number, price = latest()) =>
  orderDeskOf(context).place({
    party: party(),
    listing: listingOf(SHARE),
    side,
    type: 'Limit',
    price: new BigNumber(price),
    quantity: new BigNumber(quantity),
  });
const power = () => account().swap.buyingPower().toNumber();

/** The amounts that the account pages show. */
function expectFundsToAddUp(funds: SwapFundDetail) {
  const cny = (member: keyof SwapFundDetail) => Number((funds[member] as { CNY?: number }).CNY);
  const positions = account()
    .swap.heldListings()
    .map((listing) => account().swap.position(listing));
  // Positions are in the instrument's currency, but the funds are compared in CNY: 1000 HKD count
  // as 910. The factor has to match the server's rate.
  const inCny = (id: string | undefined) => (id?.endsWith('.HK') ? 0.91 : 1);
  const total = (member: 'marketValue' | 'unRealizedPL') =>
    positions.reduce((sum, position) => sum + Number(position[member]) * inCny(position.instrumentId), 0);

  // One digit is enough here, since each position is rounded to cents before it is added, while
  // the funds are rounded after adding.
  expect(cny('marketValueAmount')).toBeCloseTo(total('marketValue'), 1);
  expect(cny('positionPnlAmount')).toBeCloseTo(total('unRealizedPL'), 1);
  // The funds don't show the costs, but the gain is market value minus costs, so they follow from
  // the two.
  const costs = cny('marketValueAmount') - cny('positionPnlAmount');
  expect(cny('balanceAmount')).toBeCloseTo(cny('authorizedBalanceAmount') - costs - cny('frozenFundAmount'), 1);
  // Both contain settled cash and gain. One adds the whole buying power and the other only the
  // margin, so the financing is what remains.
  expect(cny('totalFundAmount') - cny('netAssetsAmount')).toBeCloseTo(cny('financingAmount'), 1);
  expect(cny('available')).toBeCloseTo(cny('marginWithdraw') + cny('plWithdraw'), 1);
}

it('fills a reached order in two parts, and the funds add up at every step', () => {
  const before = power();
  const order = place('Buy', 300);
  expect(newest()).toMatchObject({ orderStatus: 'New', pendingQty: 300 });
  // An open purchase freezes its price times the pending quantity, so the buying power falls
  // before anything is filled.
  expect(power()).toBeCloseTo(before - 300 * latest(), 1);
  expectFundsToAddUp(account().swap.funds());

  jest.advanceTimersByTime(2000);
  // The first part is half the order, rounded down to whole lots: 100 of 300 here, 500 of 1000 in
  // the next test.
  expect(newest()).toMatchObject({ orderStatus: 'PartiallyFilled', cumQty: 100, pendingQty: 200 });
  expectFundsToAddUp(account().swap.funds());

  jest.advanceTimersByTime(2000);
  const done = newest();
  expect(done).toMatchObject({ orderStatus: 'Filled', cumQty: 300, pendingQty: 0 });
  expect(done?.cumFund).toBeCloseTo(300 * Number(done?.avgPrice), 1);
  // `order` is the live object, so its `cumFund` now contains both fills. The minimum of 5 applies
  // once to the whole order and not to each part.
  expect(done?.tradeFees).toBe(Math.max(5, Number(order.cumFund.times(0.001).dp(2))));
  expect(account().swap.position(listingOf(SHARE))).toMatchObject({ quantity: 300, availableQuantity: 300 });
  expectFundsToAddUp(accountDetail(account()).swapFundDetail ?? {});
});

it('keeps the filled part when the rest is cancelled, and releases its money', () => {
  place('Buy', 1000);
  jest.advanceTimersByTime(2000);
  const { orderId } = newest() ?? {};
  orderDeskOf(context).cancel(party(), (order) => order.orderId === orderId);
  // Cancelling only asks for it at first; the order reaches its final status after some time has
  // passed.
  expect(newest()?.orderStatus).toBe('PendingCancel');
  jest.advanceTimersByTime(10_000);
  expect(newest()).toMatchObject({ orderStatus: 'Canceled', cumQty: 500 });
  // Frozen money is summed over open purchases, so the cancelled rest no longer counts, although
  // 500 shares were bought.
  expect(account().swap.funds().frozenFundAmount).toMatchObject({ CNY: 0 });
  expect(() => orderDeskOf(context).cancel(party(), (order) => order.orderId === orderId)).toThrow('当前状态不可撤单');
});

it('sets an order to the status that a test asks for, and fills none by itself with manual fills', () => {
  context.settings.fills = 'manual';
  const { id } = place('Buy', 1000);
  for (const status of ['PendingNew', 'AgentAccepted'] as const) {
    orderDeskOf(context).lead(id, status);
    // Ten seconds would be more than enough for a complete fill, so an unchanged status shows that
    // nothing runs by itself.
    jest.advanceTimersByTime(10_000);
    expect(newest()).toMatchObject({ orderStatus: status, cumQty: 0 });
  }
  orderDeskOf(context).lead(id, 'PartiallyFilled');
  expect(newest()).toMatchObject({ orderStatus: 'PartiallyFilled', cumQty: 500 });
  orderDeskOf(context).lead(id, 'Filled');
  expect(newest()).toMatchObject({ orderStatus: 'Filled', cumQty: 1000 });
  // A filled order is finished and can't be led anywhere else.
  expect(() => orderDeskOf(context).lead(id, 'Canceled')).toThrow('is open');
});

it('reports a risk when the margin is low, and can have a negative balance', () => {
  const { swap } = account();
  expect(swap.risk().riskStatus).toBe('安全');
  // With the leverage still at 4, the buying power is only 80,000, and the costs of the seeded
  // holdings exceed 95% of it. The loss is larger than margin and gains together, so the net
  // assets fall below zero.
  swap.setCash({ margin: new BigNumber(20_000), settled: new BigNumber(-300_000) });
  expect(swap.risk().riskStatus).toBe('危险');
  expect(Number(swap.funds().netAssetsAmount?.CNY)).toBeLessThan(0);
  // What can be withdrawn is cut off at zero, even where the cash behind it is negative.
  expect(swap.funds()).toMatchObject({ marginWithdraw: { CNY: 0 }, plWithdraw: { CNY: 0 } });
  expectFundsToAddUp(swap.funds());
});

it('books a sale with gain and fee, and never sells the same shares twice', () => {
  place('Buy', 300);
  jest.advanceTimersByTime(4000);
  const paid = latest();
  marketOf(context).setPrice(SHARE, paid + 1);
  const realized = () => Number(account().swap.funds().historyRealizedPnlAmount?.CNY);
  const before = realized();

  // The limit is only the lowest acceptable price. The sale is filled at the market price, one
  // above what was paid, so the gain is 200 × 1 and not 200 × 0.5.
  place('Sell', 200, paid + 0.5);
  // The pending sale already claims 200 of the 300 shares, which leaves 100 to sell.
  expect(() => place('Sell', 200)).toThrow('可卖数量不足');
  jest.advanceTimersByTime(4000);
  expect(realized() - before).toBeCloseTo(200, 1);
  // A sale takes its share of the costs along, so the average cost of the remaining 100 shares
  // stays what was paid.
  expect(account().swap.position(listingOf(SHARE))).toMatchObject({ quantity: 100, dilutedCosts: paid });
  const [fee, amount] = flowsOf(context).find({ partyId: 'T1', businessTypes: ['SWAP'] });
  // Sorted, so that it doesn't matter which of the two flows comes first.
  expect([fee?.displayName, amount?.displayName].sort()).toEqual(['卖出成交', '卖出费用']);
  expectFundsToAddUp(account().swap.funds());
});

it('fills an order when its price is reached, and cancels it at the close', () => {
  // Rounded to cents, because the subtraction can leave stray binary digits in the price.
  const limit = Number((latest() - 1).toFixed(2));
  place('Buy', 100, limit);
  jest.advanceTimersByTime(60_000);
  expect(newest()?.orderStatus).toBe('New');
  marketOf(context).setPrice(SHARE, limit);
  jest.advanceTimersByTime(1000);
  expect(newest()?.orderStatus).toBe('Filled');

  // The price now equals the old limit, so this order waits one below it and isn't reached before
  // the close.
  place('Buy', 100, Number((latest() - 1).toFixed(2)));
  jest.advanceTimersByTime(5 * 3600_000);
  expect(newest()).toMatchObject({ orderStatus: 'Canceled', cumQty: 0 });
});

it('sends each step of an order, and new prices of holdings, to the subscribers of the account only', () => {
  const { token } = context.sessions.logIn(context.directory.capitalPartyOf(context.directory.userOf(party())));
  const watch = (orderAccounts: string[]) => {
    const frames: { topic: string; data: { orderStatus?: string; quantity?: number }[] }[] = [];
    // Collects the listeners that the channels register for messages. Calling the first one below
    // acts as a client that subscribes.
    const heard: ((data: string) => void)[] = [];
    context.channels.accept('fund', {
      send: (text) => void frames.push(JSON.parse(text)),
      close: () => {},
      on: (event: string, listener: unknown) => void (event === 'message' && heard.push(listener as never)),
    });
    heard[0]?.(JSON.stringify({ action: 'SUBSCRIBE', token, orderAccounts }));
    return frames;
  };
  const frames = watch([party().partyCode]);
  const others = watch(['TRS800102']);

  place('Buy', 200);
  jest.advanceTimersByTime(4000);
  const states = frames.filter(({ topic }) => topic === 'ORDER_UPDATE').map(({ data }) => data[0]?.orderStatus);
  expect(states).toEqual(['New', 'PartiallyFilled', 'Filled']);
  const held = frames.filter(({ topic }) => topic === 'POSITION_UPDATE').map(({ data }) => data[0]?.quantity);
  expect(held).toEqual([100, 200]);
  // `splice(0)` also empties the array, so the comparison further down sees only what the price
  // change sends. The three messages match the three steps of the order.
  expect(frames.splice(0).filter(({ topic }) => topic === 'ORDER_FUND_UPDATE')).toHaveLength(3);

  const announcePrices = () => tradeAccountsOf(context).announcePrices();
  // Records the price of the new holding as a starting point; without it, the next call would have
  // nothing to compare with.
  announcePrices();
  const price = latest() + 0.05;
  marketOf(context).setPrice(SHARE, price);
  // The second turn finds the same price and must stay silent, hence only one pair of frames
  // below.
  for (let turn = 0; turn < 2; turn += 1) announcePrices();
  const marketValue = expect.closeTo(price * 200, 2);
  expect(frames).toEqual([
    { topic: 'POSITION_UPDATE', data: [expect.objectContaining({ instrumentId: SHARE, marketValue })] },
    { topic: 'ORDER_FUND_UPDATE', data: [] },
  ]);
  expect(others).toEqual([]);
});

it("refuses orders that the account isn't allowed to place or can't pay", () => {
  const price = latest();
  expect(() => place('Buy', 150)).toThrow('整数倍');
  expect(() => place('Buy', 100, price * 1.2)).toThrow('涨跌停');
  expect(() => place('Buy', 10_000_000)).toThrow('购买力不足');
  expect(() => place('Sell', 100)).toThrow('可卖数量不足');
  // Returns a function, because `toThrow` has to make the call itself to catch the error.
  const buy = (partyId: string, instrumentId: string) => () =>
    orderDeskOf(context).place({
      party: party(partyId),
      listing: listingOf(instrumentId),
      side: 'Buy',
      type: 'Market',
      quantity: new BigNumber(100),
    });
  expect(buy('T3', SHARE)).toThrow('账户状态异常');
  expect(buy('T1', '609015.SH')).toThrow('品种'); // never available for swaps
  expect(buy('T6', SHARE)).toThrow('市场'); // this account trades Hong Kong shares only
  expect(buy('T6', '39001.HK')).not.toThrow();

  // Unlike the orders above, this one is accepted without an error and rejected only afterwards,
  // so the reason is read from its record.
  place('Buy', 1300);
  jest.advanceTimersByTime(1000);
  expect(newest()).toMatchObject({ orderStatus: 'Rejected', rejectReason: '风控拒绝' });
});
