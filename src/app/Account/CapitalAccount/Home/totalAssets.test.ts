/*
 * Checks the total per currency and the missing-rate flag, which both treat a summary without
 * `partyCode` as not loaded.
 */
import type { FundSummary } from '@/services/http/api/accounts';
import { isRateMissing, totalAssets } from './totalAssets';

const summary = (balance: FundSummary['balanceExchangeMap'], frozen: FundSummary['frozenFundExchangeMap']) => ({
  partyCode: 'P1',
  balanceExchangeMap: balance,
  frozenFundExchangeMap: frozen,
});

// Each part is rounded before the sum: 1234.565 becomes 1234.57 and 0.004 becomes 0, giving
// 1234.57.
it.each([
  [{ USD: '1234.565' }, { USD: 0.004 }, '1234.57'],
  [{ USD: 0.005 }, { USD: 0.005 }, '0.02'], // the two amounts are shown as 0.01 and 0.01
  [{ USD: 0 }, {}, '0'],
  [{ CNY: 5 }, { CNY: 5 }, undefined],
  [{ USD: '' }, { USD: 5 }, undefined], // the frozen part alone is no total
])('the total of %j and %j is %s', (balance, frozen, total) => {
  expect(totalAssets(summary(balance, frozen), 'USD')).toBe(total);
});

it('reports a missing exchange rate only after the summary has been loaded', () => {
  const none = { balanceExchangeMap: {}, frozenFundExchangeMap: {} };
  expect([totalAssets(none, 'CNY'), isRateMissing(none, 'CNY')]).toEqual([undefined, false]);
  expect(isRateMissing(summary({ CNY: 0 }, { USD: 1 }), 'USD')).toBe(true);
  // A balance of 0 still proves that there is a rate; only null or undefined counts as missing.
  expect(isRateMissing(summary({ CNY: 0 }, {}), 'CNY')).toBe(false);
});
