/*
 * Holds the contract data from which the first trade accounts are built. Two base contracts, one
 * for each margin mode, are spread into the entries of `SEED`, and an entry then overrides what
 * differs, such as the term, the status or the varieties. An entry has no opening date, but the
 * number of months since then, so the date follows the clock of the server that reads it.
 */
import type { TradeAccountDetail } from '@/services/http/api/accounts';
import { CURRENCIES } from '../money/rates';
import type { Contract } from './tradeAccounts';

export type Varieties = NonNullable<TradeAccountDetail['swapTradeOrderVariety']>;

const ALL_KINDS = ['STOCK', 'ETF', 'CONVERTIBLE_BOND'];
export const ALL_VARIETIES: Varieties = [
  { marketType: 'A_SHARE', orderVarieties: ALL_KINDS },
  { marketType: 'HONG_KONG', orderVarieties: ALL_KINDS },
];

/**
 * Also the base of accounts opened while the server runs, so a change here reaches them, too.
 * Spreading copies only the top level: `terms` stays one shared object until `TradeAccounts`
 * copies it.
 */
export const FIXED_LEVERAGE: Omit<Contract, 'opened' | 'businesses'> = {
  status: 'NORMAL',
  marginMode: 'FIXED_LEVERAGE',
  terms: { currency: 'CNY', marginCurrency: 'CNY', leverage: 4, danger: 'above' },
  currencies: CURRENCIES,
  varieties: ALL_VARIETIES,
  months: 12,
};
const VARIABLE_LEVERAGE: typeof FIXED_LEVERAGE = {
  ...FIXED_LEVERAGE,
  marginMode: 'VARIABLE_LEVERAGE',
  terms: { currency: 'CNY', marginCurrency: 'CNY', leverage: 2, danger: 'below' },
};

/** The first customer's trade accounts by party. */
export const SEED: Record<string, Omit<Contract, 'opened'> & { monthsAgo: number }> = {
  /** May trade everything. */
  T1: { ...FIXED_LEVERAGE, businesses: ['SWAP', 'OPTION'], monthsAgo: 5 },
  /** Options only, and without positions. */
  T2: { ...FIXED_LEVERAGE, businesses: ['OPTION'], monthsAgo: 2, months: 6 },
  T3: { ...VARIABLE_LEVERAGE, businesses: ['SWAP'], status: 'SETTLING', monthsAgo: 12 },
  T4: { ...FIXED_LEVERAGE, businesses: ['SWAP'], status: 'SETTLED', monthsAgo: 20, months: 6 },
  /** Options only, with many positions. */
  T5: { ...FIXED_LEVERAGE, businesses: ['OPTION'], monthsAgo: 8 },
  /** Hong Kong shares only, with the margin in another currency than the account's. */
  T6: {
    ...VARIABLE_LEVERAGE,
    businesses: ['SWAP'],
    terms: { currency: 'HKD', marginCurrency: 'USD', leverage: 2, danger: 'below' },
    currencies: ['HKD', 'USD'],
    varieties: [{ marketType: 'HONG_KONG', orderVarieties: ['STOCK'] }],
    monthsAgo: 3,
  },
};
