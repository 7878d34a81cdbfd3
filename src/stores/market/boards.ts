import { listSupportedMarkets, type SystemVariable } from '@/config/systemConfig';
import type { BoardGroup } from '@/services/http/api/market';
import { type MarketKey, marketKeyOf } from '@/utils/instrument';
import type { InstrumentOrder } from '@/utils/instrumentSorting';

export type BoardKey = 'all' | 'hs' | 'ss' | 'zb' | 'cyb';

interface Board {
  key: BoardKey;
  title: string;
  /** Its name in the server's answers. */
  group: BoardGroup;
}

/** The pages of the market tab with their boards. */
export const MARKETS: Readonly<Record<MarketKey, { title: string; businessUnit: 'SH' | 'HK'; boards: Board[] }>> = {
  HS: {
    title: '沪深',
    businessUnit: 'SH',
    boards: [
      { key: 'all', title: '全部', group: 'ALL_MARKET_QUOTE' },
      { key: 'hs', title: '沪市', group: 'SH' },
      { key: 'ss', title: '深市', group: 'SZ' },
    ],
  },
  HK: {
    title: '港股',
    businessUnit: 'HK',
    boards: [
      { key: 'all', title: '全部', group: 'ALL_MARKET_QUOTE' },
      { key: 'zb', title: '主板', group: 'MAIN_BOARD' },
      { key: 'cyb', title: '创业板', group: 'INNOVATION_BOARD' },
    ],
  },
};

/** The markets that the server supports, Shanghai and Shenzhen first. */
export function supportedMarkets(variable: SystemVariable): MarketKey[] {
  const suffixes = listSupportedMarkets(variable).map((suffix) => marketKeyOf(`.${suffix}`));
  return (['HS', 'HK'] as const).filter((market) => suffixes.includes(market));
}

/** The sort parameter of the request: one of two fields, where true means ascending. */
export const sortRule = ({ type, order }: InstrumentOrder) =>
  type === 'price' ? { priceSortRule: order === 'asc' } : { changeSortRule: order === 'asc' };
