import type { Currency } from '@/config/currencies';
import type { FundSummary } from '@/services/http/api/accounts';
import { preciseAdditionWithBigNumber, roundToDecimal } from '@/utils/number';

/**
 * All capital accounts together in one currency; nothing while the summary has not come. Rounded before adding, so that
 * the sum agrees with the two amounts that stand under it.
 */
export function totalAssets({ partyCode, ...summary }: FundSummary, currency: Currency): string | undefined {
  const balance = summary.balanceExchangeMap[currency];
  const frozen = summary.frozenFundExchangeMap[currency];
  if (!partyCode || (balance == null && frozen == null)) return undefined;
  return preciseAdditionWithBigNumber(roundToDecimal(balance), roundToDecimal(frozen));
}

/** Nobody knows what the accounts are worth in this currency. */
export const isRateMissing = ({ partyCode, balanceExchangeMap }: FundSummary, currency: Currency): boolean =>
  Boolean(partyCode) && balanceExchangeMap[currency] == null;
