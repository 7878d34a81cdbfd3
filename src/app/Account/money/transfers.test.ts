/*
 * Checks the rules for moving money into and out of a trade account, without rendering or sending
 * anything. The cases share one fixed-leverage account and a variant of it with variable leverage,
 * and run them through the currency choice, the maximum and the two request bodies. Since the
 * amounts in the account all differ, a result tells which field it was read from.
 */
import type { SelectedTradeAccount } from '@/stores/account';
import { currenciesOf, currencyFor } from './tradeAccountRules';
import { transferInBody } from './transferIn/transfer';
import { drawableCash, maximumOf, transferOutBody } from './transferOut/transfer';

/**
 * `marginWithdraw` is a string and the other amounts are numbers. `toBe('20')` below therefore
 * also shows that an amount is passed on without conversion.
 */
const fixed: SelectedTradeAccount = {
  partyId: 'T',
  accountCurrency: 'HKD',
  supportedCurrencies: ['HKD', 'USD'],
  swapMarginMode: 'FIXED_LEVERAGE',
  swapFundDetail: { available: { HKD: 30 }, marginWithdraw: { HKD: '20' }, plWithdraw: { HKD: 10 } },
  optionFundDetail: { withdrawableAmount: 5 },
};
const variable: SelectedTradeAccount = { ...fixed, swapMarginMode: 'VARIABLE_LEVERAGE' };

it.each([
  ['SWAP', undefined, 'HKD'],
  ['SWAP', 'USD', 'USD'],
  ['SWAP', 'CNY', 'HKD'], // chosen earlier for the account's options
  ['OPTION', 'USD', 'CNY'],
] as const)('for %s with %s chosen, the currency is %s', (business, chosen, currency) =>
  expect(currencyFor(fixed, business, chosen)).toBe(currency),
);

// The server's list may be text, null or an array, which is why the value is cast to `never`. The
// last three rows name no currency, and the result is HKD, the same as `accountCurrency`.
it.each([
  ['CNY, USD', ['CNY', 'USD']],
  ['', ['HKD']],
  [null, ['HKD']],
  [[], ['HKD']],
])('an account with the currencies %j takes transfers in %j', (supportedCurrencies, currencies) =>
  expect(currenciesOf({ ...fixed, supportedCurrencies } as never, 'SWAP')).toEqual(currencies),
);

const base = { amount: '100', currency: 'HKD', businessType: 'SWAP', transferOutPartyId: 'P', transferInPartyId: 'T' };
const transfer = { amount: '100', currency: 'HKD', business: 'SWAP', payerId: 'P', account: fixed } as const;

// `toEqual` ignores keys whose value is undefined, so the two rows without quota fields accept a
// body that leaves them out or sets them to undefined.
it.each([
  ['nothing ticked', transfer, false, { syncFinancingQuota: false, transferInCapitalNature: 'SETTLEMENT_ACCOUNT' }],
  [
    'both ticked',
    transfer,
    true,
    { syncFinancingQuota: true, triggerByUser: true, transferInCapitalNature: 'MARGIN_ACCOUNT' },
  ],
  ['variable leverage', { ...transfer, account: variable }, true, {}],
  ['options', { ...transfer, business: 'OPTION' }, true, { businessType: 'OPTION' }],
] as const)('the request for a transfer into an account: %s', (_, given, isTicked, further) =>
  expect(transferInBody({ ...given, isMargin: isTicked, isQuotaSynced: isTicked })).toEqual({ ...base, ...further }),
);

// `tips` makes `known` return undefined before the fallback to 0 is reached, so an unknown maximum
// can't be mistaken for an empty account.
it('knows no maximum while the server sends a reason instead of the funds', () => {
  const account = { ...fixed, swapFundDetail: { tips: '清算中' }, optionFundDetail: { tips: '清算中' } };
  for (const business of ['SWAP', 'OPTION'] as const) {
    expect(maximumOf({ account, business, currency: 'HKD' }, 'MARGIN_ACCOUNT')).toBeUndefined();
    expect(drawableCash({ account, business, currency: 'HKD' })).toBeUndefined();
  }
});

// With fixed leverage, `nature` picks the field: '20' from `marginWithdraw` or 10 from
// `plWithdraw`. The last two rows pass MARGIN_ACCOUNT too, but get 30 from `available` and 5 from
// the option funds, and their bodies carry no nature.
it.each([
  [fixed, 'SWAP', 'MARGIN_ACCOUNT', '20', true, 'MARGIN_ACCOUNT'],
  [fixed, 'SWAP', 'SETTLEMENT_ACCOUNT', 10, false, 'SETTLEMENT_ACCOUNT'],
  [variable, 'SWAP', 'MARGIN_ACCOUNT', 30, false, undefined],
  [fixed, 'OPTION', 'MARGIN_ACCOUNT', 5, false, undefined],
] as const)('the maximum and body of a withdrawal (%#)', (account, business, nature, maximum, isSynced, sentNature) => {
  const source = { account, business, currency: 'HKD' } as const;
  expect(maximumOf(source, nature)).toBe(maximum);
  expect(transferOutBody({ ...source, nature, amount: '7', receiverId: 'P' })).toEqual({
    ...{ amount: '7', currency: 'HKD', businessType: business, transferOutPartyId: 'T', transferInPartyId: 'P' },
    ...{ syncFinancingQuota: isSynced, triggerByUser: isSynced },
    ...(sentNature && { transferOutCapitalNature: sentNature }),
  });
});
