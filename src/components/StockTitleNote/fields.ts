import { priceColor } from '@/components/styles/priceColor';
import type { CrosshairField } from '@/config/charts';
import type { ThemePalette } from '@/stores/theme';
import { businessUnitOf, type Quote } from '@/utils/instrument';
import { formatTradedQuantity, formatTradeVolume, priceDecimals } from '@/utils/instrumentPrice';
import { formatRate } from '@/utils/number';

/** A cell of the grid; one without label stays empty. */
export type QuoteField = CrosshairField;

const blank: QuoteField = { label: '', value: '' };
const LABELS = ['最高', '今开', '成交额', '最低', '昨收', '成交量', '涨停', '跌停'];

export const isHongKong = ({ securityExchange, instrumentId }: Quote) =>
  securityExchange === 'HK' || Boolean(instrumentId?.endsWith('.HK'));

export const decimalsOf = (quote: Quote): 2 | 3 =>
  isHongKong(quote) ? 3 : priceDecimals(quote.instrumentId, quote.type);

interface Look {
  colors: Pick<ThemePalette, 'stockRed' | 'stockGreen'>;
  /** Multiplies the prices, where they stand beside back-adjusted candles. */
  factor?: number;
}

/** What the day has brought so far, three cells a row. */
export function quoteFields(quote: Quote | undefined, { colors, factor = 1 }: Look): QuoteField[] {
  if (!quote) return [...LABELS.map((label) => ({ label, value: '-' })), blank];
  const { yesterdayClosePrice } = quote;

  const price = (value: number | undefined) =>
    isNumber(value) ? (Number(value) * factor).toFixed(decimalsOf(quote)) : '-';
  const comparedPrice = (label: string, value: number | undefined): QuoteField => {
    const isComparable = isNumber(value) && isNumber(yesterdayClosePrice);
    const change = isComparable ? Number(value) - Number(yesterdayClosePrice) : 0;
    const color = change > 0 ? colors.stockRed : change < 0 ? colors.stockGreen : undefined;
    return { label, value: price(value), color };
  };

  const isHongKongIndex = isHongKong(quote) && quote.type === 'INDEX';
  return [
    comparedPrice('最高', quote.highPrice),
    comparedPrice('今开', quote.openingPrice),
    { label: '成交额', value: formatTradeVolume(quote.tradeVolume) },
    comparedPrice('最低', quote.lowPrice),
    { label: '昨收', value: price(yesterdayClosePrice) },
    isHongKongIndex
      ? blank
      : { label: '成交量', value: formatTradedQuantity(quote.tradedQuantities, businessUnitOf(quote) ?? 'SH') },
    ...(isHongKong(quote)
      ? []
      : [comparedPrice('涨停', quote.highLimited), comparedPrice('跌停', quote.lowLimited), blank]),
  ];
}

/** The server sends some numbers as texts. */
const isNumber = (value: unknown) => value !== null && value !== '' && Number.isFinite(Number(value));

export interface Headline {
  price: string;
  color: string;
  change: string;
  changePercentage: string;
}

/** The latest price with its change, or what the candle under the crosshair says in its place. */
export function headlineOf(
  quote: Quote | undefined,
  candle: CrosshairField[],
  { colors, factor = 1 }: { colors: ThemePalette; factor?: number },
): Headline {
  const field = (label: string) => candle.find((one) => one.label === label);
  const [close, change, percentage] = [field('收盘'), field('涨跌额'), field('涨跌幅')];
  const shown = (value: number | undefined) =>
    quote && isNumber(value) ? (Number(value) * factor).toFixed(decimalsOf(quote)) : undefined;
  const rate = formatRate(quote?.priceChangePercentage);
  const live = { change: signed(shown(quote?.priceChange)) ?? '--', changePercentage: rate ? `${rate}%` : '--' };
  return {
    price: close?.value ?? shown(quote?.latestPrice) ?? '-',
    color: close?.color ?? priceColor(colors, quote?.priceChangePercentage ?? quote?.priceChange ?? 0),
    ...(change && percentage ? { change: change.value || '--', changePercentage: percentage.value || '--' } : live),
  };
}

/** A change that rounds to nothing has no sign. */
const signed = (text?: string) => {
  if (!text || Number(text) === 0) return text?.replace('-', '');
  return Number(text) > 0 ? `+${text}` : text;
};
