import { BigNumber } from 'bignumber.js';
import { AmountTag } from '@/config/capitalFlows';
import type { Currency } from '@/config/currencies';
import type { CurrencyExchangeBody } from '@/services/http/api/capital';
import type { Amount } from '@/services/http/api/records';
import { type DecimalValue, readDecimal } from '@/utils/number';

/** A currency account that money is exchanged from or into. */
export interface ExchangeAccount {
  accountId: string;
  partyId: string;
  currency: Currency;
  balance?: Amount;
}

export interface Exchange {
  from: Currency;
  to: Currency;
  amount: Amount;
  /** What one unit of `from` buys of `to`, as the customer sees it. */
  rate?: number;
}

const RATE_DECIMALS = 8;

/** As it is shown and sent: never more than the published rate. */
export const shownRate = (rate: DecimalValue): number | undefined =>
  readDecimal(rate)?.dp(RATE_DECIMALS, BigNumber.ROUND_DOWN).toNumber() || undefined;

/** What the exchange is expected to bring, exactly; 0 without an amount or a rate. */
export const estimate = ({ amount, rate }: Pick<Exchange, 'amount' | 'rate'>): BigNumber =>
  (readDecimal(amount) ?? new BigNumber(0)).times(rate ?? 0);

/** What a currency's account will hold afterwards. */
export function balanceAfter(exchange: Exchange, { currency, balance }: { currency: Currency; balance: DecimalValue }) {
  const { from, to, amount } = exchange;
  const before = readDecimal(balance) ?? new BigNumber(0);
  if (from === to) return before;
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
    transferInAmount: estimate(exchange).toFixed(), // never as "1e-7"
    transferOutAmount: Number(amount),
    transferType: 'PARTY_TRANSFER',
    transferInCapitalAccountId: idIn(to),
    transferOutCapitalAccountId: idIn(from),
    comment: rate,
    transferInCapitalTagCode: AmountTag.CURRENCY_EXCHANGE,
    transferOutCapitalTagCode: AmountTag.CURRENCY_EXCHANGE,
  };
}
