import { Currency } from '@/config/currencies';
import type { Amount, AmountByCurrency } from '@/services/http/api/records';

const ORDER = Object.keys(Currency);

/** One currency that an account deals in, with its amount. */
export interface CurrencyAmount {
  currency: string;
  amount: Amount | null | undefined;
}

/** Those that the account deals in, in the order of all pickers; any other after them. */
export function byCurrency(amounts: AmountByCurrency = {}, supported: readonly string[] = []): CurrencyAmount[] {
  const place = (currency: string) => (ORDER.includes(currency) ? ORDER.indexOf(currency) : ORDER.length);
  return Object.entries(amounts)
    .filter(([currency]) => supported.includes(currency))
    .map(([currency, amount]) => ({ currency, amount }))
    .sort((one, other) => place(one.currency) - place(other.currency));
}
