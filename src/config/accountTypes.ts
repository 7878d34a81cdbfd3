/*
 * Lists the codes of instrument varieties, markets and kinds of business; each type comes from its
 * table's keys, so a new kind of business won't compile until it has a label and colour too.
 */
import { codes } from './table';

export const OrderVariety = codes('STOCK', 'ETF', 'CONVERTIBLE_BOND', 'INDEX');
export type OrderVariety = keyof typeof OrderVariety;

export const MarketType = codes('A_SHARE', 'HONG_KONG', 'US', 'CHINA_B', 'STAR', 'GEM', 'BEIJING');
export type MarketType = keyof typeof MarketType;

export const AccountBusinessType = codes('SWAP', 'OPTION');
export type AccountBusinessType = keyof typeof AccountBusinessType;

/** How the two kinds of business are named and marked. */
export const BUSINESSES: Record<AccountBusinessType, { label: string; color: string }> = {
  SWAP: { label: '互换', color: '#15C6DA' },
  OPTION: { label: '期权', color: '#F18126' },
};
