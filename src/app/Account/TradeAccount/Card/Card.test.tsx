/*
 * Renders parts of the trade account card with accounts placed straight into the store, and checks
 * the currency choice and the display of empty amounts.
 */
import { act, render, screen } from '@testing-library/react-native';
import { InPage } from '@/navigation/InPage';
import { fakeTransport, settled } from '@/services/transport/fakeTransport';
import { useAccountStore } from '@/stores/account';
import { TradeAccountCard } from '.';
import { CashDetail } from './CashDetail';

// The supported currencies may come as one comma-separated string or as an array; a single
// currency offers no choice.
it.each([
  ['CNY', false],
  ['CNY, USD', true],
  [['CNY', 'USD'], true],
])('offers other currencies to an account with %j: %s', async (supportedCurrencies, isOffered) => {
  jest.useFakeTimers();
  fakeTransport();
  const trsAccountDetail = { partyCode: 'A', enableSwap: true, swapFundDetail: {}, supportedCurrencies } as never;
  useAccountStore.setState({ trsAccountDetail });
  render(<TradeAccountCard />, { wrapper: InPage });
  await act(settled);
  expect(screen.queryByText('等值人民币') !== null).toBe(isOffered);
});

it('shows empty amounts of cash as 0, but no missing ones', async () => {
  const swapFundDetail = { cashBalance: '', frozenFund: { CNY: '' } };
  // The eye has to be open, or the amounts would be hidden and neither text could be counted.
  useAccountStore.setState({ trsAccountDetail: { partyCode: 'A', swapFundDetail } as never, swapEyeVisible: true });
  render(<CashDetail />, { wrapper: InPage });
  await act(settled);
  expect([screen.getAllByText('0.00').length, screen.getAllByText('--').length]).toEqual([4, 2]);
});
