/*
 * Keeps the trade accounts of a context and connects them with transfers, flows and subscribers.
 * An account joins a contract with a swap side and an option side; `add` builds all of them, both
 * for the seeded accounts and for those opened later. Lookups go through the party, and money
 * moves through the purse that `purse` picks after checking the contract. The functions at the end
 * only translate an account into the shapes of the API.
 */
import { BigNumber } from 'bignumber.js';
import type { AccountBusinessType } from '@/config/accountTypes';
import type { Currency } from '@/config/currencies';
import type { TradeAccountDetail, TradeAccountRecord } from '@/services/http/api/accounts';
import { areaState, type Context } from '../context';
import type { Party, User } from '../directory';
import { flowsOf } from '../money/flows';
import type { Purse } from '../money/purse';
import { ratesOf } from '../money/rates';
import { OptionAccount } from '../options/optionAccount';
import { seedContracts } from '../options/seedContracts';
import { refuse } from '../refusal';
import { addMonths } from '../simulation/days';
import type { Listing } from '../simulation/instruments';
import { marketOf } from '../simulation/state';
import { FIXED_LEVERAGE, SEED, type Varieties } from './seedAccounts';
import { seedOrders } from './seedOrders';
import { SwapAccount, type SwapTerms } from './swapAccount';

/**
 * The agreed conditions, without money or orders. The end of the contract isn't stored;
 * `accountRecord` derives it from `opened` and `months`.
 */
export interface Contract {
  status: TradeAccountRecord['accountStatus'];
  businesses: AccountBusinessType[];
  marginMode: 'FIXED_LEVERAGE' | 'VARIABLE_LEVERAGE';
  opened: string;
  months: number;
  terms: SwapTerms;
  currencies: Currency[];
  /** The instruments that it may trade as swaps. */
  varieties: Varieties;
}

export interface TradeAccount extends Contract {
  party: Party;
  swap: SwapAccount;
  options: OptionAccount;
}

class TradeAccounts {
  readonly all: TradeAccount[] = [];
  /** The prices of all holdings when `announcePrices` was last called. */
  private prices = new Map<Listing, number>();

  constructor(private readonly context: Context) {
    const today = context.clock.day();
    for (const party of context.directory.parties) {
      const seed = SEED[party.partyId];
      // A party without a seed gets no account here, so `of` refuses it until `open` is called.
      if (!seed) continue;
      const account = this.add(party, { ...seed, opened: addMonths(today, -seed.monthsAgo) });
      this.giveFirstFunds(account);
    }
  }

  /** Opens a new account. It has no money until the first transfer. */
  open(party: Party, leverage: number) {
    const opened = this.context.clock.day();
    const businesses: AccountBusinessType[] = ['SWAP', 'OPTION'];
    this.add(party, { ...FIXED_LEVERAGE, businesses, terms: { ...FIXED_LEVERAGE.terms, leverage }, opened });
    this.context.channels.sendToUser(this.context.directory.userOf(party), 'ORDER_ACCOUNT_STATUS_CHANGE');
  }

  /**
   * Compares by identity, so the party has to be the directory's own object and not a copy.
   */
  find = (party: Party) => this.all.find((account) => account.party === party);
  of = (party: Party) => this.find(party) ?? refuse(400, '交易账户不存在');

  ofUser = (user: User) => this.all.filter(({ party }) => party.userId === user.id);

  /** The purse for a transfer. Margin and settled cash are separate only in accounts with a fixed leverage. */
  purse(party: Party, { business, nature, currency, isFinanced }: PurseName): Purse {
    const { swap, options, businesses, marginMode } = this.of(party);
    const changed = () => this.context.channels.sendToParty(party, 'ORDER_FUND_UPDATE');
    // `refuse` throws, so the lines below can rely on the business being part of the contract.
    if (!businesses.includes(business)) refuse(400, '该账户未开通此业务');
    if (business === 'OPTION') {
      if (currency !== 'CNY') refuse(400, '期权账户仅支持人民币');
      return options.purse(changed);
    }
    // `isFinanced` isn't passed on here, so the default of `SwapAccount.purse` applies and
    // received margin raises the financing, too. With a leverage of 2, receiving 100 adds 200 to
    // the buying power.
    if (marginMode === 'VARIABLE_LEVERAGE' || !nature) return swap.purse('either', currency, changed);
    return swap.purse(nature === 'MARGIN_ACCOUNT' ? 'margin' : 'settled', currency, changed, isFinanced);
  }

  /** Tells the app about holdings whose price has moved since the last call. */
  announcePrices() {
    // Kept aside because the map is replaced below, before the comparison. Building a new one also
    // drops listings that nobody holds any more.
    const before = this.prices;
    const market = marketOf(this.context);
    const held = this.all.flatMap(({ swap }) => swap.heldListings());
    this.prices = new Map(held.map((listing) => [listing, market.latestPrice(listing)]));
    for (const { party, swap } of this.all) {
      // A listing that wasn't held at the last call has no earlier price. It is only recorded now,
      // and announced once its price differs at a later call.
      const moved = swap
        .heldListings()
        .filter((listing) => before.has(listing) && before.get(listing) !== this.prices.get(listing));
      if (moved.length === 0) continue;
      const positions = moved.map((listing) => swap.position(listing));
      this.context.channels.sendToParty(party, 'POSITION_UPDATE', positions);
      // Sent without figures; unlike the positions, the funds aren't part of the message.
      this.context.channels.sendToParty(party, 'ORDER_FUND_UPDATE');
    }
  }

  /**
   * Only sends the current state. Whoever changes the status or the risk has to call it
   * afterwards.
   */
  announceStatus({ party, status, swap }: TradeAccount) {
    const { riskStatus, color } = swap.risk();
    const swapFundDetail = { riskStatus, riskStatusColorCode: color, tradeStatus: 'NORMAL' };
    this.context.channels.sendToParty(party, 'ACCOUNT_STATUS_UPDATE', [
      { accountName: party.accountName, partyCode: party.partyCode, accountStatus: status, swapFundDetail },
    ]);
  }

  private giveFirstFunds({ businesses, status, swap, options, terms, currencies, party }: TradeAccount) {
    // A settled contract such as T4 stays without money, orders and option contracts.
    if (status === 'SETTLED') return;
    const silent = () => {};
    if (businesses.includes('SWAP')) {
      // Goes through the purse and not straight to the margin, so that the amount is converted and
      // the financing set. For T1 the margin becomes 600,000 and the financing 600,000 × 3 =
      // 1,800,000, which gives the leverage of 4 again and a buying power of 2,400,000.
      swap.purse('margin', terms.marginCurrency, silent).receive(new BigNumber(600_000));
      // T6 has no CNY among its currencies and therefore starts with settled HKD only.
      if (currencies.includes('CNY')) swap.purse('settled', 'CNY', silent).receive(new BigNumber(150_000));
      swap.purse('settled', 'HKD', silent).receive(new BigNumber(20_000));
      seedOrders(this.context, swap, currencies);
    }
    if (businesses.includes('OPTION')) {
      options.book(new BigNumber(500_000));
      options.credit = new BigNumber(1_000_000);
      options.contracts.push(...seedContracts(this.context, party));
    }
  }

  private add(party: Party, contract: Contract): TradeAccount {
    const { context } = this;
    const market = marketOf(context);
    const terms = { ...contract.terms }; // a copy, since each account's leverage can change
    const flows = flowsOf(context);
    // The flow takes its time from the order and not from the clock, which gives seeded fills
    // their past dates. `updatedAt` must therefore be set before `fill` is called.
    const swap = new SwapAccount(party, terms, market, ratesOf(context), (type, amount, currency, order) =>
      flows.add(party, {
        type,
        amount,
        currency,
        remark: order.listing.record.instrumentName,
        at: order.updatedAt,
        business: 'SWAP',
      }),
    );
    // `terms` comes after the spread, so the account and its swap side share the same copy and not
    // the contract's object.
    const account = { ...contract, terms, party, swap, options: new OptionAccount(party, market, context.clock) };
    this.all.push(account);
    return account;
  }
}

/**
 * Without `nature`, a swap purse covers margin and settled cash together. Option purses ignore
 * `nature` and `isFinanced`.
 */
interface PurseName {
  business: AccountBusinessType;
  nature?: 'MARGIN_ACCOUNT' | 'SETTLEMENT_ACCOUNT';
  currency: Currency;
  /** Whether the financing rises with the margin. */
  isFinanced?: boolean;
}

export const tradeAccountsOf = areaState((context) => new TradeAccounts(context));

/**
 * The expiry counts from the opening: T2 was opened two months ago for six months, so it ends four
 * months from now.
 */
export function accountRecord({ party, ...account }: TradeAccount): TradeAccountRecord {
  const { partyId, partyCode, partyName, accountId, accountName } = party;
  return {
    label: accountName,
    value: partyName,
    partyId,
    partyCode,
    partyName,
    username: partyName,
    accountId,
    accountName,
    accountDisplayName: accountName,
    accountStatus: account.status,
    accountCurrency: account.terms.currency,
    supportedCurrencies: account.currencies,
    enableSwap: account.businesses.includes('SWAP'),
    enableOption: account.businesses.includes('OPTION'),
    swapMarginMode: account.marginMode,
    swapMarginCurrency: account.terms.marginCurrency,
    riskControlDirection: account.terms.danger === 'above' ? '高于' : '低于',
    riskControlIndicator: account.terms.danger === 'above' ? '购买力使用率' : '净资产比例',
    initialContractDate: account.opened,
    expireContractDate: addMonths(account.opened, account.months),
    accountDurationStr: `${account.months}个月`,
    interestAccrualType: 'FINANCING',
  };
}

export function accountDetail(account: TradeAccount): TradeAccountDetail {
  const { party, swap, options } = account;
  const record = accountRecord(account);
  // Shows settled cash that can be withdrawn, one entry per currency of the contract. The margin
  // isn't included; it appears in `swapFundDetail`.
  const cash = account.currencies.map((currency) => ({
    accountId: `${party.accountId}-${currency}`,
    partyId: party.partyId,
    currency,
    balance: swap.withdrawableSettled(currency).toNumber(),
    businessTypes: ['SWAP' as const],
  }));
  const optionCash = {
    accountId: `${party.accountId}-OPTION`,
    partyId: party.partyId,
    currency: 'CNY' as const,
    balance: options.withdrawable().toNumber(),
    businessTypes: ['OPTION' as const],
  };
  // A business that isn't part of the contract gets a hint instead of figures, and its cash
  // accounts are left out.
  return {
    ...record,
    summary: record,
    swapTradeOrderVariety: record.enableSwap ? account.varieties : [],
    swapFundDetail: record.enableSwap ? swap.funds() : { tips: '该账户未开通互换业务' },
    optionFundDetail: record.enableOption ? options.funds() : { tips: '该账户未开通期权业务' },
    capitalAccounts: [...(record.enableSwap ? cash : []), ...(record.enableOption ? [optionCash] : [])],
  };
}
