/*
 * Runs the hooks for capital accounts and bank cards against a fake transport, so that each test
 * decides when the account list arrives. A list is first put into the store, as if left by the
 * last run, and the results are compared before and after the answer.
 */
import { act, renderHook } from '@testing-library/react-native';
import { InPage } from '@/navigation/InPage';
import type { CapitalAccount } from '@/services/http/api/accounts';
import { clearStorage, startCapitalLogin } from '@/services/session';
import { fakeTransport, type SentRequest, settled } from '@/services/transport/fakeTransport';
import { useAccountStore } from '@/stores/account';
import { useCapitalCards } from './bankCards/useBankCards';
import { useCapitalAccounts } from './useCapitalAccounts';

let requests: SentRequest[];
/**
 * Answers the first request for the list. If none has been sent, nothing happens, so the hook must
 * have been rendered and settled before.
 */
const answer = (body: unknown) =>
  act(async () => requests.find(({ path }) => path.endsWith('/fund/list'))?.answer(200, body));

beforeEach(async () => {
  jest.useFakeTimers();
  requests = fakeTransport();
  await clearStorage();
  await startCapitalLogin({ token: 'token', refreshToken: 'refresh', expiredAt: 4e9 });
});

it('takes only ids from what the last run has stored, and a loaded account without a balance for empty', async () => {
  const account = { accountId: 'H', partyId: 'P', currency: 'HKD' } as CapitalAccount;
  // The 500 must not show up: before the answer, `balanceIn` has to give undefined although the
  // store holds a number.
  useAccountStore.setState({ capitalAccountList: [{ ...account, balance: 500 }] });
  const { result } = renderHook(useCapitalAccounts, { wrapper: InPage });
  await act(settled);
  const known = () => {
    const { accountIn, balanceIn, mistakeIn } = result.current;
    return [accountIn('HKD')?.accountId, balanceIn('HKD'), mistakeIn('HKD'), mistakeIn('USD')];
  };
  expect(known()).toEqual(['H', undefined, undefined, '尚未获取到资金账户信息，请稍后重试']);
  // This account has no `balance`, so `undefined || 0` gives 0. For USD, the reason changes from
  // accounts not yet known to no account in that currency.
  await answer([account]);
  expect(known()).toEqual(['H', 0, undefined, '暂无该币种资金账户，请联系客户经理']);
});

it('a customer without accounts has none, nor bank cards: that is no failure', async () => {
  useAccountStore.setState({ capitalAccountList: [] });
  // The cards hook takes the result of the accounts hook, so both have to run in the same render.
  const { result } = renderHook(
    () => {
      const capital = useCapitalAccounts();
      return { capital, ...useCapitalCards(capital) };
    },
    { wrapper: InPage },
  );
  await act(settled);
  expect(result.current).toMatchObject({ cards: undefined, isLoading: true });
  await answer([]);
  const { capital, ...cards } = result.current;
  expect(cards).toMatchObject({ cards: [], isLoading: false });
  expect([capital.hasFailed, capital.mistakeIn('HKD')]).toEqual([false, '暂无该币种资金账户，请联系客户经理']);
});
