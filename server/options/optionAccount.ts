/*
 * Keeps the cash, credit, held premiums and contracts of one account, and derives the figures of
 * the funds page from them. An opening order holds its premium by id without touching the cash;
 * paying takes both a release and a negative booking. Transfers go through `purse` instead, which
 * moves the cash directly.
 */
import type { BigNumber } from 'bignumber.js';
import type { OptionFundDetail } from '@/services/http/api/accounts';
import type { Clock } from '../clock';
import type { Party } from '../directory';
import { positivePart, sum, ZERO } from '../money/decimal';
import type { Purse } from '../money/purse';
import type { Market } from '../simulation/market';
import { type Contract, contractRecord, isLive } from './contract';

/** The option side of one trade account, in CNY. */
export class OptionAccount {
  readonly contracts: Contract[] = [];
  credit = ZERO;
  private cash = ZERO;
  /** Premiums held for pending opening orders, by order. */
  private readonly held = new Map<string, BigNumber>();

  constructor(
    readonly party: Party,
    private readonly market: Market,
    private readonly clock: Clock,
  ) {}

  /**
   * A second hold for the same order replaces the first amount instead of adding to it.
   */
  hold = (orderId: string, amount: BigNumber) => void this.held.set(orderId, amount);
  release = (orderId: string) => void this.held.delete(orderId);
  book(amount: BigNumber) {
    this.cash = this.cash.plus(amount);
  }

  /**
   * Credit counts for buying but not for withdrawing.
   */
  purchasePower = () => this.cash.plus(this.credit).minus(this.heldTotal());
  withdrawable = () => positivePart(this.cash.minus(this.heldTotal()));

  funds(): OptionFundDetail {
    // Closed contracts drop out here, so their settled profit is not part of the net income below;
    // that of partly closed ones is.
    const live = this.contracts
      .filter(isLive)
      .map((contract) => contractRecord(contract, this.market, this.clock.now()));
    const value = live.reduce((total, { positionValuation }) => total.plus(positionValuation ?? 0), ZERO);
    const profit = live.reduce(
      (total, { estimatedNetProfit, settledNetProfit }) =>
        total.plus(estimatedNetProfit ?? 0).plus(settledNetProfit ?? 0),
      ZERO,
    );
    return {
      availablePurchasePower: this.purchasePower().toNumber(),
      positionContractValue: value.toNumber(),
      frozenFund: this.heldTotal().toNumber(),
      availableAmount: this.cash.minus(this.heldTotal()).toNumber(),
      withdrawableAmount: this.withdrawable().toNumber(),
      creditRiskLimit: this.credit.toNumber(),
      survivalNetIncome: profit.toNumber(),
      netAssets: this.cash.plus(value).toNumber(),
    };
  }

  purse(onChange: () => void): Purse {
    const add = (amount: BigNumber) => {
      this.book(amount);
      onChange();
    };
    return {
      party: this.party,
      currency: 'CNY',
      business: 'OPTION',
      available: this.withdrawable,
      // Lowers the cash at once, so this amount does not show up as frozen; a release books it
      // back.
      hold: (amount) => add(amount.negated()),
      release: add,
      pay: () => {}, // deducted when it was held
      receive: add,
    };
  }

  private heldTotal = () => sum(this.held.values());
}
