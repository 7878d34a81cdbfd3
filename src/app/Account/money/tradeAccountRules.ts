import type { AccountBusinessType } from '@/config/accountTypes';
import { Currency } from '@/config/currencies';
import { type SelectedTradeAccount, supportedCurrenciesOf } from '@/stores/account';

export const businessesOf = ({ enableSwap, enableOption }: SelectedTradeAccount): AccountBusinessType[] => [
  ...(enableSwap ? (['SWAP'] as const) : []),
  ...(enableOption ? (['OPTION'] as const) : []),
];

/** The currencies for transfers into and out of an account's business. */
export function currenciesOf(account: SelectedTradeAccount, business?: AccountBusinessType): Currency[] {
  if (business === 'OPTION') return ['CNY'];
  const supported = supportedCurrenciesOf(account) ?? [];
  const currencies = supported.length > 0 ? supported : [account.accountCurrency || 'CNY'];
  return currencies.filter((currency): currency is Currency => currency in Currency);
}

/** The customer's choice if it is available, otherwise the currency of the account. */
export function currencyFor(account: SelectedTradeAccount, business?: AccountBusinessType, chosen?: Currency) {
  const offered = currenciesOf(account, business);
  return [chosen, account.accountCurrency].find((one) => one && offered.includes(one)) ?? offered[0];
}

/** Only accounts with fixed leverage keep the margin apart from the cash for profits and losses. */
export const hasOwnMargin = ({ swapMarginMode }: SelectedTradeAccount, business?: AccountBusinessType): boolean =>
  business === 'SWAP' && swapMarginMode === 'FIXED_LEVERAGE';
