import { codes, type Table, table } from './table';

/** Every exchange belongs to one of three markets: Shanghai and Shenzhen, Hong Kong, the United States. */
export const BusinessUnit = codes('SH', 'HK', 'US');
export type BusinessUnit = keyof typeof BusinessUnit;

/** Exchange to market. ICEEU has none; each caller that looks it up here decides where it belongs. */
export const TYPE_TO_BUSINESS_UNIT_MAP: Table<string, BusinessUnit> = table({
  ...unitOf('SH', ['SH', 'SZ', 'CFE', 'XSSC', 'CZC', 'SHF', 'DCE', 'BSE', 'INE', 'GFE', 'SHC', 'SZC']),
  ...unitOf('US', [
    'NASDQ',
    'NYSE',
    'AMEX',
    'NYBOT',
    'CME',
    'NYMEX',
    'LME',
    'IPE',
    'CBOT',
    'US',
    'COMEX',
    'ICEUS',
    'SGX',
  ]),
  ...unitOf('HK', ['HK']),
});

function unitOf(unit: BusinessUnit, exchanges: string[]): Record<string, BusinessUnit> {
  return Object.fromEntries(exchanges.map((exchange) => [exchange, unit]));
}

/** China times, to be compared with `chinaNow()`. The US day closes on the next morning. */
export const MARKET_OPEN_TIME_MAP = table({ SH: '09:30:00', HK: '09:30:00', US: '21:30:00' });
export const MARKET_CLOSE_TIME_MAP = table({ SH: '15:00:00', HK: '16:00:00', US: '05:00:00' });

/** When prices move, in minutes after midnight in China. The US session runs on past the next midnight. */
export const TRADING_SESSIONS: Readonly<Record<BusinessUnit, readonly (readonly [opens: number, closes: number])[]>> = {
  SH: [
    [9 * 60 + 30, 11 * 60 + 30],
    [13 * 60, 15 * 60],
  ],
  HK: [
    [9 * 60 + 30, 12 * 60],
    [13 * 60, 16 * 60],
  ],
  US: [[21 * 60 + 30, 28 * 60]],
};

/** Points of a day's time-line chart: the trading minutes and one more, as both ends have a point. */
export const TRADING_MINUTES_COUNT_MAP = table({ SH: 241, HK: 331, US: 391 });

/** Labels under the time-line chart. */
export const TIME_GRID_TICKS_MAP = table({
  SH: ['9:30', '11:30', '15:00'],
  HK: ['9:30', '12:00', '16:00'],
  US: ['21:30', '01:00', '04:00'],
});

type ExchangeCode = string | null | undefined;

/** An exchange that is missing or unknown counts as Shanghai. */
const marketOf = (exchange: ExchangeCode) => TYPE_TO_BUSINESS_UNIT_MAP[exchange ?? ''] ?? 'SH';

export const getMarketOpenTime = (exchange: ExchangeCode) => MARKET_OPEN_TIME_MAP[marketOf(exchange)];
export const getMarketCloseTime = (exchange: ExchangeCode) => MARKET_CLOSE_TIME_MAP[marketOf(exchange)];
export const getTradingMinutesCount = (exchange: ExchangeCode) => TRADING_MINUTES_COUNT_MAP[marketOf(exchange)];
export const getTimeGridTicks = (exchange: ExchangeCode) => TIME_GRID_TICKS_MAP[marketOf(exchange)];

/** Colours of the quote details; `pink` and `greenLight` mark prices above and below yesterday's close. */
export const STOCK_COLOR_MAP = {
  blue: '#2174f4',
  pink: '#E86452',
  red: '#FF4D4D',
  rose: '#e91e63',
  yellow: '#FF8800',
  green: '#4CAF50',
  greenLight: '#07C790',
} as const;
