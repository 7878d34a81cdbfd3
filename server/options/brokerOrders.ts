/*
 * Runs option orders from the request to a position or its payout. An order is checked, registered
 * and submitted for approval; once confirmed it completes after a short delay, and then either
 * adds a contract to the trade account or closes part of one. The fee of an opening order is held
 * under the order's id from the request on, and is released when the order completes or is
 * cancelled. Changes and cancellations wait for the other side's consent, and each step is allowed
 * only in its own state. Order sizes are in 万 but contract sizes in yuan, so they are converted
 * wherever the two meet.
 */
import { BigNumber } from 'bignumber.js';
import type {
  BrokerOrder,
  BrokerOrderEvent,
  CloseOptionBody,
  ModifyOptionOrderBody,
  OpenOptionBody,
  OrderModification,
} from '@/services/http/api/options';
import { type Id, isSameId } from '@/utils/id';
import { readDecimal } from '@/utils/number';
import { areaState, type Context } from '../context';
import type { Party } from '../directory';
import { flowsOf } from '../money/flows';
import type { Listing } from '../simulation/instruments';
import { listingOf } from '../simulation/instruments';
import { marketOf } from '../simulation/state';
import { tradeAccountsOf } from '../trading/tradeAccounts';
import { type Contract, isLive, premiumOf, worthOf } from './contract';
import { enquiriesOf } from './enquiries';
import { optionError } from './optionError';
import { BROKER, expiryOf, SMALLEST_SIZE } from './strategies';

/** Long enough for a user to change or cancel the order. */
const CONFIRM_MS = 30_000;
/**
 * The time between confirmation and completion, in which the order shows as CONFIRMED.
 */
const COMPLETE_MS = 3000;
/**
 * Turns a size in 万 into yuan: an order of 150 becomes a contract of 1,500,000.
 */
const WAN = 10_000;

/**
 * The usual way is ORDERED, CONFIRMED, COMPLETED. A customer's change leads back to ORDERED
 * whether it is accepted or not, and a broker's change leads on to CONFIRMED.
 */
type State =
  | 'PENDING_APPROVAL' // the broker wants to cancel; the customer has to agree
  | 'ORDERED'
  | 'ORDERED_MODIFICATION_PENDING_APPROVAL' // the customer wants a change; the broker has to agree
  | 'CONFIRMED'
  | 'CONFIRMED_MODIFICATION_PENDING_APPROVAL' // the broker wants a change; the customer has to agree
  | 'COMPLETED'
  | 'CANCELLED';

/**
 * What the customer is offered in each state. This is only for display: the methods check the
 * state themselves through expect(), so a new action has to be added in both places.
 */
const ACTIONS: Record<State, BrokerOrderEvent[]> = {
  PENDING_APPROVAL: ['VIEW', 'AUDIT_PASS', 'AUDIT_REJECT'],
  ORDERED: ['VIEW', 'CANCEL', 'INFO_MODIFICATION'],
  ORDERED_MODIFICATION_PENDING_APPROVAL: ['VIEW'],
  CONFIRMED: ['VIEW'],
  CONFIRMED_MODIFICATION_PENDING_APPROVAL: ['VIEW', 'MODIFICATION_AUDIT'],
  COMPLETED: ['VIEW'],
  CANCELLED: ['VIEW'],
};

interface Order {
  party: Party;
  listing: Listing;
  state: State;
  createdAt: number;
  /** In 万. */
  size: BigNumber;
  /**
   * The omitted fields depend on the state, the size or the market, and recordOf() works them out
   * at each read, so no stored copy can become outdated.
   */
  record: Omit<BrokerOrder, 'currentState' | 'nextOperations' | 'quote' | 'orderNotional'> & {
    id: string;
    orderId: string;
    termWithUnit: string;
  };
  /** The position that the order closes. */
  closes?: Contract;
  /**
   * A proposed change: the rows show it, and `accept` applies it. Null while nothing is proposed.
   */
  changes: { rows: OrderModification[]; accept: () => void } | null;
}

/**
 * How the order is to be executed. These are the fields that a change can replace, apart from the
 * size.
 */
type Entry = Pick<BrokerOrder, 'orderStrategy' | 'ceilingPrice' | 'twapAbsoluteMin'>;

/** Option orders. The broker confirms an order after a while; it then opens or closes a position. */
class BrokerOrders {
  /**
   * Finished orders stay here too, because the length gives the next number.
   */
  private readonly orders: Order[] = [];

  constructor(private readonly context: Context) {
    this.seed();
  }

  /**
   * All checks come before the hold, and the order is registered last, so a refused request leaves
   * neither a hold nor an order.
   */
  open(party: Party, body: OpenOptionBody) {
    const line = enquiriesOf(this.context).quoted(party, body.quoteId);
    // A newer version may have another price, so the customer has to confirm again.
    if (body.version !== line.version) optionError('报价已更新，请重新确认');
    const size = checkedSize(body.partyAList[0]?.orderNotional);
    // A quote without a size counts as zero and therefore allows no order.
    if (size.gt(line.record.quotedNotional ?? 0)) optionError('下单规模超过报价规模');
    const premium = line.record.quotedPrice ?? 0;
    const order = this.newOrder(
      { party, listing: line.listing, size },
      {
        quoteId: line.record.quoteId,
        productType: line.record.productType,
        brokerOrderType: 'OPEN',
        strategyName: line.strategy.strategyName,
        termWithUnit: line.record.termWithType,
        premium,
        ...entryOf(body),
      },
    );
    // The fee is worked out from the new order itself, so the amount held here and the one booked
    // at completion follow the same formula.
    const fee = feeOf(order);
    const { options } = tradeAccountsOf(this.context).of(party);
    if (fee.gt(options.purchasePower())) optionError('可用购买力不足');
    // Held under the order's id, which end() and openPosition() later use to release it.
    options.hold(order.record.id, fee);
    enquiriesOf(this.context).noteOrder(line, size);
    this.start(order);
  }

  /**
   * Closing costs no fee, so nothing is held. What is limited is the size, by the part of the
   * position that no other pending order claims.
   */
  close(party: Party, body: CloseOptionBody) {
    const contract = tradeAccountsOf(this.context)
      .of(party)
      .options.contracts.find(({ id }) => id === body.tradeId);
    if (!contract) optionError('持仓合约不存在');
    // Any positive size will do, unlike for an opening order, so that a small rest of a position
    // can still be closed.
    const size = positiveSize(body.maxNotional);
    if (size.times(WAN).gt(this.closable(party, contract))) optionError('平仓规模超过可平规模');
    // The terms come from the contract and replace the defaults of a new order. The premium goes
    // back from a fraction to a percentage: 0.0235 becomes 2.35.
    const order = this.newOrder(
      { party, listing: contract.listing, size },
      {
        tradeId: contract.id,
        brokerOrderType: 'UNWIND',
        strategyName: contract.strategyName,
        termWithUnit: contract.term,
        effectiveDate: contract.initialDate,
        expiryDate: this.context.clock.day(),
        initialSpot: contract.initialPrice,
        premium: contract.premiumRate.times(100).toNumber(),
        ...entryOf(body),
      },
    );
    // Set before the order is registered, since closable() finds the claims on a contract by this
    // field.
    order.closes = contract;
    this.start(order);
  }

  /**
   * The closable size in yuan: the position less all pending closing orders, except `apart`, which are about to be
   * changed.
   */
  closable(party: Party, contract: Contract, apart: Id[] = []) {
    // Confirmed orders still count, because they reduce the contract only on completion. With a
    // position of 1,000,000 yuan and a pending order of 30 万, 700,000 remain closable. `apart` may
    // have either of an order's two ids.
    const claimed = this.orders.filter(
      (order) =>
        order.party === party &&
        order.closes === contract &&
        isPending(order) &&
        !apart.some((id) => isSameId(id, order.record.id) || isSameId(id, order.record.orderId)),
    );
    return claimed.reduce((left, { size }) => left.minus(size.times(WAN)), contract.size);
  }

  /** Newest first. */
  find(party: Party, { today, status, instruments }: { today: boolean; status?: string; instruments: string[] }) {
    const { clock } = this.context;
    // Filters that are missing or empty let everything pass. Sorting makes a new array, and orders
    // of the same moment keep their stored sequence.
    return this.orders
      .filter((order) => order.party === party)
      .filter(({ createdAt }) => !today || clock.day(createdAt) === clock.day())
      .filter(({ state }) => !status || state === status)
      .filter(({ listing }) => !instruments.length || instruments.includes(listing.record.instrumentId))
      .toSorted((one, other) => other.createdAt - one.createdAt)
      .map((order) => this.recordOf(order));
  }

  /**
   * An order without a proposal gives an empty list, but an unknown id is an error.
   */
  changesOf = (party: Party, id: Id | undefined) => this.own(party, id).changes?.rows ?? [];

  /**
   * Proposes a change without applying it. The order keeps its old size and terms until the broker
   * agrees.
   */
  modify(party: Party, body: ModifyOptionOrderBody) {
    const order = this.expect(party, body.id, 'ORDERED');
    const size = order.closes ? positiveSize(body.orderNotional) : checkedSize(body.orderNotional);
    const entry = entryOf(body);
    // The old fee is already held, so only the difference has to be covered. It is negative when
    // the order gets smaller.
    const extraFee = feeOf({ ...order, size }).minus(feeOf(order));
    const { options } = tradeAccountsOf(this.context).of(party);
    // The order's own claim is left out, or it would count against itself. Raising 60 万 to 80 万 on
    // a position of 1,000,000 yuan is possible, though only 400,000 are unclaimed.
    if (order.closes && size.times(WAN).gt(this.closable(party, order.closes, [order.record.id])))
      optionError('平仓规模超过可平规模');
    if (!order.closes && extraFee.gt(options.purchasePower())) optionError('可用购买力不足');
    this.propose(order, size, entry);
    if (order.changes?.rows.length === 0) optionError('未修改任何内容');
    this.enter(order, 'ORDERED_MODIFICATION_PENDING_APPROVAL');
    // Returns the callback and runs nothing yet. Either decision sends the order through start()
    // again, with a new wait for confirmation.
    const settle = (isApproved: boolean) => () => {
      this.settleChange(order, isApproved);
      this.start(order);
    };
    this.context.approvals.submit({
      kind: 'optionOrderChange',
      id: order.record.id,
      approve: settle(true),
      reject: settle(false),
    });
  }

  private propose(order: Order, size: BigNumber, entry: Entry) {
    order.changes = {
      rows: changedRows(order, size, entry),
      // The size is set first because feeOf() reads it for the new hold. The entry's undefined
      // fields are copied as well, which clears a price limit when the order type no longer has
      // one.
      accept: () => {
        order.size = size;
        Object.assign(order.record, entry);
        if (!order.closes) tradeAccountsOf(this.context).of(order.party).options.hold(order.record.id, feeOf(order));
      },
    };
  }

  /**
   * Possible only in ORDERED; after confirmation the order can't be cancelled this way.
   */
  cancel(party: Party, id: Id) {
    this.end(this.expect(party, id, 'ORDERED'));
  }

  /**
   * The customer's answer to a change by the broker. Whether accepted or not, the order is
   * confirmed next, with the new or the old terms, and needs no further approval.
   */
  auditChange(party: Party, id: Id, passed: boolean) {
    const order = this.expect(party, id, 'CONFIRMED_MODIFICATION_PENDING_APPROVAL');
    this.settleChange(order, passed);
    this.confirm(order);
  }

  /**
   * The proposal is dropped in either case, so it can't be applied twice.
   */
  private settleChange(order: Order, isApproved: boolean) {
    if (isApproved) order.changes?.accept();
    order.changes = null;
  }

  /**
   * Agreeing ends the order. Refusing puts it back to ORDERED and starts a new wait for the
   * broker.
   */
  audit(party: Party, id: Id, passed: boolean) {
    const order = this.expect(party, id, 'PENDING_APPROVAL');
    if (passed) this.end(order);
    else this.start(order);
  }

  /**
   * Another party's order is reported like one that doesn't exist.
   */
  private own(party: Party, id: Id | undefined) {
    return this.orders.find((order) => order.party === party && order.record.id === id) ?? optionError('订单不存在');
  }

  /**
   * Protects against requests from an outdated screen, for example a cancellation that arrives
   * after the confirmation.
   */
  private expect(party: Party, id: Id, state: State) {
    const order = this.own(party, id);
    return order.state === state ? order : optionError('订单状态已变更，请刷新后重试');
  }

  /**
   * Builds an order without registering it. `terms` comes last and so replaces the defaults, for
   * instance the expiry date of a closing order; a field given as undefined replaces its default
   * too.
   */
  private newOrder(
    {
      party,
      listing,
      size,
      createdAt = this.context.clock.now(),
    }: Pick<Order, 'party' | 'listing' | 'size'> & { createdAt?: number },
    terms: Pick<Order['record'], 'brokerOrderType' | 'strategyName' | 'termWithUnit' | 'premium'> &
      Partial<Order['record']>,
  ): Order {
    const { clock } = this.context;
    const { instrumentId, instrumentName, tradingCurrency } = listing.record;
    // Taken from the number of orders, so an order must be registered before the next is built.
    // The third order gets BO0003, and its orderId puts the day before the same four digits.
    const number = String(this.orders.length + 1).padStart(4, '0');
    const day = clock.day(createdAt);
    return {
      party,
      listing,
      size,
      createdAt,
      state: 'ORDERED',
      changes: null,
      record: {
        id: `BO${number}`,
        orderId: `${day.replaceAll('-', '')}${number}`,
        instrumentCode: instrumentId,
        instrumentName,
        instrumentTradingCurrency: tradingCurrency,
        productType: 'VANILLA',
        effectiveDate: day,
        expiryDate: expiryOf(terms.termWithUnit, day),
        createAt: clock.dateTime(createdAt),
        partyA: party.partyId,
        partyAName: party.partyName,
        partyATradingDeskId: `${party.partyId}-DESK`,
        partyBName: BROKER.name,
        ...terms,
      },
    };
  }

  /**
   * The executed size stays 0 until completion, since orders are never filled in part.
   */
  private recordOf({ record, state, size, listing }: Order): BrokerOrder & { id: string } {
    return {
      ...record,
      currentState: state,
      orderNotional: size.toNumber(),
      executeNotional: state === 'COMPLETED' ? size.toNumber() : 0,
      quote: marketOf(this.context).quote(listing),
      nextOperations: ACTIONS[state].map((eventType) => ({ eventType })),
    };
  }

  private start(order: Order) {
    // start() also runs for orders that return from a change or a refused cancellation; those must
    // not be listed twice.
    if (!this.orders.includes(order)) this.orders.unshift(order);
    this.enter(order, 'ORDERED');
    const { id } = order.record;
    // An approval confirms the order, while a rejection cancels it and frees its hold.
    this.context.approvals.submit(
      { kind: 'optionOrder', id, approve: () => this.confirm(order), reject: () => this.end(order) },
      CONFIRM_MS,
    );
  }

  private confirm(order: Order) {
    this.enter(order, 'CONFIRMED');
    this.context.clock.after(COMPLETE_MS, () => this.complete(order));
  }

  private complete(order: Order) {
    // The timer is never cleared, so a call that finds the order in another state must do nothing.
    if (order.state !== 'CONFIRMED') return;
    if (order.closes?.size.lt(order.size.times(WAN))) return this.end(order); // the position has been closed meanwhile
    if (order.closes) this.settle(order, order.closes);
    else this.openPosition(order);
    // Comes after the bookings, so that a client refreshing on this message finds the finished
    // position or payout.
    this.enter(order, 'COMPLETED');
    this.context.channels.sendToParty(order.party, 'ORDER_FUND_UPDATE');
  }

  private openPosition(order: Order) {
    const { options } = tradeAccountsOf(this.context).of(order.party);
    const { record, size, listing } = order;
    const fee = feeOf(order);
    const price = marketOf(this.context).latestPrice(listing);
    // The hold is lifted before the same fee is booked, so that the money isn't both held and
    // spent.
    options.release(record.id);
    options.book(fee.negated());
    flowsOf(this.context).add(order.party, {
      type: 'PREMIUM',
      amount: fee.negated(),
      currency: 'CNY',
      business: 'OPTION',
      remark: record.instrumentName,
    });
    Object.assign(record, {
      initialSpot: price,
      clientInitialSpot: price,
      premiumFee: fee.toNumber(),
      tradeId: `TD${record.orderId}`,
    });
    // The id equals the record's tradeId, by which close() finds the contract. `size` shrinks with
    // each closing while `initialSize` stays. A premium of 2.35 percent is stored as 0.0235.
    options.contracts.unshift({
      id: `TD${record.orderId}`,
      orderId: record.orderId,
      counterpartyId: BROKER.id,
      listing,
      strategyName: record.strategyName ?? '',
      productType: record.productType ?? 'VANILLA',
      term: record.termWithUnit,
      initialSize: size.times(WAN),
      size: size.times(WAN),
      premiumRate: new BigNumber(record.premium ?? 0).div(100),
      initialPrice: price,
      initialDate: record.effectiveDate ?? '',
      dueDate: record.expiryDate ?? '',
      unwinds: [],
    });
  }

  private settle({ party, size, record }: Order, contract: Contract) {
    const amount = this.unwind(party, contract, size.times(WAN));
    const clientExecutePrice = marketOf(this.context).latestPrice(contract.listing);
    Object.assign(record, { clientExecutePrice, clientSettlementAmount: amount.toNumber() });
  }

  /** Closes a part of a position and pays out its value. */
  private unwind(party: Party, contract: Contract, size: BigNumber) {
    const { clock } = this.context;
    const market = marketOf(this.context);
    // The value is taken for the closed part only, and before the contract is reduced.
    const amount = worthOf(contract, market, clock.now(), size);
    contract.size = contract.size.minus(size);
    contract.unwinds.push({
      unwindDate: clock.day(),
      underlyingAssetPrice: market.latestPrice(contract.listing),
      unwindNotional: size.toNumber(),
      unwindSettlementAmount: amount.toNumber(),
    });
    // The same amount goes to the balance, the flow and the contract's list of closings, so the
    // three agree.
    tradeAccountsOf(this.context).of(party).options.book(amount);
    flowsOf(this.context).add(party, {
      type: 'PAYMENT_OPTION',
      amount,
      currency: 'CNY',
      business: 'OPTION',
      remark: contract.listing.record.instrumentName,
    });
    return amount;
  }

  /** Pays out positions after their last day. */
  settleDue() {
    const today = this.context.clock.day();
    for (const { party, options } of tradeAccountsOf(this.context).all) {
      for (const contract of options.contracts) {
        // A contract due today is left alone until the clock's day has moved past it. The dates
        // are texts with the year first, so comparing them as texts follows the calendar.
        if (isLive(contract) && contract.dueDate < today) this.unwind(party, contract, contract.size);
      }
    }
  }

  private end(order: Order) {
    // Withdrawn so that a later approval can't confirm a cancelled order. The release below also
    // runs for closing orders, though they have no hold.
    this.context.approvals.withdraw(order.record.id);
    tradeAccountsOf(this.context).of(order.party).options.release(order.record.id);
    this.enter(order, 'CANCELLED');
    this.context.channels.sendToParty(order.party, 'ORDER_FUND_UPDATE');
  }

  /**
   * State changes go through here so that the customer's screens refresh; only the seeded orders
   * get their state directly.
   */
  private enter(order: Order, state: State) {
    order.state = state;
    this.context.channels.sendToParty(order.party, 'OPTION_ORDER_REFRESH');
  }

  /** Two orders that wait for the customer's decision: the broker wants to cancel one and to change the other. */
  private seed() {
    const party = this.context.directory.parties.find(({ partyId }) => partyId === 'T1');
    if (!party) return;
    const createdAt = this.context.clock.now(); // the same for both, so that their order is stable
    const common = { brokerOrderType: 'OPEN', termWithUnit: '1M', orderStrategy: 'MARKET_ORDER' } as const;
    const add = (
      size: number,
      state: State,
      terms: Pick<BrokerOrder, 'strategyName' | 'premium' | 'latestComments'>,
    ) => {
      const subject = { party, listing: listingOf('609002.SH'), size: new BigNumber(size), createdAt };
      const order = this.newOrder(subject, { ...common, ...terms });
      // Set without start(), so no approval is submitted and the order waits until the customer
      // decides.
      order.state = state;
      this.orders.push(order);
      // Held as for a real order, so that ending or completing it has something to release.
      tradeAccountsOf(this.context).of(party).options.hold(order.record.id, feeOf(order));
      return order;
    };
    add(100, 'PENDING_APPROVAL', { strategyName: '103C', premium: 2.35, latestComments: '标的当日波动过大，无法对冲' });
    const changed = add(150, 'CONFIRMED_MODIFICATION_PENDING_APPROVAL', { strategyName: '105C', premium: 1.9 });
    // Proposes 120 万 instead of 150 and a price limit instead of a market order, which shows as
    // three changed rows. The order itself keeps 150 until auditChange() accepts.
    this.propose(changed, new BigNumber(120), { orderStrategy: 'LIMITED_ORDER', ceilingPrice: 68.5 });
  }
}

/**
 * Orders waiting for either side's consent count as pending too, so they keep their claim on a
 * position.
 */
const isPending = ({ state }: Order) => state !== 'COMPLETED' && state !== 'CANCELLED';

/**
 * The record has the premium in percent and the size is in 万: 100 at 2.35 becomes 1,000,000 yuan
 * and 0.0235. A missing premium counts as zero.
 */
const feeOf = ({ size, record }: Order) => premiumOf(size.times(WAN), new BigNumber(record.premium ?? 0).div(100));

/**
 * Zero, negative and unreadable values are all refused.
 */
function positiveSize(value: unknown) {
  const size = readDecimal(value);
  return size?.gt(0) ? size : optionError('请输入规模');
}

/**
 * The smallest size itself is allowed.
 */
function checkedSize(value: unknown) {
  const size = readDecimal(value);
  return size?.gte(SMALLEST_SIZE) ? size : optionError(`下单规模不能小于${SMALLEST_SIZE}万`);
}

/** The order type with its parameters; those of other types are dropped. */
function entryOf({ orderStrategy, ceilingPrice, twapAbsoluteMin }: Entry): Entry {
  // A missing or unreadable price fails as well, not only zero or less.
  if (orderStrategy === 'LIMITED_ORDER' && !readDecimal(ceilingPrice)?.gt(0)) optionError('请输入限制价格');
  return {
    orderStrategy,
    ceilingPrice: orderStrategy === 'LIMITED_ORDER' ? ceilingPrice : undefined,
    twapAbsoluteMin: orderStrategy === 'TWAP' ? twapAbsoluteMin : undefined,
  };
}

function changedRows({ size, record }: Order, newSize: BigNumber, entry: Entry): OrderModification[] {
  const rows: OrderModification[] = [
    { modifyAttribute: 'ORDER_NOTIONAL', initialValue: size.toNumber(), modifiedValue: newSize.toNumber() },
    { modifyAttribute: 'ORDER_STRATEGY', initialValue: record.orderStrategy, modifiedValue: entry.orderStrategy },
    { modifyAttribute: 'CEILING_PRICE', initialValue: record.ceilingPrice, modifiedValue: entry.ceilingPrice },
    {
      modifyAttribute: 'TWAP_ABSOLUTE_MIN',
      initialValue: record.twapAbsoluteMin,
      modifiedValue: entry.twapAbsoluteMin,
    },
  ];
  // Compared as texts, with missing values as empty ones: 68.5 equals '68.5', and null equals
  // undefined, but '68.50' would count as a change. An empty result makes modify() refuse the
  // request.
  return rows.filter(({ initialValue, modifiedValue }) => String(initialValue ?? '') !== String(modifiedValue ?? ''));
}

export const brokerOrdersOf = areaState((context) => new BrokerOrders(context));
