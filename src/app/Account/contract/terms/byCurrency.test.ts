/*
 * Checks that amounts in unsupported currencies, here HKD, are dropped, and that nothing is listed
 * without supported currencies.
 */
import { byCurrency } from './byCurrency';

it("lists the account's currencies in the order of the currency pickers", () => {
  const amounts = { HKD: 3, USD: 0.06, JPY: 1, CNY: 0.05 };
  expect(byCurrency(amounts, ['USD', 'JPY', 'CNY']).map(({ currency }) => currency)).toEqual(['CNY', 'USD', 'JPY']);
  expect(byCurrency(amounts)).toEqual([]);
});
