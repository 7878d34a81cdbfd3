import { BigNumber } from 'bignumber.js';
import type { Currency } from '@/config/currencies';
import type { SwapFundDetail } from '@/services/http/api/accounts';
import type { OmsPosition } from '@/services/http/api/orders';
import type { AmountByCurrency } from '@/services/http/api/records';
import type { Party } from '../directory';
import { positivePart, sum, ZERO } from '../money/decimal';
import type { FlowType } from '../money/flows';
import type { Purse } from '../money/purse';
import { CURRENCIES, type Rates } from '../money/rates';
import type { Listing } from '../simulation/instruments';
import type { Market } from '../simulation/market';
import { isOpen, type Order, pendingQuantity } from './order';

export interface SwapTerms {
  currency: Currency;
  /** The currency of the margin. */
  marginCurrency: Currency;
  /** By which the financing rises with the margin, if the customer wants it to. */
  leverage: number;
  /**
   * Which side of the risk lines is dangerous. "above": too much of the buying power is used; "below": the net assets
   * are too low.
   */
  danger: 'above' | 'below';
}

interface Holding {
  listing: Listing;
  quantity: number;
  /** What was paid for it, in the instrument's currency. */
  cost: BigNumber;
}

/** The figures of an account, in its own currency. */
interface Figures {
  margin: BigNumber;
  authorized: BigNumber;
  frozen: BigNumber;
  costs: BigNumber;
  marketValue: BigNumber;
  settled: BigNumber;
  marginWithdraw: BigNumber;
}

const FEE_RATE = '0.001';
const LOWEST_FEE = 5;
export const feeFor = (money: BigNumber) =>
  money.isZero() ? ZERO : BigNumber.max(money.times(FEE_RATE).dp(2), LOWEST_FEE);

/**
 * The risk lines: for "above" the used share of the buying power, for "below" the ratio of net assets to the value of
 * the positions.
 */
export const RISK_LINES = {
  above: [
    { ruleName: '安全线', threshold: 0, riskStatus: '安全', color: '#52c41a' },
    { ruleName: '预警线', threshold: 0.8, riskStatus: '预警', color: '#faad14' },
    { ruleName: '平仓线', threshold: 0.95, riskStatus: '危险', color: '#f5222d' },
  ],
  below: [
    { ruleName: '安全线', threshold: 0.5, riskStatus: '安全', color: '#52c41a' },
    { ruleName: '预警线', threshold: 0.3, riskStatus: '预警', color: '#faad14' },
    { ruleName: '平仓线', threshold: 0.2, riskStatus: '危险', color: '#f5222d' },
  ],
} as const;

const INTEREST_RATE = 0.058;

/** The swap side of one trade account: its margin, settled cash, positions and orders. */
export class SwapAccount {
  readonly orders: Order[] = [];
  private readonly holdings = new Map<string, Holding>();
  private readonly settled: Record<Currency, BigNumber> = { CNY: ZERO, USD: ZERO, HKD: ZERO };
  private margin = ZERO;
  /** The buying power per margin: the contract's leverage, unless margin and financing were changed separately. */
  private leverage: number;
  private realized = ZERO;

  constructor(
    readonly party: Party,
    readonly terms: SwapTerms,
    private readonly market: Market,
    private readonly rates: Rates,
    private readonly addFlow: (type: FlowType, amount: BigNumber, currency: Currency, order: Order) => void,
  ) {
    this.leverage = terms.leverage;
  }

  /** Books a partial or complete fill. Fees are calculated for the whole order, so partial fills don't cost more. */
  fill(order: Order, quantity: number, price: BigNumber) {
    const { listing, side } = order;
    const money = price.times(quantity);
    const fees = feeFor(order.cumFund.plus(money)).minus(order.fees);
    order.filled += quantity;
    order.cumFund = order.cumFund.plus(money);
    order.fees = order.fees.plus(fees);

    const { currency } = listing.record;
    const holding = this.holdingOf(listing);
    const isBuying = side === 'Buy';
    if (isBuying) {
      holding.quantity += quantity;
      holding.cost = holding.cost.plus(money);
    } else {
      const soldCost =
        quantity === holding.quantity ? holding.cost : holding.cost.times(quantity).div(holding.quantity);
      holding.quantity -= quantity;
      holding.cost = holding.cost.minus(soldCost);
      const gain = this.own(money.minus(soldCost), currency);
      this.realized = this.realized.plus(gain);
      this.settle(gain);
    }
    this.settle(this.own(fees, currency).negated());
    this.addFlow(isBuying ? 'BUY_AMOUNT' : 'SELL_AMOUNT', isBuying ? money.negated() : money, currency, order);
    if (fees.gt(0)) this.addFlow(isBuying ? 'BUY_FEE' : 'SELL_FEE', fees.negated(), currency, order);
  }

  /** Adds shares without a trade, for instance from a dividend. The holding may then be no whole number of lots. */
  receiveShares(listing: Listing, quantity: number) {
    this.holdingOf(listing).quantity += quantity;
  }

  /** Starts an empty one for an instrument that was never held. */
  private holdingOf(listing: Listing): Holding {
    const { instrumentId } = listing.record;
    const holding = this.holdings.get(instrumentId) ?? { listing, quantity: 0, cost: ZERO };
    this.holdings.set(instrumentId, holding);
    return holding;
  }

  /** For tests: sets margin and settled cash, in the account's currency. Negative settled cash is an uncovered loss. */
  setCash({ margin, settled }: { margin: BigNumber | null; settled: BigNumber | null }) {
    if (margin) this.margin = margin;
    if (settled) this.settle(settled.minus(this.settledTotal()));
  }

  /** Changes the financing quota; the margin stays the same. */
  setFinancing(amount: BigNumber) {
    if (this.margin.gt(0)) this.leverage = amount.div(this.margin).plus(1).dp(12).toNumber();
  }

  private receiveMargin(amount: BigNumber, isFinanced: boolean) {
    const financing = this.margin.times(this.leverage - 1);
    this.margin = this.margin.plus(amount);
    this.setFinancing(isFinanced ? financing.plus(amount.times(this.terms.leverage - 1)) : financing);
  }

  /** The free buying power, in the account's currency. */
  buyingPower = () => {
    const { authorized, costs, frozen } = this.figures();
    return authorized.minus(costs).minus(frozen);
  };

  sellableQuantity({ record }: Listing) {
    const selling = this.openOrders('Sell').filter(
      ({ listing }) => listing.record.instrumentId === record.instrumentId,
    );
    const held = this.holdings.get(record.instrumentId)?.quantity ?? 0;
    return held - selling.reduce((total, order) => total + pendingQuantity(order), 0);
  }

  position({ record }: Listing): OmsPosition {
    const { quantity, cost, listing } = this.holdings.get(record.instrumentId) ?? {
      quantity: 0,
      cost: ZERO,
      listing: undefined,
    };
    const quote = listing && this.market.quote(listing);
    const value = new BigNumber(quote?.latestPrice ?? 0).times(quantity);
    const gain = value.minus(cost);
    return {
      instrumentId: record.instrumentId,
      instrumentName: record.instrumentName,
      instrumentType: record.instrumentType,
      partyCode: this.party.partyCode,
      securityExchange: record.securityExchange,
      quantity,
      availableQuantity: listing ? this.sellableQuantity(listing) : 0,
      dilutedCosts: quantity === 0 ? 0 : cost.div(quantity).dp(8).toNumber(),
      marketValue: value.dp(2).toNumber(),
      unRealizedPL: gain.dp(2).toNumber(),
      profitLossRatio: cost.isZero() ? 0 : gain.div(cost).dp(6).toNumber(),
      quote,
    };
  }

  heldListings = () => [...this.holdings.values()].filter(({ quantity }) => quantity > 0).map(({ listing }) => listing);

  /**
   * The margin, the settled cash in one currency, or both together, as a purse for transfers. `isFinanced`: what the
   * margin receives raises the financing, too.
   */
  purse(nature: 'margin' | 'settled' | 'either', currency: Currency, onChange: () => void, isFinanced = true): Purse {
    const marginPart = () => this.marginIn(currency, this.figures().marginWithdraw);
    const settledPart = () => this.withdrawableSettled(currency);
    const fromSettled = (amount: BigNumber) => {
      if (nature === 'margin') return ZERO;
      return nature === 'settled' ? amount : BigNumber.min(amount, settledPart());
    };
    const add = (amount: BigNumber, addMargin: (own: BigNumber) => void) => {
      if (nature === 'settled') this.settled[currency] = this.settled[currency].plus(amount);
      else addMargin(this.own(amount, currency));
      onChange();
    };
    return {
      party: this.party,
      currency,
      business: 'SWAP',
      available: () => {
        if (nature === 'either') return marginPart().plus(settledPart());
        return nature === 'margin' ? marginPart() : settledPart();
      },
      hold: (amount) => {
        const settled = fromSettled(amount);
        this.settled[currency] = this.settled[currency].minus(settled);
        this.margin = this.margin.minus(this.own(amount.minus(settled), currency));
        onChange();
      },
      release: (amount) =>
        add(amount, (own) => {
          this.margin = this.margin.plus(own);
        }),
      pay: () => {}, // deducted when it was held
      receive: (amount) => add(amount, (own) => this.receiveMargin(own, isFinanced)),
    };
  }

  /** The settled cash that isn't needed to cover a loss in another currency. */
  withdrawableSettled(currency: Currency) {
    const total = this.rates.convert(this.settledTotal(), this.terms.currency, currency);
    return positivePart(BigNumber.min(this.settled[currency], total)).dp(2, BigNumber.ROUND_DOWN);
  }

  riskIndicator() {
    const { costs, frozen, authorized, marketValue, margin, settled } = this.figures();
    if (this.terms.danger === 'above') return authorized.isZero() ? ZERO : costs.plus(frozen).div(authorized);
    const netAssets = margin.plus(settled).plus(marketValue).minus(costs);
    return marketValue.isZero() ? new BigNumber(1) : netAssets.div(marketValue);
  }

  risk() {
    const [safe, ...worse] = RISK_LINES[this.terms.danger];
    const indicator = this.riskIndicator();
    const reached = worse.filter(({ threshold }) =>
      this.terms.danger === 'above' ? indicator.gte(threshold) : indicator.lt(threshold),
    );
    return reached.at(-1) ?? safe;
  }

  funds(): SwapFundDetail {
    const { margin, authorized, frozen, costs, marketValue, settled, marginWithdraw } = this.figures();
    const { leverage } = this;
    const { currency } = this.terms;
    const gain = marketValue.minus(costs);
    const only = (amount: BigNumber): AmountByCurrency => ({ [currency]: amount.dp(2).toNumber() });
    const eachOwn = (amount: (own: Currency) => BigNumber) =>
      Object.fromEntries(CURRENCIES.map((own) => [own, amount(own).dp(2, BigNumber.ROUND_DOWN).toNumber()]));
    const risk = this.risk();
    return {
      marginAmount: this.inEach(margin),
      authorizedBalanceAmount: this.inEach(authorized),
      financingAmount: this.inEach(authorized.minus(margin)),
      frozenFundAmount: this.inEach(frozen),
      balanceAmount: this.inEach(authorized.minus(costs).minus(frozen)),
      marketValueAmount: this.inEach(marketValue),
      positionPnlAmount: this.inEach(gain),
      totalPlAmount: this.inEach(settled.plus(gain)),
      netAssetsAmount: this.inEach(margin.plus(settled).plus(gain)),
      totalFundAmount: this.inEach(authorized.plus(settled).plus(gain)),
      availableFundAmount: this.inEach(positivePart(margin.plus(settled).minus(costs.plus(frozen).div(leverage)))),
      historyRealizedPnlAmount: this.inEach(this.realized),
      interestAccrual: only(costs.times(leverage - 1).div(leverage)),
      annualizedRate: { [currency]: INTEREST_RATE },
      realizedInterestIncome: only(ZERO),
      cashBalance: eachOwn((own) => this.settled[own].plus(this.marginIn(own, margin))),
      frozenFund: eachOwn((own) => this.marginIn(own, frozen)),
      available: eachOwn((own) => this.withdrawableSettled(own).plus(this.marginIn(own, marginWithdraw))),
      marginWithdraw: eachOwn((own) => this.marginIn(own, marginWithdraw)),
      plWithdraw: eachOwn((own) => this.withdrawableSettled(own)),
      riskStatus: risk.riskStatus,
      riskStatusColorCode: risk.color,
      tradeStatus: 'NORMAL',
    };
  }

  private figures(): Figures {
    const held = [...this.holdings.values()];
    const frozen = sum(
      this.openOrders('Buy').map((order) =>
        this.own(order.price.times(pendingQuantity(order)), order.listing.record.currency),
      ),
    );
    const costs = sum(held.map(({ cost, listing }) => this.own(cost, listing.record.currency)));
    const marketValue = sum(
      held.map(({ quantity, listing }) =>
        this.own(new BigNumber(this.market.latestPrice(listing)).times(quantity), listing.record.currency),
      ),
    );
    const { leverage } = this;
    return {
      margin: this.margin,
      authorized: this.margin.times(leverage),
      frozen,
      costs,
      marketValue,
      settled: this.settledTotal(),
      marginWithdraw: positivePart(this.margin.minus(costs.plus(frozen).div(leverage))).dp(2, BigNumber.ROUND_DOWN),
    };
  }

  /** A part of the margin, converted into a currency; 0 for all currencies but the margin's. */
  private marginIn = (currency: Currency, amount: BigNumber) =>
    currency === this.terms.marginCurrency
      ? this.rates.convert(amount, this.terms.currency, currency).dp(2, BigNumber.ROUND_DOWN)
      : ZERO;

  private openOrders = (side: Order['side']) => this.orders.filter((order) => order.side === side && isOpen(order));

  private settledTotal = () => sum(CURRENCIES.map((currency) => this.own(this.settled[currency], currency)));

  private settle(amount: BigNumber) {
    this.settled[this.terms.currency] = this.settled[this.terms.currency].plus(amount);
  }

  /** An amount in the account's own currency. */
  private own = (amount: BigNumber, currency: Currency) => this.rates.convert(amount, currency, this.terms.currency);

  private inEach = (amount: BigNumber): AmountByCurrency =>
    Object.fromEntries(
      CURRENCIES.map((shown) => [shown, this.rates.convert(amount, this.terms.currency, shown).dp(2).toNumber()]),
    );
}
