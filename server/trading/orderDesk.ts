/*
 * Checks new swap orders, stores them in the account and plays out their execution with timers. A
 * placed order is tried after a delay, filled in up to two parts, and cancelled when its trading
 * day ends; cancelling and rejecting take effect through the same status change. Timers are not
 * withdrawn, so each one looks at the order's present status before acting. Changes are announced
 * to the party after the order has been updated.
 */
import { BigNumber } from 'bignumber.js';
import type { OrderType } from '@/config/orderTypes';
import type { OmsOrder, OrderCalcResult, OrderSide } from '@/services/http/api/orders';
import { areaState, type Context } from '../context';
import type { Party } from '../directory';
import { positivePart } from '../money/decimal';
import { ratesOf } from '../money/rates';
import { refuse } from '../refusal';
import type { Listing } from '../simulation/instruments';
import { marketOf } from '../simulation/state';
import { endOfOrderDay } from '../simulation/tradingHours';
import {
  isCancellable,
  isOpen,
  type Order,
  type OrderStatus,
  orderNumber,
  orderRecord,
  pendingQuantity,
} from './order';
import { feeFor } from './swapAccount';
import { type TradeAccount, tradeAccountsOf } from './tradeAccounts';

const STEP_MS = 2000;
/**
 * Used while the order can't trade yet; STEP_MS is the wait before the first attempt and between
 * the two fills.
 */
const RETRY_MS = 1000;
const REJECT_MS = 1000;
const CANCEL_MS = 500;
/** Orders of this size are always rejected, to demonstrate a rejection. */
const REJECTED_QUANTITY = 1300;

interface OrderRequest {
  party: Party;
  listing: Listing;
  side: OrderSide;
  type: OrderType;
  /**
   * May be missing for market orders only, which take the latest price instead.
   */
  price?: BigNumber;
  quantity: BigNumber;
}

/** Accepts swap orders and simulates their execution. */
class OrderDesk {
  /** The seeded orders have lower numbers. */
  private count = 100;

  constructor(private readonly context: Context) {}

  /**
   * Also used by `checkQuantity`, so the quantities a customer sees and those an order is held to
   * come from the same sums. Buying power is converted to the listing's currency: 10,000 at a
   * price of 13 is 769.2 units, which gives 700 with lots of 100. A price of 0 stands for the
   * latest price.
   */
  calculate({
    party,
    listing,
    price,
    quantity,
  }: Pick<OrderRequest, 'party' | 'listing'> & { price: BigNumber; quantity: BigNumber }): OrderCalcResult {
    const { swap, terms } = tradeAccountsOf(this.context).of(party);
    const { currency, tradingCurrency } = listing.record;
    const power = ratesOf(this.context).convert(positivePart(swap.buyingPower()), terms.currency, currency);
    const chosenPrice = price.gt(0) ? price : this.latestPrice(listing);
    return {
      buyableQuantity: wholeLots(listing, power.div(chosenPrice)),
      sellableQuantity: swap.sellableQuantity(listing),
      availableAmount: power.dp(2, BigNumber.ROUND_DOWN).toNumber(),
      predictiveFees: feeFor(chosenPrice.times(quantity)).toNumber(),
      tradingCurrency,
    };
  }

  /**
   * The checks come before anything is changed, so a refused request takes no order number and
   * leaves no order behind.
   */
  place(request: OrderRequest): Order {
    const account = tradeAccountsOf(this.context).of(request.party);
    const { clock, settings } = this.context;
    checkMayTrade(account, request.listing);
    const price = this.checkedPrice(request);
    this.checkQuantity(account, request, price);
    const now = clock.now();
    const order: Order = {
      id: orderNumber(clock.day(now), ++this.count),
      listing: request.listing,
      side: request.side,
      type: request.type,
      price,
      quantity: request.quantity.toNumber(),
      filled: 0,
      cumFund: new BigNumber(0),
      fees: new BigNumber(0),
      status: 'New',
      createdAt: now,
      updatedAt: now,
      endsAt: endOfOrderDay(request.listing.unit, now, settings.alwaysOpen),
    };
    account.swap.orders.push(order);
    this.announce(account, order, { traded: false });
    // Such an order gets only the rejection timer and no execution timer, so it can't fill by
    // itself before it is rejected.
    if (order.quantity === REJECTED_QUANTITY) clock.after(REJECT_MS, () => this.reject(account, order));
    else this.continueLater(account, order, STEP_MS);
    return order;
  }

  cancel(party: Party, wanted: (record: OmsOrder) => boolean) {
    const account = tradeAccountsOf(this.context).of(party);
    // The condition sees the published record, so callers can match on its fields, such as
    // `orderId` or `clOrderId`.
    const order = account.swap.orders.find((one) => wanted(orderRecord(one, party, this.context.clock)));
    if (!order) refuse(400, '委托不存在');
    if (!isCancellable(order)) refuse(400, '当前状态不可撤单');
    // Cancelling has two steps. PendingCancel stops the execution timer from filling the order,
    // and after the delay it becomes Canceled unless something else has closed it.
    this.enter(account, order, 'PendingCancel');
    this.context.clock.after(CANCEL_MS, () => this.enter(account, order, 'Canceled'));
  }

  /** For tests: sets an open order to another status. "PartiallyFilled" fills half of it, "Filled" the rest. */
  lead(orderId: string, status: OrderStatus) {
    const found = tradeAccountsOf(this.context).all.flatMap((account) =>
      account.swap.orders.filter(({ id }) => id === orderId).map((order) => ({ account, order })),
    )[0];
    // The search covers all accounts, and a closed order is treated like an unknown one.
    if (!found || !isOpen(found.order)) refuse(404, `No order "${orderId}" is open.`);
    const { account, order } = found;
    if (status === 'PartiallyFilled' && firstPart(order) === 0) refuse(400, 'The order has no part left to fill.');
    // Fills at once without asking `canTrade`, so it works outside trading hours, with manual
    // fills and at a price beyond the limit.
    if (status === 'PartiallyFilled') this.trade(account, order, firstPart(order));
    else if (status === 'Filled') this.trade(account, order, pendingQuantity(order));
    else if (status === 'Rejected') this.reject(account, order);
    else this.enter(account, order, status);
  }

  /** Newest first. */
  records(party: Party): OmsOrder[] {
    // `toSorted` returns a copy, so the account's own list keeps its order. Orders of the same
    // millisecond are sorted by number, higher first.
    const { swap } = tradeAccountsOf(this.context).of(party);
    return swap.orders
      .toSorted((one, other) => other.createdAt - one.createdAt || (other.id > one.id ? 1 : -1))
      .map((order) => orderRecord(order, party, this.context.clock));
  }

  /** Fills half of the order when its price is reached, and the rest a little later. */
  private continueLater(account: TradeAccount, order: Order, delay: number) {
    this.context.clock.after(delay, () => {
      if (!isOpen(order) || order.status === 'PendingCancel') return;
      // Expiry is tested before trading, so an order whose day has ended can't fill any more. What
      // was filled earlier remains.
      if (this.context.clock.now() >= order.endsAt) this.enter(account, order, 'Canceled');
      else if (this.canTrade(order)) {
        // With lots of 100, an order for 500 fills 200 and later 300. An order for 100 has no half
        // in whole lots, so `firstPart` gives 0 and it is filled in one go.
        this.trade(account, order, firstPart(order) || pendingQuantity(order));
        if (order.status === 'PartiallyFilled') this.continueLater(account, order, STEP_MS);
      } else this.continueLater(account, order, RETRY_MS);
    });
  }

  private trade(account: TradeAccount, order: Order, quantity: number) {
    // A market order fills at the price fixed when it was placed. A limit order fills at the
    // latest price, which may be better than its limit.
    const price = order.type === 'Market' ? order.price : this.latestPrice(order.listing);
    order.updatedAt = this.context.clock.now();
    account.swap.fill(order, quantity, price);
    // Must follow `fill`, because the pending quantity is computed from the filled amount.
    order.status = pendingQuantity(order) === 0 ? 'Filled' : 'PartiallyFilled';
    this.announce(account, order, { traded: true });
  }

  private canTrade({ listing, type, side, price, status }: Order) {
    // With manual fills the timer keeps retrying without trading until the order expires; `lead`
    // is then the way to fill it.
    if (status === 'PendingNew' || this.context.settings.fills === 'manual') return false;
    if (!marketOf(this.context).moment(listing).open) return false;
    if (type === 'Market') return true;
    const latest = this.latestPrice(listing);
    return side === 'Buy' ? latest.lte(price) : latest.gte(price);
  }

  private reject(account: TradeAccount, order: Order) {
    if (!isOpen(order)) return;
    order.rejectReason = '风控拒绝';
    this.enter(account, order, 'Rejected');
  }

  private enter(account: TradeAccount, order: Order, status: OrderStatus) {
    // A closed status is final. This lets late timers run harmlessly, for example a cancellation
    // whose order has been filled in the meantime.
    if (!isOpen(order)) return;
    order.status = status;
    order.updatedAt = this.context.clock.now();
    this.announce(account, order, { traded: true });
  }

  private announce({ party, swap }: TradeAccount, order: Order, { traded }: { traded: boolean }) {
    const { channels, clock } = this.context;
    channels.sendToParty(party, 'ORDER_UPDATE', [orderRecord(order, party, clock)]);
    // A new buy order leaves the position out; a new sell order and later changes of either side
    // send it.
    if (traded || order.side === 'Sell') channels.sendToParty(party, 'POSITION_UPDATE', [swap.position(order.listing)]);
    channels.sendToParty(party, 'ORDER_FUND_UPDATE');
  }

  private checkedPrice({ listing, type, price }: OrderRequest) {
    const quote = marketOf(this.context).quote(listing);
    if (quote.tradingStatus === 2 || quote.tradingStatus === 3) refuse(400, '该证券已停牌或退市，无法交易');
    if (type === 'Market') return new BigNumber(quote.latestPrice);
    if (!price) refuse(400, '请输入委托价格');
    // Where the quote has no limit, the price is compared with itself, so that side never refuses.
    if (price.gt(quote.highLimited ?? price) || price.lt(quote.lowLimited ?? price))
      refuse(400, '委托价格超出涨跌停范围');
    return price;
  }

  /**
   * Takes the price already checked, so a market order is measured at the latest price. With 250
   * sellable and lots of 100, selling 200 or all 250 passes, but 150 is refused.
   */
  private checkQuantity(account: TradeAccount, { party, listing, side, quantity }: OrderRequest, price: BigNumber) {
    const { lotSize, minTradingUnit } = listing.record;
    const { buyableQuantity = 0, sellableQuantity = 0 } = this.calculate({ party, listing, price, quantity });
    if (side === 'Sell') {
      if (quantity.gt(sellableQuantity)) refuse(400, '可卖数量不足');
      // A holding that is no whole number of lots may be sold completely.
      if (quantity.eq(account.swap.sellableQuantity(listing))) return;
    } else if (quantity.gt(buyableQuantity)) refuse(400, '可用购买力不足');
    if (quantity.lt(minTradingUnit) || !quantity.mod(lotSize).isZero()) refuse(400, `委托数量须为${lotSize}的整数倍`);
  }

  private latestPrice = (listing: Listing) => new BigNumber(marketOf(this.context).latestPrice(listing));
}

/**
 * A unit without an entry gives undefined, which matches no permitted market type, so the order is
 * refused.
 */
const MARKET_TYPES: Record<string, string> = { SH: 'A_SHARE', HK: 'HONG_KONG' };
const VARIETIES: Record<string, string> = { PUBLIC_FUND: 'ETF' };

/**
 * The tests go from the account to the market, the variety and the currency; the first that fails
 * decides the message.
 */
function checkMayTrade({ status, businesses, varieties, currencies }: TradeAccount, { record, unit }: Listing) {
  if (status !== 'NORMAL') refuse(400, '账户状态异常，暂不可交易');
  const market = varieties.find(({ marketType }) => marketType === MARKET_TYPES[unit]);
  if (!businesses.includes('SWAP') || !market) refuse(400, '暂无当前市场交易权限');
  // Types without an entry in VARIETIES are looked up under their own name.
  const variety = VARIETIES[record.instrumentType] ?? record.instrumentType;
  if (!record.enableSwap || !market.orderVarieties.includes(variety)) refuse(400, '暂无当前品种交易权限');
  if (!currencies.includes(record.tradingCurrency)) refuse(400, '该账户不支持此币种');
}

/** About half of an unfilled order, in whole lots; 0 if it has been partially filled or is too small. */
const firstPart = ({ listing, quantity, filled }: Order) =>
  filled === 0 ? wholeLots(listing, new BigNumber(quantity).div(2)) : 0;

/**
 * Rounds down, so 769.2 units in lots of 100 become 700, and less than one lot becomes 0.
 */
const wholeLots = ({ record }: Listing, quantity: BigNumber) =>
  quantity.div(record.lotSize).dp(0, BigNumber.ROUND_DOWN).times(record.lotSize).toNumber();

export const orderDeskOf = areaState((context) => new OrderDesk(context));
