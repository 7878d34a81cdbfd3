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

const isZero = (value: unknown): boolean => readDecimal(value)?.isZero() === true;

export type PricedLine = Pick<EnquiryLine, 'enquiryOrderStatus' | 'quotedPrice' | 'quotedNotional' | 'productType'>;

/**
 * Whether a line of an enquiry has a price. Back ends also send 0 for a missing one, and then for the quoted size, too. Only
 * snowballs and products with another figure can have a premium of 0.
 */
export function hasPrice({
  enquiryOrderStatus: status,
  quotedPrice,
  quotedNotional,
  productType,
}: PricedLine): boolean {
  if (!isZero(quotedPrice)) return readDecimal(quotedPrice) !== null;
  const canBeFree = productType === 'SNOW_BALL' || OTHER_FIGURES[productType ?? ''] !== undefined;
  // orders may have taken the whole size
  return canBeFree && (status === 'ORDERED' || (status !== 'CREATED' && !isZero(quotedNotional)));
}

/** A withdrawn quote has no figure. */
export function isWithdrawn(quote: BrokerQuote): boolean {
  const figure = quotedFigure(quote);
  if (!isZero(figure)) return readDecimal(figure) === null;
  return quote.productType !== 'SNOW_BALL' || isZero(quote.quotedNotional);
}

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
