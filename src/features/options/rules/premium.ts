import { BigNumber } from 'bignumber.js';
import { table } from '@/config/table';
import type { BrokerOrder, BrokerQuote, EnquiryLine } from '@/services/http/api/options';
import { type DecimalValue, readDecimal } from '@/utils/number';

/** Products that brokers quote by another figure than the premium. */
const OTHER_FIGURES = table<string, { field: 'riseBeforeKnockingIn' | 'capPrice'; label: string }>({
  AIRBAG_PARTICIPATION_RATE_BEFORE_KNOCK: { field: 'riseBeforeKnockingIn', label: '上涨参与率' },
  AIRBAG_CAP_PRICE_INQUIRY: { field: 'capPrice', label: '封顶价格' },
});

/** The figure that the customer accepts with the order. */
export const quotedFigure = (quote: BrokerQuote): number | null | undefined =>
  quote[OTHER_FIGURES[quote.productType]?.field ?? 'quotedPrice'];

/** What that figure is called; undefined for the premium. */
export const otherFigureLabel = ({ productType }: BrokerQuote): string | undefined => OTHER_FIGURES[productType]?.label;

/** A broker who withdraws a quote leaves it without its figure. */
export const isWithdrawn = (quote: BrokerQuote): boolean => readDecimal(quotedFigure(quote)) === null;

/** The premium in percent, for display and fee. The broker may have quoted anew since the enquiry's line was loaded. */
export function premiumPercent(quote: BrokerQuote, line: Pick<EnquiryLine, 'quotedPrice'>): number | null | undefined {
  if (isWithdrawn(quote)) return null;
  return OTHER_FIGURES[quote.productType] ? line.quotedPrice : quote.quotedPrice;
}

/**
 * The premium of an order in percent. An order on a quote by another figure may hold that figure in the premium's place,
 * so here the quote has the word; undefined where it has none.
 */
export const orderedPercent = (
  { productType, premium }: Pick<BrokerOrder, 'productType' | 'premium'>,
  quote: BrokerQuote | undefined,
): number | null | undefined => (OTHER_FIGURES[productType || quote?.productType || ''] ? quote?.quotedPrice : premium);

/** For a premium or another figure that comes in percent. */
export const ratioText = (percent: DecimalValue): string => (readDecimal(percent) ? `${percent}%` : '--');

/** In yuan, for a size in 万 and a premium in percent. Nothing entered costs nothing. */
export const expectedFee = (size: DecimalValue, percent: DecimalValue): BigNumber =>
  (readDecimal(size) ?? new BigNumber(0)).times(readDecimal(percent) ?? 0).times(100);
