import type { AccountBusinessType } from '@/config/accountTypes';
import type { Currency } from '@/config/currencies';
import type { CapitalTransferBody } from '@/services/http/api/capital';
import type { Amount } from '@/services/http/api/records';
import type { SelectedTradeAccount } from '@/stores/account';
import type { Id } from '@/utils/id';
import { hasOwnMargin } from '../tradeAccountRules';

export interface TransferIn {
  amount: Amount;
  currency: Currency;
  business: AccountBusinessType;
  /** The party of the paying capital account. */
  payerId: Id;
  account: SelectedTradeAccount;
  /** The money goes to the margin, if the account has one of its own. */
  isMargin: boolean;
  /** The financing changes with the margin. */
  isQuotaSynced: boolean;
}

export function transferInBody(transfer: TransferIn): CapitalTransferBody {
  const { amount, currency, business, payerId, account, isMargin, isQuotaSynced } = transfer;
  return {
    amount,
    businessType: business,
    currency,
    transferOutPartyId: payerId,
    transferInPartyId: account.partyId ?? '',
    ...(hasOwnMargin(account, business) && {
      syncFinancingQuota: isQuotaSynced,
      ...(isQuotaSynced && { triggerByUser: true }),
      transferInCapitalNature: isMargin ? 'MARGIN_ACCOUNT' : 'SETTLEMENT_ACCOUNT',
    }),
  };
}
