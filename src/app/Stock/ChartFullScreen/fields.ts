/*
 * Turns a quote into a fixed list of eight labelled figures, with prices rounded to the given
 * decimals and "-" for a missing one. Without a quote the list is empty.
 */
import type { CrosshairField } from '@/config/charts';
import { STOCK_COLOR_MAP } from '@/config/markets';
import { businessUnitOf, type Quote } from '@/utils/instrument';
import { formatTradedQuantity, formatTradeVolume } from '@/utils/instrumentPrice';
import { readDecimal } from '@/utils/number';

/** The day's figures, four in a row. */
export function fullScreenFields(quote: Quote | undefined, decimals: number): CrosshairField[] {
  if (!quote) return [];
  const { yesterdayClosePrice: close, tradedQuantities } = quote;
  const text = (price?: number) => readDecimal(price)?.toFixed(decimals) ?? '-';
  const compared = (label: string, price?: number): CrosshairField => {
    // Compares the unrounded prices; if either is missing, the result is 0 and no colour is set.
    // Against a close of 10, a high of 10.456 is pink, a low of 9.9 is green and an opening price
    // of 10 stays plain.
    const change = readDecimal(close) ? (readDecimal(price)?.comparedTo(Number(close)) ?? 0) : 0;
    const color = change > 0 ? STOCK_COLOR_MAP.pink : change < 0 ? STOCK_COLOR_MAP.greenLight : undefined;
    return { label, value: text(price), color };
  };
  return [
    compared('最高', quote.highPrice),
    compared('今开', quote.openingPrice),
    { label: '成交额', value: formatTradeVolume(quote.tradeVolume) },
    compared('最低', quote.lowPrice),
    { label: '昨收', value: text(close) },
    { label: '成交量', value: formatTradedQuantity(tradedQuantities, businessUnitOf(quote) ?? 'SH') },
    compared('涨停', quote.highLimited),
    compared('跌停', quote.lowLimited),
  ];
}
