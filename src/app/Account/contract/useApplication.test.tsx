/*
 * Runs the whole path of an application through the option credit line page, with real navigation
 * and stores but a fake transport that holds each request until the test answers it. The setup
 * stops right after the button was pressed, so each test starts with an unanswered pre-check and
 * decides what happens next: an answer, a dialog, leaving the page or another login. The tests
 * then compare the requests sent, the toast and the open pages. Timers are fake, so time only
 * passes through `pass`.
 */
import { createNavigationContainerRef, NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { dismissCustomAlert, GlobalCustomAlert } from '@/components/CustomAlert';
import { useToastStore } from '@/components/Toast';
import type { TradeAccountRecord } from '@/services/http/api/accounts';
import { clearStorage, setTrsTfaToken, startCapitalLogin, startTradeLogin } from '@/services/session';
import { fakeTransport, type SentRequest } from '@/services/transport/fakeTransport';
import { useAccountStore } from '@/stores/account';
import { OptionCreditLine } from './OptionCreditLine';

const Stack = createNativeStackNavigator();
const navigation = createNavigationContainerRef();
const openPages = () => navigation.getRootState()?.routes.map(({ name }) => name);
const tokens = { token: 'token', refreshToken: 'refresh', expiredAt: 4e9 };
/**
 * The ids differ on purpose, so that a mix-up shows in the request: 'A' gives the partyCode "A",
 * but the partyId "PA".
 */
const account = (name: string) => ({ partyCode: name, partyName: `trs${name}`, partyId: `P${name}`, accountId: name });

let requests: SentRequest[];
/**
 * Even with 0 milliseconds this runs the timers that are due and lets pending promises continue,
 * with React's updates applied before it resolves.
 */
const pass = (milliseconds = 0) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
const sentTo = (path: string) => requests.filter((request) => request.path.endsWith(path));
/**
 * Answers the latest request to the path. If there is none, nothing happens here and the
 * expectation after it has to fail.
 */
const answer = (path: string, status: number, body: unknown) =>
  act(async () => sentTo(path).at(-1)?.answer(status, body));
const press = async (text: string) => {
  fireEvent.press(screen.getByText(text));
  await pass();
};
const toast = () => useToastStore.getState().toast?.content;

/** Applies for account A. Then account B is selected, as happens automatically when the login of A ends. */
beforeEach(async () => {
  jest.useFakeTimers();
  requests = fakeTransport();
  useToastStore.setState({ toast: null });
  await clearStorage();
  await startCapitalLogin(tokens);
  // Both accounts need a login of their own: B gets selected later, while the application must
  // still carry the second factor of A.
  for (const name of ['A', 'B']) {
    await startTradeLogin(name, tokens);
    await setTrsTfaToken(`factor ${name}`, name);
  }
  useAccountStore.setState({ trsAccountList: [] });
  useAccountStore.getState().selectTradeAccount(account('A'));
  render(
    <NavigationContainer ref={navigation}>
      <Stack.Navigator>
        <Stack.Screen name="Main">{() => null}</Stack.Screen>
        <Stack.Screen name="MoreFunctionScreen">{() => null}</Stack.Screen>
        <Stack.Screen name="OptionCreditLineScreen" component={OptionCreditLine} />
      </Stack.Navigator>
      <GlobalCustomAlert />
    </NavigationContainer>,
  );
  // A page between the main page and the form, so that the tests can tell going back once from
  // closing one page too many.
  act(() => navigation.navigate('MoreFunctionScreen', { accountDetail: account('A') }));
  act(() => navigation.navigate('OptionCreditLineScreen', { accountDetail: account('A') }));
  fireEvent(screen.getByPlaceholderText('请输入变动额度'), 'change', { nativeEvent: { text: '1,000.5' } });
  // From here on the store and the page disagree about the account. The requests must follow the
  // page.
  act(() => useAccountStore.getState().selectTradeAccount(account('B')));
  await press('提交申请');
  // The second press comes while the pre-check is unanswered and must not start another one.
  await press('提交申请');
});

it('sends one application, for the account of the page, after the customer has accepted the warnings', async () => {
  await answer('/preCheck', 200, { preCheckStatus: 'DOUBLE_CONFIRM', warnings: '审批时间可能延长' });
  expect(screen.getByText('审批时间可能延长')).toBeTruthy();
  await press('继续');
  // Pressed again while the application itself is on its way; `others` below has to stay empty.
  await press('提交申请');
  const [check, application, ...others] = requests.filter(({ path }) => path.includes('/operation/'));
  // The typed "1,000.5" has become the number 1000.5, without its separator.
  const terms = { partyId: 'PA', accountId: 'A', businessType: 'OPTION', currency: 'CNY', applyAmount: 1000.5 };
  expect(JSON.parse(String(check?.body))).toEqual({ ...terms, operationType: 'OPTION_CREDIT_LIMIT_ADJUST' });
  expect(JSON.parse(String(application?.body))).toEqual(terms);
  expect(application?.url).toContain('/adjustCreditLimit?ignoreWarning=true');
  expect(application?.headers['tfa-token']).toBe('factor A');
  expect(others).toEqual([]);
  await answer('/adjustCreditLimit', 200, {});
  await pass();
  expect([toast(), openPages()]).toEqual(['申请已提交，审核中...', ['Main', 'MoreFunctionScreen']]);
});

it.each([
  ['the check fails', () => answer('/preCheck', 404, {})],
  ['the check breaks off', () => answer('/preCheck', 200, 'not JSON')],
  [
    'the back key closes the question',
    async () => {
      // With empty warnings the dialog still opens, with a general question as its text.
      await answer('/preCheck', 200, { preCheckStatus: 'DOUBLE_CONFIRM', warnings: '' });
      act(dismissCustomAlert);
      await pass();
    },
  ],
  [
    'the settlement of the account begins before the customer accepts the warnings',
    async () => {
      const known = { ...account('A'), accountStatus: 'SETTLING' } as TradeAccountRecord;
      await answer('/preCheck', 200, { preCheckStatus: 'DOUBLE_CONFIRM', warnings: '' });
      // The account begins to settle only while the question is open. A check made before the
      // question would miss it, so the obstacle has to be looked up after the consent.
      act(() => void useAccountStore.setState({ trsAccountList: [known] }));
      await press('继续');
      expect(screen.getByText('结算状态的账户不支持发起新申请')).toBeTruthy();
      await press('我知道了');
    },
  ],
])('sends nothing when %s, and can be retried', async (_, happen) => {
  await happen();
  expect([sentTo('/preCheck').length, sentTo('/adjustCreditLimit').length]).toEqual([1, 0]);
  // A second pre-check proves that the pending state has ended and the button works again.
  await press('提交申请');
  expect(sentTo('/preCheck')).toHaveLength(2);
});

it('sends nothing after the customer has left the page, and shows a toast', async () => {
  // The page loses its focus before the check is answered, so even a successful check must not
  // lead to an application.
  act(() => navigation.goBack());
  await answer('/preCheck', 200, { preCheckStatus: 'SUCCESS' });
  await pass();
  expect([toast(), sentTo('/adjustCreditLimit').length]).toEqual(['您已离开页面，申请未提交', 0]);
});

it('sends nothing and shows no toast after another user has logged in', async () => {
  await answer('/preCheck', 200, { preCheckStatus: 'DOUBLE_CONFIRM', warnings: '审批时间可能延长' });
  // The session number was taken before the check. The consent given after this login therefore
  // belongs to an outdated session.
  await startCapitalLogin({ ...tokens, token: 'next customer' });
  await press('继续');
  expect([toast(), sentTo('/adjustCreditLimit').length]).toEqual([undefined, 0]);
});

it('shows the result after the customer has left, and closes no other page', async () => {
  // An answer without a status counts as free of warnings: no question is asked, and the
  // application goes out with `ignoreWarning=false`.
  await answer('/preCheck', 200, {});
  expect(sentTo('/adjustCreditLimit')[0]?.url).toContain('ignoreWarning=false');
  act(() => navigation.goBack());
  await answer('/adjustCreditLimit', 200, {});
  await pass();
  expect([toast(), openPages()]).toEqual(['申请已提交，审核中...', ['Main', 'MoreFunctionScreen']]);
});

it('says that the application which was left is still being sent, and sends no second one', async () => {
  await answer('/preCheck', 200, {});
  act(() => navigation.goBack());
  act(() => navigation.navigate('OptionCreditLineScreen', { accountDetail: account('A') }));
  // The page was mounted anew, so its own pending state is gone; the button knows of the running
  // request by its subject, which consists of the operation's title and the account.
  await press('上一笔提交中...');
  expect(sentTo('/preCheck')).toHaveLength(1);
  await answer('/adjustCreditLimit', 400, {});
  expect(screen.getByText('提交申请')).toBeTruthy();
});

it('times out after 30 seconds, and asks the customer to check whether the application has arrived', async () => {
  await answer('/preCheck', 200, {});
  await pass(30_000);
  // Three open pages mean that the form stayed open, since the outcome is unknown.
  expect([toast(), openPages()?.length]).toEqual([expect.stringContaining('未收到“申请授信额度”的结果'), 3]);
});
