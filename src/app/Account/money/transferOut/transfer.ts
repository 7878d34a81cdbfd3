import type { AccountBusinessType } from '@/config/accountTypes';
import type { Currency } from '@/config/currencies';
import type { CapitalTransferBody } from '@/services/http/api/capital';
import type { Amount } from '@/services/http/api/records';
import type { SelectedTradeAccount } from '@/stores/account';
import type { Id } from '@/utils/id';
import { hasOwnMargin } from '../tradeAccountRules';

/** The part of a fixed-leverage account from which the money is taken. */
export type Nature = NonNullable<CapitalTransferBody['transferOutCapitalNature']>;

interface Source {
  account: SelectedTradeAccount;
  business: AccountBusinessType;
  currency: Currency;
}

/** Undefined until the funds are loaded, and when the server sends `tips` instead: the reason why there are none. */
const known = <Funds extends { tips?: string }>(funds: Funds | undefined) => (funds?.tips ? undefined : funds);

/** The cash that can be withdrawn; undefined while it is unknown. */
export function drawableCash({ account, business, currency }: Source): Amount | undefined {
  const [swapFunds, optionFunds] = [known(account.swapFundDetail), known(account.optionFundDetail)];
  if (business === 'OPTION') return optionFunds && (optionFunds.withdrawableAmount ?? 0);
  return swapFunds && (swapFunds.available?.[currency] ?? 0);
}

/** The amount that can be withdrawn from one part of a fixed-leverage account. */
export function drawableFrom(nature: Nature, { account, currency }: Source): Amount | undefined {
  const funds = known(account.swapFundDetail);
  return funds && (funds[nature === 'MARGIN_ACCOUNT' ? 'marginWithdraw' : 'plWithdraw']?.[currency] ?? 0);
}

/** The most that can be transferred. */
export const maximumOf = (source: Source, nature: Nature): Amount | undefined =>
  hasOwnMargin(source.account, source.business) ? drawableFrom(nature, source) : drawableCash(source);

interface TransferOut extends Source {
  amount: Amount;
  nature: Nature;
  /** The party of the receiving capital account. */
  receiverId: Id;
}

export function transferOutBody(transfer: TransferOut): CapitalTransferBody {
  const { account, business, currency, amount, nature, receiverId } = transfer;
  const hasMargin = hasOwnMargin(account, business);
  const isQuotaSynced = hasMargin && nature === 'MARGIN_ACCOUNT';
  return {
    amount,
    currency,
    transferInPartyId: receiverId,
    transferOutPartyId: account.partyId ?? '',
    businessType: business,
    syncFinancingQuota: isQuotaSynced,
    triggerByUser: isQuotaSynced,
    ...(hasMargin && { transferOutCapitalNature: nature }),
  };
}
