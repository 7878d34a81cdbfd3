/*
 * Checks which business cards the details of an application get, depending on the fields present,
 * their null values and the businesses named.
 */
import type { PendingTradeAccount } from '@/services/http/api/accounts';
import { hasOptionCard, hasSwapCard } from './pendingAccounts';

/**
 * The keys exist, so the `in` checks pass; with null in both, only `businessScopes` can still earn
 * the swap card.
 */
const noSwap = { marginAmount: null, marginCurrency: null };
const options = { optionMarginAmount: 100_000, optionMarginCurrency: 'CNY' };

it.each([
  ['for options only, with null for swaps', { businessScopes: ['OPTION'], ...noSwap, ...options }, false, true],
  ['with terms of a business it does not name', { businessScopes: ['SWAP'], ...noSwap, ...options }, true, true],
  ['that names no business', { businessScopes: [], ...noSwap, ...options }, true, true],
  ['without terms for swaps', options, false, true],
])('the details of an application %s', (_, fields, hasSwap, hasOptions) => {
  const application = fields as unknown as PendingTradeAccount;
  expect([hasSwapCard(application), hasOptionCard(application)]).toEqual([hasSwap, hasOptions]);
});
