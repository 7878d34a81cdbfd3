import type { AccountBusinessType } from '@/config/accountTypes';
import { Currency } from '@/config/currencies';
import type { SelectedTradeAccount } from '@/stores/account';

export const businessesOf = ({ enableSwap, enableOption }: SelectedTradeAccount): AccountBusinessType[] => [
  ...(enableSwap ? (['SWAP'] as const) : []),
  ...(enableOption ? (['OPTION'] as const) : []),
];

/** The currencies in which a business of the account takes and gives money. */
export function currenciesOf(account: SelectedTradeAccount, business?: AccountBusinessType): Currency[] {
  if (business === 'OPTION') return ['CNY'];
  const { supportedCurrencies = [], accountCurrency = 'CNY' } = account;
  const currencies = supportedCurrencies.length > 0 ? supportedCurrencies : [accountCurrency];
  return currencies.filter((currency) => currency in Currency);
}

/** The customer's choice as long as it is offered, else the currency of the account. */
export function currencyFor(account: SelectedTradeAccount, business?: AccountBusinessType, chosen?: Currency) {
  const offered = currenciesOf(account, business);
  return [chosen, account.accountCurrency].find((one) => one && offered.includes(one)) ?? offered[0];
}

/** Only then the account has a margin of its own, beside what covers its profits and losses. */
export const hasOwnMargin = ({ swapMarginMode }: SelectedTradeAccount, business?: AccountBusinessType): boolean =>
  business === 'SWAP' && swapMarginMode === 'FIXED_LEVERAGE';
