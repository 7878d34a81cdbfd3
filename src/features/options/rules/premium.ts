import { BigNumber } from 'bignumber.js';
import { table } from '@/config/table';
import type { BrokerOrder, BrokerQuote, EnquiryLine } from '@/services/http/api/options';
import { type DecimalValue, readDecimal, roundToDecimal } from '@/utils/number';

/** Products that are quoted with another figure than the premium. */
const OTHER_FIGURES = table<string, { field: 'riseBeforeKnockingIn' | 'capPrice'; label: string }>({
  AIRBAG_PARTICIPATION_RATE_BEFORE_KNOCK: { field: 'riseBeforeKnockingIn', label: '上涨参与率' },
  AIRBAG_CAP_PRICE_INQUIRY: { field: 'capPrice', label: '封顶价格' },
});

/** The quoted figure, which the customer accepts with the order. */
export const quotedFigure = (quote: BrokerQuote): number | null | undefined =>
  quote[OTHER_FIGURES[quote.productType]?.field ?? 'quotedPrice'];

/** The label of that figure; undefined for the premium. */
export const otherFigureLabel = ({ productType }: BrokerQuote): string | undefined => OTHER_FIGURES[productType]?.label;

/** Back ends also send 0 for a missing price. Only products with another figure can have a premium of 0. */
const isQuoted = (figure: unknown, productType: string | null | undefined): boolean => {
  const number = readDecimal(figure);
  return number !== null && (!number.isZero() || OTHER_FIGURES[productType ?? ''] !== undefined);
};

/** Whether a line of an enquiry has a price. */
export const hasPrice = ({ quotedPrice, productType }: Pick<EnquiryLine, 'quotedPrice' | 'productType'>): boolean =>
  isQuoted(quotedPrice, productType);

/** A withdrawn quote has no figure. */
export const isWithdrawn = (quote: BrokerQuote): boolean => !isQuoted(quotedFigure(quote), quote.productType);

/**
 * The premium in percent, for display and fee. The broker may have changed the quote since the enquiry's line was
 * loaded.
 */
export function premiumPercent(quote: BrokerQuote, line: Pick<EnquiryLine, 'quotedPrice'>): number | null | undefined {
  if (isWithdrawn(quote)) return null;
  return OTHER_FIGURES[quote.productType] ? line.quotedPrice : quote.quotedPrice;
}

/**
 * The premium of an order in percent. For products with another figure, the order may have that in the premium's place,
 * so the quote's premium is used; undefined when there is none.
 */
export const orderedPercent = (
  { productType, premium }: Pick<BrokerOrder, 'productType' | 'premium'>,
  quote: BrokerQuote | undefined,
): number | null | undefined => (OTHER_FIGURES[productType || quote?.productType || ''] ? quote?.quotedPrice : premium);

/** Formats a premium or another figure in percent. The server may send 7.000000000000001 or "1E+1". */
export const ratioText = (percent: DecimalValue): string =>
  readDecimal(percent) ? `${roundToDecimal(percent, 8)}%` : '--';

/** The premium in an order's record, where 0 stands for none. */
export const premiumText = ({ premium }: Pick<BrokerOrder, 'premium'>): string =>
  ratioText(readDecimal(premium)?.isZero() ? null : premium);

/** The fee in yuan for a size in 万 and a premium in percent; 0 for missing values. */
export const expectedFee = (size: DecimalValue, percent: DecimalValue): BigNumber =>
  (readDecimal(size) ?? new BigNumber(0)).times(readDecimal(percent) ?? 0).times(100);
