import { BigNumber } from 'bignumber.js';
import type { Currency } from '@/config/currencies';
import { areaState } from '../context';

export const CURRENCIES: Currency[] = ['CNY', 'USD', 'HKD'];

/**
 * The value of one unit of each currency in CNY. All other rates are derived from these, so that conversions are
 * consistent.
 */
const IN_CNY: Record<Currency, BigNumber> = {
  CNY: new BigNumber(1),
  USD: new BigNumber('7.1'),
  HKD: new BigNumber('0.91'),
};

export class Rates {
  private readonly unpublished = new Set<string>();

  /** The exchange rate from `from` to `to`; null while none is published. */
  published(from: Currency, to: Currency): BigNumber | null {
    return this.unpublished.has(`${from}${to}`) ? null : this.convert(new BigNumber(1), from, to).dp(6);
  }

  publish(from: Currency, to: Currency, isPublished: boolean) {
    if (isPublished) this.unpublished.delete(`${from}${to}`);
    else this.unpublished.add(`${from}${to}`);
  }

  /** For internal calculations, which don't need a published rate. */
  convert = (amount: BigNumber, from: Currency, to: Currency) =>
    from === to ? amount : amount.times(IN_CNY[from]).div(IN_CNY[to]);
}

export const ratesOf = areaState(() => new Rates());
