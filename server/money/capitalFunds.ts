/*
 * Keeps one purse for each currency of a party, and reports balances singly and as totals.
 * Holding, paying, releasing and receiving all go through `CapitalPurse.change`, which updates the
 * balance and the frozen part before it calls `announce`, so that the record and summary sent to
 * the party show the new state. Purses don't check whether the money suffices; `requestMovement`
 * does so before it holds an amount.
 */
import { BigNumber } from 'bignumber.js';
import type { Currency } from '@/config/currencies';
import type { CapitalAccount, FundSummary } from '@/services/http/api/accounts';
import type { AmountByCurrency } from '@/services/http/api/records';
import { areaState, type Context } from '../context';
import type { Party } from '../directory';
import { refuse } from '../refusal';
import { sum, ZERO } from './decimal';
import type { Purse } from './purse';
import { CURRENCIES, ratesOf } from './rates';

/** One of a customer's capital accounts. */
class CapitalPurse implements Purse {
  readonly accountId: string;
  /**
   * Money held for undecided requests. It is no longer part of `balance`.
   */
  private frozen = ZERO;

  constructor(
    readonly party: Party,
    readonly currency: Currency,
    private balance: BigNumber,
    private readonly onChange: (purse: CapitalPurse) => void,
  ) {
    this.accountId = `${party.partyCode}-${currency}`;
  }

  available = () => this.balance;
  /**
   * A hold is followed by either `pay` or `release`. With a balance of 1000, holding 300 gives 700
   * and 300 frozen; paying leaves 700 and 0, releasing gives back 1000 and 0.
   */
  hold = (amount: BigNumber) => this.change(amount.negated(), amount);
  release = (amount: BigNumber) => this.change(amount, amount.negated());
  pay = (amount: BigNumber) => this.change(ZERO, amount.negated());
  receive = (amount: BigNumber) => this.change(amount, ZERO);

  record(): CapitalAccount {
    const { partyId, partyCode, accountName } = this.party;
    return {
      accountId: this.accountId,
      accountName: `${accountName}-${this.currency}`,
      partyId,
      partyCode,
      currency: this.currency,
      balance: this.balance.toNumber(),
      frozenFund: this.frozen.toNumber(),
    };
  }

  private change(balance: BigNumber, frozen: BigNumber) {
    this.balance = this.balance.plus(balance);
    this.frozen = this.frozen.plus(frozen);
    this.onChange(this);
  }
}

const FIRST_CUSTOMER: Record<Currency, string> = { CNY: '1000000', USD: '50000', HKD: '200000.129' };

/** The capital accounts of every customer who has opened them. */
class CapitalFunds {
  private readonly purses: CapitalPurse[] = [];

  constructor(private readonly context: Context) {
    const owner = context.directory.users.find(({ id }) => id === 'U1');
    if (owner) this.open(context.directory.capitalPartyOf(owner), FIRST_CUSTOMER);
  }

  open(party: Party, balances: Partial<Record<Currency, string>> = {}) {
    // Opening twice does nothing, so existing balances survive.
    if (this.of(party).length > 0) return;
    for (const currency of CURRENCIES) {
      const balance = new BigNumber(balances[currency] ?? 0);
      this.purses.push(new CapitalPurse(party, currency, balance, this.announce));
    }
  }

  /**
   * Compares object identity, so callers must pass the same party object that was given to `open`,
   * not a copy.
   */
  of = (party: Party) => this.purses.filter((purse) => purse.party === party);

  purse = (party: Party, currency: Currency) =>
    this.of(party).find((purse) => purse.currency === currency) ?? refuse(400, '资金账户不存在');

  summary(party: Party): FundSummary {
    const records = this.of(party).map((purse) => purse.record());
    return {
      partyCode: party.partyCode,
      balanceExchangeMap: this.inEachCurrency(records, 'balance'),
      frozenFundExchangeMap: this.inEachCurrency(records, 'frozenFund'),
    };
  }

  /** Currencies are left out when an account can't be converted into them. */
  private inEachCurrency(records: CapitalAccount[], member: 'balance' | 'frozenFund'): AmountByCurrency {
    const rates = ratesOf(this.context);
    const totals: AmountByCurrency = {};
    for (const shown of CURRENCIES) {
      // One account without a rate drops the whole total for that currency, since a sum without it
      // would be incomplete.
      if (records.some(({ currency }) => !rates.published(currency, shown))) continue;
      const converted = records.map((record) =>
        rates.convert(new BigNumber(record[member] ?? 0), record.currency, shown),
      );
      // Rounds after adding, so rounding errors of single accounts don't pile up. Without accounts
      // the total is 0.
      totals[shown] = sum(converted).dp(2).toNumber();
    }
    return totals;
  }

  /**
   * An arrow function keeps `this` when handed to the purses as a callback. As a field it is set
   * before the constructor body runs, which already passes it on through `open`.
   */
  private announce = (purse: CapitalPurse) => {
    const { channels } = this.context;
    channels.sendToParty(purse.party, 'FUND_UPDATE', [purse.record()]);
    channels.sendToParty(purse.party, 'FUND_SUMMARY_UPDATE', [this.summary(purse.party)]);
  };
}

export const capitalFundsOf = areaState((context) => new CapitalFunds(context));
