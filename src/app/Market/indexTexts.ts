import type { Quote } from '@/utils/instrument';
import { formatPriceByMarket } from '@/utils/instrumentPrice';
import { formatRate } from '@/utils/number';

/** The texts of an index card. "-" for an index without a price, and "--" for one that isn't loaded yet. */
export function indexTexts(quote: Quote | undefined, instrumentId: string) {
  const { latestPrice, priceChange, priceChangePercentage } = quote ?? {};
  if (!latestPrice) {
    const none = instrumentId ? '-' : '--';
    return { price: none, change: none, percent: none };
  }
  const change = formatPriceByMarket(priceChange, instrumentId);
  const percent = formatRate(priceChangePercentage);
  return {
    price: formatPriceByMarket(latestPrice, instrumentId),
    change: change === '--' ? '-' : `${Number(priceChange) > 0 ? '+' : ''}${change}`,
    percent: percent ? `${percent}%` : '-',
  };
}
