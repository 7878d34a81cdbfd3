import { BigNumber } from 'bignumber.js';
import { table } from '@/config/table';
import type { BrokerQuote, EnquiryLine } from '@/services/http/api/options';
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

/** The premium in percent, for display and fee. The broker may have quoted anew since the enquiry's line was loaded. */
export const premiumPercent = (
  quote: BrokerQuote,
  line: Pick<EnquiryLine, 'quotedPrice'>,
): number | null | undefined =>
  OTHER_FIGURES[quote.productType] ? line.quotedPrice : (quote.quotedPrice ?? line.quotedPrice);

/** In yuan, for a size in 万 and a premium in percent. Nothing entered costs nothing. */
export const expectedFee = (size: DecimalValue, percent: DecimalValue): BigNumber =>
  (readDecimal(size) ?? new BigNumber(0)).times(readDecimal(percent) ?? 0).times(100);
