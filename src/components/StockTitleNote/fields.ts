import { priceColor } from '@/components/styles/priceColor';
import type { CrosshairField } from '@/config/charts';
import type { ThemePalette } from '@/stores/theme';
import { businessUnitOf, type Instrument, type Quote } from '@/utils/instrument';
import { formatTradedQuantity, formatTradeVolume, quoteDecimals, withoutZeroPrice } from '@/utils/instrumentPrice';
import { formatRate } from '@/utils/number';

/**
 * The quote as it is shown, with what its formatting depends on, since live quotes may lack it. Empty before the first
 * quote.
 */
export function describedQuote(instrument: Partial<Instrument>, latest: Quote | undefined): Quote {
  const quote = withoutZeroPrice(latest);
  if (!quote) return {};
  return {
    ...quote,
    instrumentId: quote.instrumentId || instrument.instrumentId,
    type: quote.type || instrument.instrumentType,
    securityExchange: quote.securityExchange || instrument.securityExchange,
  };
}

const priceText = (quote: Quote, price: number | undefined, factor: number) =>
  price === undefined ? undefined : (price * factor).toFixed(quoteDecimals(quote));

interface Look {
  /** The colours of prices above and below yesterday's close. */
  colors: Pick<ThemePalette, 'stockRed' | 'stockGreen'>;
  /** The adjustment factor for prices, when the candles on screen are back-adjusted. */
  factor?: number;
}

/** The figures of the day. */
export function dayFigures(quote: Quote, { colors, factor = 1 }: Look): CrosshairField[] {
  const { yesterdayClosePrice: close } = quote;
  const price = (label: string, value?: number) => ({ label, value: priceText(quote, value, factor) ?? '-' });
  const comparedPrice = (label: string, value?: number): CrosshairField => {
    const change = value === undefined || close === undefined ? 0 : value - close;
    return { ...price(label, value), color: change > 0 ? colors.stockRed : change < 0 ? colors.stockGreen : undefined };
  };
  return [
    comparedPrice('最高', quote.highPrice),
    comparedPrice('今开', quote.openingPrice),
    { label: '成交额', value: formatTradeVolume(quote.tradeVolume) },
    comparedPrice('最低', quote.lowPrice),
    price('昨收', close),
    { label: '成交量', value: formatTradedQuantity(quote.tradedQuantities, businessUnitOf(quote) ?? 'SH') },
    comparedPrice('涨停', quote.highLimited),
    comparedPrice('跌停', quote.lowLimited),
  ];
}

const blank: CrosshairField = { label: '', value: '' };

/** The day's figures in rows of three. Hong Kong has no price limits, and its indexes have no volume. */
export function quoteFields(quote: Quote, look: Look): CrosshairField[] {
  const figures = dayFigures(quote, look);
  if (businessUnitOf(quote) !== 'HK') return [...figures, blank];
  return quote.type === 'INDEX' ? [...figures.slice(0, 5), blank] : figures.slice(0, 6);
}

export interface Headline {
  price: string;
  color: string;
  change: string;
  changePercentage: string;
}

/** The latest price with its change, or those of the candle under the crosshair. */
export function headlineOf(
  quote: Quote,
  candle: CrosshairField[],
  { colors, factor = 1 }: { colors: ThemePalette; factor?: number },
): Headline {
  const field = (label: string) => candle.find((one) => one.label === label);
  const [close, change, percentage] = [field('收盘'), field('涨跌额'), field('涨跌幅')];
  const rate = formatRate(quote.priceChangePercentage);
  const live = {
    change: signed(priceText(quote, quote.priceChange, factor)) ?? '--',
    changePercentage: rate ? `${rate}%` : '--',
  };
  return {
    price: close?.value ?? priceText(quote, quote.latestPrice, factor) ?? '-',
    color: close?.color ?? priceColor(colors, quote.priceChangePercentage ?? quote.priceChange ?? 0),
    ...(change && percentage ? { change: change.value || '--', changePercentage: percentage.value || '--' } : live),
  };
}

/** No sign for a change that is rounded to 0. */
const signed = (text?: string) => {
  if (!text || Number(text) === 0) return text?.replace('-', '');
  return Number(text) > 0 ? `+${text}` : text;
};
