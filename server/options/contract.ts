/*
 * Values an option contract at a given price and time, and turns it into the record that the app
 * shows. The base is one rate per yuan of size: `worthOf` multiplies it by the whole size or a
 * part, and `contractRecord` combines that worth with the terms and the unwinds. Nothing here
 * changes a contract; the caller passes in the market and the time.
 */
import { BigNumber } from 'bignumber.js';
import type { OptionTrade, UnwindEvent } from '@/services/http/api/options';
import { sum } from '../money/decimal';
import { DAY, startOfDay } from '../simulation/days';
import type { Listing } from '../simulation/instruments';
import type { Market } from '../simulation/market';
import { TRADING_CALENDAR_ID } from './calendar';

/** One option contract between a trade account and the broker. Sizes are in yuan here. */
export interface Contract {
  id: string;
  orderId: string;
  counterpartyId: string;
  listing: Listing;
  /** For example "105C": a call with a strike of 105 % of the initial price. */
  strategyName: string;
  productType: string;
  term: string;
  /**
   * Must stay at the opening size while `size` falls, because their difference counts as the part
   * already closed.
   */
  initialSize: BigNumber;
  size: BigNumber;
  /** A fraction of the size. */
  premiumRate: BigNumber;
  /**
   * Must not be 0, as prices are divided by it.
   */
  initialPrice: number;
  initialDate: string;
  dueDate: string;
  unwinds: UnwindEvent[];
}

export const isLive = ({ size }: Contract) => size.gt(0);
/**
 * Reads the leading number, so "105C" gives 1.05. A name without a number, or with 0, counts as
 * 100 %.
 */
const strikeShare = (strategyName: string) => (Number.parseFloat(strategyName) || 100) / 100;

/** The present value per yuan of size: intrinsic value plus time value. */
function valueRate(contract: Contract, price: number, now: number) {
  // With a price of 110, an initial price of 100 and "105C" this is 1.10 − 1.05 = 0.05. It is
  // negative below the strike.
  const moneyness = price / contract.initialPrice - strikeShare(contract.strategyName);
  const [from, to] = [startOfDay(contract.initialDate), startOfDay(contract.dueDate) + DAY];
  // Falls from 1 at the start of the initial date to 0 at the end of the due date. The limits also
  // keep a negative number out of the square root.
  const timeLeft = Math.min(1, Math.max(0, (to - now) / (to - from)));
  // Time value is largest at the strike and fades on both sides. In the example, a premium rate of
  // 0.04 and a quarter of the time left give 0.04 × 0.5 × e^-0.4 ≈ 0.0134, so the whole rate is
  // about 0.0634.
  const hope = contract.premiumRate.toNumber() * Math.sqrt(timeLeft) * Math.exp(-Math.abs(moneyness) * 8);
  return new BigNumber(Math.max(0, moneyness) + hope).dp(6);
}

export const worthOf = (contract: Contract, market: Market, now: number, size = contract.size) =>
  size.times(valueRate(contract, market.latestPrice(contract.listing), now)).dp(2);

export function contractRecord(contract: Contract, market: Market, now: number): OptionTrade {
  const { listing, premiumRate, initialPrice, unwinds } = contract;
  const { instrumentId, instrumentName, securityExchange, exchange } = listing.record;
  const currentPrice = market.latestPrice(listing);
  const exercisePrice = initialPrice * strikeShare(contract.strategyName);
  const breakEvenPoint = exercisePrice + initialPrice * premiumRate.toNumber();
  // Positive when the current price is above the given one: 110 against 105 gives 4.76.
  const percentTo = (price: number) => Number((((currentPrice - price) / price) * 100).toFixed(2));
  // The premium is split by size: this closed part is set against the unwind receipts, the
  // remaining size against the present value.
  const closed = contract.initialSize.minus(contract.size);
  const received = sum(unwinds.map(({ unwindSettlementAmount }) => new BigNumber(unwindSettlementAmount ?? 0)));
  const value = worthOf(contract, market, now);
  return {
    id: contract.id,
    tradeId: contract.id,
    tradeConfirmationId: `OPT-${contract.id}`,
    counterpartyId: contract.counterpartyId,
    orderId: contract.orderId,
    calendarIds: TRADING_CALENDAR_ID,
    contractStatus: isLive(contract) ? 'LIVE' : 'CLOSE',
    productType: contract.productType,
    strategyName: contract.strategyName,
    term: contract.term,
    instrumentId,
    notional: contract.size.toNumber(),
    initialNotional: contract.initialSize.toNumber(),
    tradeNotional: contract.size.toNumber(),
    initialPremium: contract.initialSize.times(premiumRate).dp(2).toNumber(),
    initialPremiumRate: premiumRate.toNumber(),
    currentPrice,
    exercisePrice: Number(exercisePrice.toFixed(3)),
    breakEvenPoint: Number(breakEvenPoint.toFixed(3)),
    exercisePriceDelta: percentTo(exercisePrice),
    breakEvenPointDelta: percentTo(breakEvenPoint),
    estimatedNetProfit: isLive(contract) ? value.minus(contract.size.times(premiumRate)).dp(2).toNumber() : null,
    settledNetProfit: unwinds.length > 0 ? received.minus(closed.times(premiumRate)).dp(2).toNumber() : null,
    positionValuation: isLive(contract) ? value.toNumber() : null,
    initialDate: contract.initialDate,
    dueDate: contract.dueDate,
    products: [
      {
        instrumentId,
        instrumentName,
        dueDate: contract.dueDate,
        initialPremiumRate: premiumRate.toNumber(),
        securityExchange,
        exchange,
        underlyingSecurities: [{ initialPrice }],
      },
    ],
  };
}

export const premiumOf = (size: BigNumber, premiumRate: BigNumber) => size.times(premiumRate).dp(2);
