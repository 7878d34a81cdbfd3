import { BigNumber } from 'bignumber.js';
import type { AccountBusinessType } from '@/config/accountTypes';
import type { TradeAccountDetail, TradeAccountRecord } from '@/services/http/api/accounts';
import { areaState, type Context } from '../context';
import type { Party, User } from '../directory';
import { flowsOf } from '../money/flows';
import type { Purse } from '../money/purse';
import { CURRENCIES, ratesOf } from '../money/rates';
import { OptionAccount } from '../options/optionAccount';
import { seedContracts } from '../options/seedContracts';
import { refuse } from '../refusal';
import { addMonths } from '../simulation/days';
import { marketOf } from '../simulation/state';
import { seedOrders } from './seedOrders';
import { SwapAccount, type SwapTerms } from './swapAccount';

interface Contract {
  status: TradeAccountRecord['accountStatus'];
  businesses: AccountBusinessType[];
  marginMode: 'FIXED_LEVERAGE' | 'VARIABLE_LEVERAGE';
  opened: string;
  months: number;
  terms: SwapTerms;
}

export interface TradeAccount extends Contract {
  party: Party;
  swap: SwapAccount;
  options: OptionAccount;
}

const FIXED: SwapTerms = { currency: 'CNY', leverage: 4, danger: 'above' };
const VARIABLE: SwapTerms = { currency: 'CNY', leverage: 2, danger: 'below' };

const SEED: Record<string, Omit<Contract, 'opened'> & { monthsAgo: number }> = {
  T1: {
    status: 'NORMAL',
    businesses: ['SWAP', 'OPTION'],
    marginMode: 'FIXED_LEVERAGE',
    terms: FIXED,
    monthsAgo: 5,
    months: 12,
  },
  T2: { status: 'NORMAL', businesses: ['OPTION'], marginMode: 'FIXED_LEVERAGE', terms: FIXED, monthsAgo: 2, months: 6 },
  T3: {
    status: 'SETTLING',
    businesses: ['SWAP'],
    marginMode: 'VARIABLE_LEVERAGE',
    terms: VARIABLE,
    monthsAgo: 12,
    months: 12,
  },
  T4: { status: 'SETTLED', businesses: ['SWAP'], marginMode: 'FIXED_LEVERAGE', terms: FIXED, monthsAgo: 20, months: 6 },
};

const VARIETIES = [
  { marketType: 'A_SHARE', orderVarieties: ['STOCK', 'ETF', 'CONVERTIBLE_BOND'] },
  { marketType: 'HONG_KONG', orderVarieties: ['STOCK', 'ETF', 'CONVERTIBLE_BOND'] },
];

class TradeAccounts {
  readonly all: TradeAccount[] = [];

  constructor(private readonly context: Context) {
    const today = context.clock.day();
    for (const party of context.directory.parties) {
      const seed = SEED[party.partyId];
      if (!seed) continue;
      const account = this.add(party, { ...seed, opened: addMonths(today, -seed.monthsAgo) });
      this.giveFirstFunds(account);
    }
  }

  /** An account that the back office has just opened. Its money comes by transfer. */
  open(party: Party, leverage: number) {
    const opened = this.context.clock.day();
    const businesses: AccountBusinessType[] = ['SWAP', 'OPTION'];
    this.add(party, {
      status: 'NORMAL',
      businesses,
      marginMode: 'FIXED_LEVERAGE',
      terms: { ...FIXED, leverage },
      opened,
      months: 12,
    });
    this.context.channels.sendToUser(this.context.directory.userOf(party), 'ORDER_ACCOUNT_STATUS_CHANGE');
  }

  find = (party: Party) => this.all.find((account) => account.party === party);
  of = (party: Party) => this.find(party) ?? refuse(400, '交易账户不存在');

  ofUser = (user: User) => this.all.filter(({ party }) => party.userId === user.id);

  /** The purses that a transfer may name. Only an account with a fixed leverage has a margin apart from its cash. */
  purse(party: Party, { business, nature, currency }: PurseName): Purse {
    const { swap, options, businesses, marginMode } = this.of(party);
    const changed = () => this.context.channels.sendToParty(party, 'ORDER_FUND_UPDATE');
    if (!businesses.includes(business)) refuse(400, '该账户未开通此业务');
    if (business === 'OPTION') {
      if (currency !== 'CNY') refuse(400, '期权账户仅支持人民币');
      return options.purse(changed);
    }
    if (marginMode === 'VARIABLE_LEVERAGE' || !nature) return swap.purse('either', currency, changed);
    return swap.purse(nature === 'MARGIN_ACCOUNT' ? 'margin' : 'settled', currency, changed);
  }

  announceStatus({ party, status, swap }: TradeAccount) {
    const { riskStatus, color } = swap.risk();
    const swapFundDetail = { riskStatus, riskStatusColorCode: color, tradeStatus: 'NORMAL' };
    this.context.channels.sendToParty(party, 'ACCOUNT_STATUS_UPDATE', [
      { accountName: party.accountName, partyCode: party.partyCode, accountStatus: status, swapFundDetail },
    ]);
  }

  private giveFirstFunds({ businesses, status, swap, options }: TradeAccount) {
    if (status === 'SETTLED') return;
    const silent = () => {};
    if (businesses.includes('SWAP')) {
      swap.purse('margin', 'CNY', silent).receive(new BigNumber(600_000));
      swap.purse('settled', 'CNY', silent).receive(new BigNumber(150_000));
      swap.purse('settled', 'HKD', silent).receive(new BigNumber(20_000));
      seedOrders(this.context, swap);
    }
    if (businesses.includes('OPTION')) {
      options.book(new BigNumber(500_000));
      options.credit = new BigNumber(1_000_000);
      if (businesses.includes('SWAP')) options.contracts.push(...seedContracts(this.context));
    }
  }

  private add(party: Party, contract: Contract): TradeAccount {
    const { context } = this;
    const market = marketOf(context);
    const terms = { ...contract.terms }; // each account's leverage can change
    const flows = flowsOf(context);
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
    const account = { ...contract, terms, party, swap, options: new OptionAccount(party, market, context.clock) };
    this.all.push(account);
    return account;
  }
}

interface PurseName {
  business: AccountBusinessType;
  nature?: 'MARGIN_ACCOUNT' | 'SETTLEMENT_ACCOUNT';
  currency: (typeof CURRENCIES)[number];
}

export const tradeAccountsOf = areaState((context) => new TradeAccounts(context));

export function accountRecord({ party, swap, ...account }: TradeAccount): TradeAccountRecord {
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
    supportedCurrencies: CURRENCIES,
    enableSwap: account.businesses.includes('SWAP'),
    enableOption: account.businesses.includes('OPTION'),
    swapMarginMode: account.marginMode,
    swapMarginCurrency: account.terms.currency,
    riskControlDirection: account.terms.danger === 'above' ? '高于' : '低于',
    riskControlIndicator: `${swap.riskIndicator().times(100).toFixed(2)}%`,
    initialContractDate: account.opened,
    expireContractDate: addMonths(account.opened, account.months),
    accountDurationStr: `${account.months}个月`,
    interestAccrualType: 'FINANCING',
  };
}

export function accountDetail(account: TradeAccount): TradeAccountDetail {
  const { party, swap, options } = account;
  const record = accountRecord(account);
  const cash = CURRENCIES.map((currency) => ({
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
  return {
    ...record,
    summary: record,
    swapTradeOrderVariety: record.enableSwap ? VARIETIES : [],
    swapFundDetail: record.enableSwap ? swap.funds() : { tips: '该账户未开通互换业务' },
    optionFundDetail: record.enableOption ? options.funds() : { tips: '该账户未开通期权业务' },
    capitalAccounts: [...(record.enableSwap ? cash : []), ...(record.enableOption ? [optionCash] : [])],
  };
}
