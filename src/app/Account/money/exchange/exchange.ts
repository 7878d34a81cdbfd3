import { BigNumber } from 'bignumber.js';
import { AmountTag } from '@/config/capitalFlows';
import type { Currency } from '@/config/currencies';
import type { CurrencyExchangeBody } from '@/services/http/api/capital';
import type { Amount } from '@/services/http/api/records';
import type { Id } from '@/utils/id';
import { type DecimalValue, readDecimal } from '@/utils/number';

/** The account of one currency in an exchange. */
export interface ExchangeAccount {
  accountId: Id;
  partyId: Id;
  currency: Currency;
  balance?: Amount;
}

export interface Exchange {
  from: Currency;
  to: Currency;
  amount: Amount;
  /** The price of one unit of `from` in `to`, as shown to the customer. */
  rate?: number;
}

const RATE_DECIMALS = 8;

/** The rate as it is shown and sent, rounded down. */
export const shownRate = (rate: DecimalValue): number | undefined =>
  readDecimal(rate)?.dp(RATE_DECIMALS, BigNumber.ROUND_DOWN).toNumber() || undefined;

/** The expected amount in the bought currency, not rounded; 0 without an amount or a rate. */
export const estimate = ({ amount, rate }: Pick<Exchange, 'amount' | 'rate'>): BigNumber =>
  (readDecimal(amount) ?? new BigNumber(0)).times(rate ?? 0);

/** The balance of an account after the exchange; null while that is unknown. */
export function balanceAfter(exchange: Exchange, { currency, balance }: { currency: Currency; balance: DecimalValue }) {
  const { from, to, amount } = exchange;
  const before = readDecimal(balance);
  if (from === to || !before) return before;
  if (currency === from) return before.minus(readDecimal(amount) ?? 0);
  return currency === to ? before.plus(estimate(exchange)) : before;
}

interface Parties {
  accounts: readonly ExchangeAccount[];
  /** "YYYY-MM-DD" */
  today: string;
}

export function exchangeBody(exchange: Exchange, { accounts, today }: Parties): CurrencyExchangeBody {
  const { from, to, amount, rate = 0 } = exchange;
  const idIn = (currency: Currency) => accounts.find((account) => account.currency === currency)?.accountId;
  return {
    fxRate: rate,
    transferDate: today,
    partyId: accounts[0]?.partyId ?? '',
    transferInAmount: estimate(exchange).toFixed(), // without exponent, such as "1e-7"
    transferOutAmount: Number(amount),
    transferType: 'PARTY_TRANSFER',
    transferInCapitalAccountId: idIn(to),
    transferOutCapitalAccountId: idIn(from),
    comment: rate,
    transferInCapitalTagCode: AmountTag.CURRENCY_EXCHANGE,
    transferOutCapitalTagCode: AmountTag.CURRENCY_EXCHANGE,
  };
}
