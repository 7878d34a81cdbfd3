import type { Currency } from '@/config/currencies';
import type { FundSummary } from '@/services/http/api/accounts';
import { assetOf } from '@/stores/account';

/** The total of all capital accounts in one currency; undefined until the summary is loaded. */
export const totalAssets = (summary: FundSummary, currency: Currency): string | undefined =>
  summary.partyCode
    ? assetOf({ balance: summary.balanceExchangeMap[currency], frozenFund: summary.frozenFundExchangeMap[currency] })
    : undefined;

/** True when the server has no exchange rate for this currency. */
export const isRateMissing = ({ partyCode, balanceExchangeMap }: FundSummary, currency: Currency): boolean =>
  Boolean(partyCode) && balanceExchangeMap[currency] == null;
