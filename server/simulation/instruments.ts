/*
 * Builds the fixed set of instruments that the simulated market trades, and answers questions
 * about them. At module load each compact row of the seed table is expanded into a complete
 * listing: defaults come from its board and type, then the row's extras override them. The list
 * and the lookup by id hold the same objects, so a change made through one is seen through the
 * other. Tick sizes are worked out on request, because in Hong Kong they depend on the price of
 * the moment as well as on the instrument.
 */
import type { Currency } from '@/config/currencies';
import type { BusinessUnit } from '@/config/markets';
import { refuse } from '../refusal';

/**
 * Key of both `MARKETS` and `SEED`, so a new board needs an entry in each. For the two mainland
 * boards it also becomes the suffix of the instrument id.
 */
export type Board = 'SH' | 'SZ' | 'MAIN_BOARD' | 'INNOVATION_BOARD' | 'US';
export type InstrumentType = 'STOCK' | 'INDEX' | 'PUBLIC_FUND' | 'CONVERTIBLE_BOND';

export interface InstrumentRecord {
  instrumentId: string;
  instrumentName: string;
  instrumentType: InstrumentType;
  /**
   * `tickSizes` looks at this code, not at `exchange`, to decide whether the Hong Kong price
   * ranges apply.
   */
  securityExchange: 'SH' | 'SZ' | 'HK' | 'NASDQ' | 'NYSE';
  exchange: 'SSE' | 'SZSE' | 'HKEX' | 'NASDAQ' | 'NYSE';
  currency: Currency;
  tradingCurrency: Currency;
  lotSize: number;
  /**
   * Equal to `lotSize` unless a row sets them apart, as 689001 does with a lot of 1 and a minimum
   * of 200.
   */
  minTradingUnit: number;
  /**
   * For Hong Kong shares this is only the fallback outside the price ranges; elsewhere it holds at
   * every price.
   */
  tickSize: number;
  enableSwap: boolean;
  enableOption: boolean;
}

/** An instrument of the stand-in; only `record` is sent to the app. */
export interface Listing {
  record: InstrumentRecord;
  /**
   * Shenzhen listings have the unit `SH` too, so code that must tell the two mainland exchanges
   * apart needs `board`.
   */
  unit: BusinessUnit;
  board: Board;
  /** Yesterday's close on a fresh start. */
  price: number;
  /**
   * Only `halted` and `delisted` freeze the price. A `noQuote` instrument goes on trading like an
   * ordinary one.
   */
  trouble?: 'halted' | 'delisted' | 'noQuote';
  /** For a new listing: the number of days it has traded before the stand-in's start. */
  tradedDays?: number;
  /** For shares with a split or dividend: the ratio of adjusted to unadjusted earlier prices. */
  adjustment?: number;
}

/**
 * Apart from `unit`, every field here is spread straight into the record. `as const` keeps the
 * literal types that the record's unions demand.
 */
const MARKETS = {
  SH: { unit: 'SH', securityExchange: 'SH', exchange: 'SSE', currency: 'CNY' },
  SZ: { unit: 'SH', securityExchange: 'SZ', exchange: 'SZSE', currency: 'CNY' },
  MAIN_BOARD: { unit: 'HK', securityExchange: 'HK', exchange: 'HKEX', currency: 'HKD' },
  INNOVATION_BOARD: { unit: 'HK', securityExchange: 'HK', exchange: 'HKEX', currency: 'HKD' },
  US: { unit: 'US', securityExchange: 'NASDQ', exchange: 'NASDAQ', currency: 'USD' },
} as const;

/**
 * `record` is replaced by a partial one, so that a row can change a single field without writing
 * out the whole record.
 */
type Extras = Omit<Partial<Listing>, 'record'> & { type?: InstrumentType; record?: Partial<InstrumentRecord> };
type Row = [code: string, name: string, price: number, extras?: Extras];

/**
 * The id ends in the board on the mainland and in the unit elsewhere: 399001 on `SZ` becomes
 * 399001.SZ although its unit is `SH`, while 88901 on `INNOVATION_BOARD` becomes 88901.HK.
 */
function listing(board: Board, [code, instrumentName, price, extras = {}]: Row): Listing {
  const { unit, ...market } = MARKETS[board];
  const { type = 'STOCK', record, ...rest } = extras;
  const fineTick = type === 'PUBLIC_FUND' || type === 'CONVERTIBLE_BOND';
  const lotSize = type === 'CONVERTIBLE_BOND' ? 10 : 100;
  // The order of the spreads matters: a row's own values come after the defaults. 39002 would get
  // a lot of 100, but `lots(500)` replaces both sizes.
  return {
    unit,
    board,
    price,
    ...rest,
    record: {
      instrumentId: `${code}.${unit === 'SH' ? board : unit}`,
      instrumentName,
      instrumentType: type,
      ...market,
      tradingCurrency: market.currency,
      lotSize,
      minTradingUnit: lotSize,
      tickSize: fineTick ? 0.001 : 0.01,
      enableSwap: type !== 'INDEX',
      enableOption: type !== 'CONVERTIBLE_BOND',
      ...record,
    },
  };
}

const index = { type: 'INDEX' } as const;
/**
 * Returns a whole `record` extra. Spread into a row beside another `record`, the later one
 * replaces the earlier instead of merging with it.
 */
const lots = (lotSize: number) => ({ record: { lotSize, minTradingUnit: lotSize } });

// All companies are invented. Indexes come first in their market: their order is that of the index cards.
const SEED: Record<Board, Row[]> = {
  SH: [
    ['000001', '上证指数', 3268.42, index],
    ['000300', '沪深300', 3921.16, index],
    ['000971', '沪市百强指数', 5120.8, index],
    ['609001', '砚池文创', 23.68, { adjustment: 0.8 }],
    ['609002', '霁澜软件', 68.15],
    ['609003', '朔岭能源', 9.42],
    ['609004', '珩泰银行', 6.07],
    ['609005', '栖禾食品', 41.9, { adjustment: 0.95 }],
    ['609006', '峤山水泥', 7.86],
    ['609007', '曜棠光电', 32.54],
    ['609008', '玄砾矿业', 15.33],
    ['609009', '隼翎航空', 11.27],
    ['609010', '璟川证券', 18.72],
    ['609011', '澜汀水务', 5.18],
    ['609012', '铂屿汽车', 87.6],
    ['609013', '汐枫酒店', 13.05, { trouble: 'halted' }],
    ['609014', '旧港纺织', 1.12, { trouble: 'delisted' }],
    ['609015', '桐屿家居', 20.4, { record: { enableSwap: false } }],
    ['689001', '鹿隐药业', 156.3, { record: { lotSize: 1, minTradingUnit: 200 } }],
    ['609016', '澄岚科创', 31.26, { tradedDays: 3 }],
    ['609017', '汀芷传媒', 16.5, { trouble: 'noQuote' }],
    ['609018', '琅屿港互联网科技创新产业发展股份有限公司', 1246.08],
    ['519901', '棠禾沪深三百基金', 3.942, { type: 'PUBLIC_FUND' }],
    ['123401', '朔岭转债', 118.365, { type: 'CONVERTIBLE_BOND' }],
  ],
  SZ: [
    ['399001', '深证成指', 10386.57, index],
    ['399971', '深市成长指数', 2164.3, index],
    ['399972', '深市红利指数', 4075.91, index],
    ['008001', '鲸屿智能', 45.21],
    ['008002', '芷岸生物', 28.09],
    ['008003', '砺芯微电', 102.77, { adjustment: 0.5 }],
    ['008004', '洛棠服饰', 8.33],
    ['008005', '云隰通信', 16.84],
    ['008006', '椴语家具', 12.6],
    ['008007', '霖杉医疗', 37.48],
    ['008008', '凌澈新材', 24.95],
    ['008009', '苇航物流', 6.71],
    ['008010', '蓝榉电器', 53.02],
    ['309001', '晗星精密', 61.36],
    ['309002', '稷原种业', 14.22],
    ['309003', '霓川显示', 4.87],
    ['159901', '棠禾红利基金', 1.236, { type: 'PUBLIC_FUND' }],
  ],
  MAIN_BOARD: [
    ['HSI', '恒生指数', 19874.25, index],
    ['HTX', '港市科技指数', 4312.6, index],
    ['HMX', '港市中型指数', 7208.14, index],
    ['39001', '琅海控股', 62.35],
    ['39002', '维屿地产', 9.87, lots(500)],
    ['39003', '南埕码头', 4.26, lots(1000)],
    ['39004', '澜港电讯', 11.54, lots(500)],
    ['39005', '启屿金融', 288.6],
    ['39006', '明浦百货', 2.41, lots(2000)],
    ['39007', '鲤湾饮食', 17.08, lots(200)],
    ['39008', '瑞砾黄金', 35.7],
    ['39009', '辰湾生物', 48.15, lots(500)],
    ['39010', '海璇娱乐', 7.33, lots(400)],
  ],
  INNOVATION_BOARD: [
    ['88901', '小屿创科', 1.85, lots(2000)],
    ['88902', '萤岭数码', 0.96, lots(4000)],
    ['88903', '微澜医药', 3.72, lots(1000)],
    ['88904', '极屿动漫', 0.58, lots(5000)],
    ['88905', '旧屿资源', 0.001, lots(20_000)],
    ['88906', '青岬玩具', 0.123, lots(10_000)],
  ],
  US: [
    ['MCI', '美市综合指数', 5127.79, index],
    ['MTI', '美市科技指数', 16156.33, index],
    ['MSI', '美市小型指数', 2035.72, index],
    ['AURQ', '奥蕊拉软件', 214.5, lots(1)],
    ['NVDK', '诺蔚德制药', 87.32, lots(1)],
    ['BLRX', '蓝脊航天', 36.18, lots(1)],
    ['PNWQ', '派恩坞零售', 142.07, lots(1)],
    ['SLNX', '赛翎芯片', 465.9, lots(1)],
    ['HBLT', '哈珀莱影业', 21.64, lots(1)],
    ['KBRQ', '寇布瑞汽车', 58.83, { trouble: 'noQuote', ...lots(1) }],
  ],
};

/**
 * Boards follow the order of the keys in `SEED`. `Market.tick` shuffles this list with seeded
 * random numbers, so adding or moving rows changes which instruments trade in a given second.
 */
export const LISTINGS: Listing[] = (Object.keys(SEED) as Board[]).flatMap((board) =>
  SEED[board].map((row) => listing(board, row)),
);
/**
 * Ids must be unique: of two equal ones the later would win here, while both stayed in `LISTINGS`.
 */
const BY_ID = new Map(LISTINGS.map((one) => [one.record.instrumentId, one]));
export const findListing = (instrumentId: string) => BY_ID.get(instrumentId);
/** As `findListing`, but an unknown instrument ends the request. */
export const listingOf = (instrumentId: string) => findListing(instrumentId) ?? refuse(400, '证券不存在');

/** Halted and delisted instruments have no bars today, and a constant price. */
export const isStill = ({ trouble }: Listing) => trouble === 'halted' || trouble === 'delisted';

/**
 * Indexes are exempt from daily price limits and from the Hong Kong price ranges, and their
 * turnover is computed from a fixed price.
 */
export const isIndex = ({ record }: Listing) => record.instrumentType === 'INDEX';

/** In Hong Kong the tick size grows with the price; elsewhere each instrument has one. */
const HONG_KONG_TICKS = [
  { low: 0, high: 0.25, tickSize: 0.001 },
  { low: 0.25, high: 0.5, tickSize: 0.005 },
  { low: 0.5, high: 10, tickSize: 0.01 },
  { low: 10, high: 100, tickSize: 0.05 },
  { low: 100, high: 1_000_000, tickSize: 0.1 },
];

/**
 * Empty `ranges` mean one tick size at every price. Otherwise the shared constant itself is
 * returned, so callers must not modify it.
 */
export function tickSizes(securityExchange: string, instrumentType: string, ownTickSize = 0.01) {
  if (securityExchange !== 'HK' || instrumentType === 'INDEX') return { ranges: [], defaultTickSize: ownTickSize };
  return { ranges: HONG_KONG_TICKS, defaultTickSize: ownTickSize };
}

/**
 * `price` is in currency units, not in the thousandths that `PriceDay` counts in; `tickOf`
 * converts before and after.
 */
export function tickSizeAt({ unit, record }: Listing, price: number) {
  if (unit !== 'HK') return record.tickSize;
  const { ranges, defaultTickSize } = tickSizes(record.securityExchange, record.instrumentType, record.tickSize);
  // The lower bound belongs to a range and the upper one to the next: 39002 has a tick of 0.01 at
  // 9.99 and of 0.05 at exactly 10.
  return ranges.find(({ low, high }) => price >= low && price < high)?.tickSize ?? defaultTickSize;
}
