/** @jest-environment node */

import type { OpenOptionBody } from '@/services/http/api/options';
import type { Id } from '@/utils/id';
import { type Context, createContext } from '../context';
import { tradeAccountsOf } from '../trading/tradeAccounts';
import { brokerOrdersOf } from './brokerOrders';
import { enquiriesOf } from './enquiries';

let context: Context;
beforeEach(() => {
  // Time must be fixed before the context is created, since the seeded data is dated from its
  // clock. The moment is a Wednesday morning.
  jest.useFakeTimers({ now: Date.parse('2026-03-18T10:00:00+08:00') });
  context = createContext(1);
});
afterEach(() => {
  // Stops the clock while the fake timers are still in place.
  context.clock.stop();
  jest.useRealTimers();
});

const party = () => context.directory.parties.find(({ partyId }) => partyId === 'T1') ?? fail('no account');
const account = () => tradeAccountsOf(context).of(party()).options;
/**
 * Orders come newest first, so index 0 is the one just placed.
 */
const newest = () => brokerOrdersOf(context).find(party(), { today: true, instruments: [] })[0];

function quotes(termWithTypeList: string[]) {
  enquiriesOf(context).create(party(), {
    instrumentList: ['砚池文创 609001.SH'],
    strategyList: [{ id: 'STR-100C', name: '100C' }],
    termWithTypeList,
    enquiryNotional: '100',
  } as never);
  // Lets the broker's reply run; before it, the lines have no price.
  jest.advanceTimersByTime(3000);
  return enquiriesOf(context).find(party(), { today: true })[0]?.subOrderList ?? [];
}
/**
 * Sizes are in 万, and a fresh quote has version 1.
 */
const open = (quoteId: Id | undefined, orderNotional: string, version = 1) =>
  brokerOrdersOf(context).open(party(), {
    quoteId,
    version,
    orderStrategy: 'MARKET_ORDER',
    partyAList: [{ orderNotional }],
  } as OpenOptionBody);

it('opens a position from a quote, and pays its premium', () => {
  const lines = quotes(['2W', '1M', '2M', '3M', '6M']);
  // The seeded enquiry used line numbers 1 to 5, so these are 6 to 10, and number 10 is the
  // broker's pass.
  expect(lines.map(({ quotedPrice }) => quotedPrice === null)).toEqual([false, false, false, false, true]);
  expect(() => open(lines[4]?.quoteId, '60')).toThrow('报价已失效');
  expect(() => open(lines[1]?.quoteId, '49')).toThrow('不能小于50万');

  // Raises the version to 2, so the next order with version 1 fails and the one naming 2 succeeds.
  enquiriesOf(context).quoteAnew(lines[1]?.quoteId ?? '', 6.5);
  expect(() => open(lines[1]?.quoteId, '60')).toThrow('报价已更新');
  const before = account().funds();
  open(lines[1]?.quoteId, '60', 2);
  // 60万 are 600,000 yuan, and 6.5 % of that is 39,000.
  const fee = 6000 * 6.5;
  // Compares differences, because seeded orders may already hold premiums.
  expect(Number(account().funds().frozenFund) - Number(before.frozenFund)).toBeCloseTo(fee, 2);
  jest.advanceTimersByTime(33_000);

  expect(newest()).toMatchObject({ currentState: 'COMPLETED', premiumFee: expect.closeTo(fee, 2) });
  const after = account().funds();
  // The hold is gone and the premium is booked, so the available amount falls by the fee once, not
  // twice.
  expect(after.frozenFund).toBe(before.frozenFund);
  expect(Number(before.availableAmount) - Number(after.availableAmount)).toBeCloseTo(fee, 2);
  expect(account().contracts[0]?.size.toNumber()).toBe(600_000);
});

it('closes only what no other closing order has reserved, and applies a change once the broker agrees', () => {
  // The first seeded contract, with 1,000,000 yuan or 100万.
  const contract = account().contracts.find(({ id }) => id === 'TD900001');
  const close = (maxNotional: string) =>
    brokerOrdersOf(context).close(party(), {
      tradeId: contract?.id,
      maxNotional,
      orderStrategy: 'MARKET_ORDER',
    } as never);
  close('60');
  // 60 are reserved already, so only 40 are left for another order.
  expect(() => close('50')).toThrow('超过可平规模');

  const id = newest()?.id ?? '';
  const change = (orderNotional: string) =>
    brokerOrdersOf(context).modify(party(), { id, orderNotional, orderStrategy: 'MARKET_ORDER' } as never);
  expect(() => change('101')).toThrow('超过可平规模'); // the position has 100
  change('30');
  // While the broker decides on the change, the customer can only view the order.
  expect(newest()?.nextOperations).toEqual([{ eventType: 'VIEW' }]);
  jest.advanceTimersByTime(40_000);
  expect(newest()).toMatchObject({ currentState: 'COMPLETED', orderNotional: 30 });
  // 1,000,000 less 30万 leaves 700,000, so the changed size counts and not the original 60.
  expect(contract?.size.toNumber()).toBe(700_000);
  expect(contract?.unwinds[0]?.unwindSettlementAmount).toBe(newest()?.clientSettlementAmount);
});

it('changes or cancels an order as the broker wants once the customer agrees', () => {
  const orders = brokerOrdersOf(context);
  const waiting = (state: string) => orders.find(party(), { today: true, status: state, instruments: [] })[0]?.id ?? '';
  // Looked up before the audits, because these move the orders to other states.
  const changed = waiting('CONFIRMED_MODIFICATION_PENDING_APPROVAL');
  expect(orders.changesOf(party(), changed)).toHaveLength(3);
  orders.auditChange(party(), changed, true);
  orders.audit(party(), waiting('PENDING_APPROVAL'), true);
  jest.advanceTimersByTime(3000);
  const found = orders.find(party(), { today: true, instruments: [] });
  expect(found.map(({ currentState, orderNotional }) => [currentState, orderNotional])).toEqual([
    ['CANCELLED', 100],
    ['COMPLETED', 120],
  ]);
  // Neither the cancelled nor the completed order may leave a premium held.
  expect(account().funds().frozenFund).toBe(0);
});
