import type { Currency } from '@/config/currencies';
import type { FundSummary } from '@/services/http/api/accounts';
import { preciseAdditionWithBigNumber, roundToDecimal } from '@/utils/number';

/**
 * The total of all capital accounts in one currency; undefined until the summary is loaded. Each amount is rounded
 * before the addition, so that the total matches the two amounts shown below it.
 */
export function totalAssets({ partyCode, ...summary }: FundSummary, currency: Currency): string | undefined {
  const balance = summary.balanceExchangeMap[currency];
  const frozen = summary.frozenFundExchangeMap[currency];
  if (!partyCode || (balance == null && frozen == null)) return undefined;
  return preciseAdditionWithBigNumber(roundToDecimal(balance), roundToDecimal(frozen));
}

/** True when the server has no exchange rate for this currency. */
export const isRateMissing = ({ partyCode, balanceExchangeMap }: FundSummary, currency: Currency): boolean =>
  Boolean(partyCode) && balanceExchangeMap[currency] == null;
