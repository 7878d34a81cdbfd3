import { Currency } from '@/config/currencies';
import type { Amount, AmountByCurrency } from '@/services/http/api/records';

const ORDER = Object.keys(Currency);

/** An amount in one of the account's currencies. */
export interface CurrencyAmount {
  currency: string;
  amount: Amount | null | undefined;
}

/** The amounts in the account's currencies, in the order of the currency pickers; unknown currencies come last. */
export function byCurrency(amounts: AmountByCurrency = {}, supported: readonly string[] = []): CurrencyAmount[] {
  const place = (currency: string) => (ORDER.includes(currency) ? ORDER.indexOf(currency) : ORDER.length);
  return Object.entries(amounts)
    .filter(([currency]) => supported.includes(currency))
    .map(([currency, amount]) => ({ currency, amount }))
    .sort((one, other) => place(one.currency) - place(other.currency));
}
