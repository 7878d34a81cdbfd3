/*
 * Checks the arithmetic of an exchange without a screen: the rate as shown, the request body and
 * the balances afterwards. The fixture mixes a number and a string as balances, since both forms
 * are accepted.
 */
import { balanceAfter, type ExchangeAccount, estimate, exchangeBody, shownRate } from './exchange';

const accounts = [
  { accountId: 'H', partyId: 'P', currency: 'HKD', balance: 2000 },
  { accountId: 'U', partyId: 'P', currency: 'USD', balance: '0.1' },
] satisfies ExchangeAccount[];

// The rate is cut, not rounded, and one that leaves nothing within 8 decimals counts as
// unpublished.
it.each([
  [0.123456789, 0.12345678],
  ['0.0000000099', undefined],
  ['暂无', undefined],
  [null, undefined],
])('the published rate %p is shown as %s', (rate, shown) => expect(shownRate(rate)).toBe(shown));

// 1000 × 0.12834567 = 128.34567. The tiny product 0.01 × 0.00001 must not turn into "1e-7".
it('sends the amounts and the rate that the customer has seen', () => {
  const exchange = { from: 'HKD', to: 'USD', amount: '1000', rate: 0.12834567 } as const;
  expect(exchangeBody(exchange, { accounts, today: '2025-03-05' })).toMatchObject({
    partyId: 'P',
    fxRate: 0.12834567,
    comment: 0.12834567,
    transferOutAmount: 1000,
    transferInAmount: '128.34567',
    transferOutCapitalAccountId: 'H',
    transferInCapitalAccountId: 'U',
  });
  expect(exchangeBody({ ...exchange, amount: '0.01', rate: 0.00001 }, { accounts, today: '' }).transferInAmount).toBe(
    '0.0000001',
  );
  expect(estimate({ amount: '1000' }).toNumber()).toBe(0);
});

// 2000 - 1000 = 1000 and 0.1 + 1000 × 0.1283 = 128.4; selling HKD for HKD changes nothing.
it('subtracts from one balance, adds to the other, and leaves the third unchanged', () => {
  const after = (to: 'USD' | 'HKD') =>
    accounts.map((account) => balanceAfter({ from: 'HKD', to, amount: '1000', rate: 0.1283 }, account)?.toString());
  expect(after('USD')).toEqual(['1000', '128.4']);
  expect(after('HKD')).toEqual(['2000', '0.1']);
});
