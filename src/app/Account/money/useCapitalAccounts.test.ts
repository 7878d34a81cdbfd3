import { act, renderHook } from '@testing-library/react-native';
import { InPage } from '@/navigation/InPage';
import type { CapitalAccount } from '@/services/http/api/accounts';
import { clearStorage, startCapitalLogin } from '@/services/session';
import { fakeTransport, settled } from '@/services/transport/fakeTransport';
import { useAccountStore } from '@/stores/account';
import { useCapitalAccounts } from './useCapitalAccounts';

it('takes only ids from what the last run has stored, and a loaded account without a balance for empty', async () => {
  jest.useFakeTimers();
  const requests = fakeTransport();
  await clearStorage();
  await startCapitalLogin({ token: 'token', refreshToken: 'refresh', expiredAt: 4e9 });
  const account = { accountId: 'H', partyId: 'P', currency: 'HKD' } as CapitalAccount;
  useAccountStore.setState({ capitalAccountList: [{ ...account, balance: 500 }] });
  const { result } = renderHook(useCapitalAccounts, { wrapper: InPage });
  await act(settled);
  const known = () => {
    const { accountIn, balanceIn, mistakeIn } = result.current;
    return [accountIn('HKD')?.accountId, balanceIn('HKD'), mistakeIn('HKD'), mistakeIn('USD')];
  };
  expect(known()).toEqual(['H', undefined, undefined, '尚未获取到资金账户信息，请稍后重试']);
  await act(async () => requests.find(({ path }) => path.endsWith('/fund/list'))?.answer(200, [account]));
  expect(known()).toEqual(['H', 0, undefined, '暂无该币种资金账户，请联系客户经理']);
});
