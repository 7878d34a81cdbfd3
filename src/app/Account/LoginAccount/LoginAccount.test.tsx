/*
 * Drives the trade login page inside a real stack navigator, over a fake transport whose requests
 * stay open until a test answers them. The shared setup ends with the login request for account B
 * sent but unanswered, while A is logged in and selected. Each test then decides what happens
 * first: an answer, a refusal, a move to another page or the end of the app login. The outcome is
 * read from the stored tokens, the selected account, the open pages and the requests sent.
 */
import { createNavigationContainerRef, NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { dismissCustomAlert, GlobalCustomAlert } from '@/components/CustomAlert';
import { useToastStore } from '@/components/Toast';
import { biometrics } from '@/platform/biometrics';
import { fakeAppState } from '@/platform/fakeAppState';
import { saveTrsLoginHistory } from '@/services/credentials/savedLogins';
import { clearStorage, getTrsToken, startCapitalLogin, startTradeLogin } from '@/services/session';
import { fakeTransport, type SentRequest } from '@/services/transport/fakeTransport';
import { useAccountStore } from '@/stores/account';
import { LoginAccount } from '.';

const Stack = createNativeStackNavigator();
const navigation = createNavigationContainerRef();
/**
 * Route names from the bottom of the stack to the top, so the last one is the page in front.
 */
const openPages = () => navigation.getRootState()?.routes.map(({ name }) => name);
const tokens = (token: string) => ({ token, refreshToken: 'refresh', expiredAt: 4e9 });
const account = (name: string) => ({ partyCode: name, partyName: `trs${name}`, label: `账户${name}` }) as never;
const selected = () => useAccountStore.getState().trsAccountDetail.partyCode;

let requests: SentRequest[];
let changeAppState: ReturnType<typeof fakeAppState>;
/**
 * Even 0 milliseconds matter: timers that are already due run, and pending promises get to
 * continue inside act.
 */
const pass = (milliseconds = 0) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
const sentTo = (path: string) => requests.filter((request) => request.path.endsWith(path));
/**
 * Answers the latest request whose path ends this way. If there is none, nothing happens and no
 * error is thrown.
 */
const answer = (path: string, body: unknown) => act(async () => sentTo(path).at(-1)?.answer(200, body));

/** Presses the login button for account B, while A is logged in and selected. */
beforeEach(async () => {
  jest.useFakeTimers();
  changeAppState = fakeAppState();
  requests = fakeTransport();
  await clearStorage();
  await startCapitalLogin(tokens('user'));
  await startTradeLogin('A', tokens('token A'));
  useAccountStore.getState().selectTradeAccount(account('A'));
  render(
    <NavigationContainer ref={navigation}>
      <Stack.Navigator>
        <Stack.Screen name="Main">{() => null}</Stack.Screen>
        <Stack.Screen name="Login">{() => null}</Stack.Screen>
        <Stack.Screen name="LoginTrsAccount" component={LoginAccount} />
      </Stack.Navigator>
      <GlobalCustomAlert />
    </NavigationContainer>,
  );
  const params = { option: account('B'), accountList: [account('A'), account('B')] };
  act(() => navigation.navigate('LoginTrsAccount', params));
  await pass();
  await answer('/getEncryptMethod', 'none');
  // The account list hasn't been answered yet, so the select still offers the accounts from the
  // parameters.
  fireEvent.press(screen.getByText('账户B'));
  expect(screen.getAllByText('账户B')).toHaveLength(2); // the selected account and its row in the list
  // C is only in this answer, so the test that presses 账户C depends on it.
  await answer('/order-account/list', ['A', 'B', 'C'].map(account));
  fireEvent.changeText(screen.getByPlaceholderText('请输入交易账户密码'), 'Trade1234');
  fireEvent.press(screen.getByText('登录'));
  await pass();
  // With 'none' as the encryption method the fields arrive in plain text and can be compared. The
  // username is the partyName trsB, while tokens are stored under the partyCode B.
  expect(sentTo('/trs_login').map(({ body }) => JSON.parse(String(body)))).toEqual([
    { username: 'trsB', password: 'Trade1234' },
  ]);
});

it('adds the login to those of other accounts and opens the account page', async () => {
  await answer('/trs_login', { ...tokens('token B'), errorCode: '0', msg: 'success' });
  await answer('/order-account/detail', account('B'));
  await pass();
  // A's token must survive the login of B: the logins exist side by side, and only the selection
  // moves.
  expect([await getTrsToken('A'), await getTrsToken('B'), selected()]).toEqual(['token A', 'token B', 'B']);
  expect(openPages()).toEqual(['Main']);
});

// Each case is spread over valid tokens, so the tokens alone must not count as a login. The last
// case has a success code but overwrites the token with null. Tests further down send the same
// tokens without a msg and expect success.
it.each([{}, { errorCode: 1001 }, { errorCode: 0, token: null }])(
  'stores nothing when the login is refused, and says why: with tokens and %j',
  async (code) => {
    await answer('/trs_login', { ...tokens('token B'), ...code, msg: '交易账号或密码错误' });
    expect(useToastStore.getState().toast?.content).toBe('交易账号或密码错误');
    expect(await getTrsToken('B')).toBe('');
    expect(openPages()).toEqual(['Main', 'LoginTrsAccount']);
  },
);

it('asks for the key for passwords again on return to the app and after a refusal', async () => {
  const keys = () => sentTo('/getEncryptMethod').length;
  // The setup has already asked for the key, so the test counts from here instead of from zero.
  const before = keys();
  await answer('/trs_login', { msg: '交易账号或密码错误' });
  expect(keys()).toBe(before + 1);
  act(() => ['background' as const, 'active' as const].forEach(changeAppState));
  await pass();
  expect(keys()).toBe(before + 2);
});

it('shows the saved login that it sends, but keeps its password from other accounts', async () => {
  jest.spyOn(biometrics, 'authenticate').mockResolvedValue({ success: true });
  await saveTrsLoginHistory('trsB', 'Saved1234');
  // Refuses the login from the setup first, so that the page is no longer pending and a second one
  // can be sent.
  await answer('/trs_login', { msg: '交易账号或密码错误' });
  fireEvent.press(screen.getByLabelText('选择已保存的登录'));
  await pass();
  fireEvent.press(screen.getAllByText('登录')[0] as never); // the list's button is rendered before the page's own
  await pass();
  // Index 1 is the second login request; index 0 is the one from the setup.
  expect(JSON.parse(String(sentTo('/trs_login')[1]?.body))).toEqual({ username: 'trsB', password: 'Saved1234' });
  const password = () => screen.getByPlaceholderText('请输入交易账户密码').props.value;
  expect(password()).toBe('Saved1234');

  await answer('/trs_login', { msg: '交易账号或密码错误' });
  fireEvent.press(screen.getByText('账户C'));
  expect(password()).toBe('');
});

it('stores nothing when the user has logged out of the app meanwhile', async () => {
  // Ends the app login while the request is open. sendLogin compares the session numbers from
  // before and after the request, and so drops the tokens.
  await act(() => clearStorage());
  await answer('/trs_login', tokens('token B'));
  expect(await getTrsToken('B')).toBe('');
});

it('keeps the selected account when the user has gone back before the response', async () => {
  act(() => navigation.goBack());
  await answer('/trs_login', tokens('token B'));
  // 5000 ms is well beyond the pause of 1500 ms after a login, so a late step would have shown up
  // by now.
  await pass(5000);
  expect([selected(), sentTo('/order-account/detail').length]).toEqual(['A', 0]);
});

it('opens the account page once the user returns from another page', async () => {
  act(() => navigation.navigate('Login'));
  await answer('/trs_login', tokens('token B'));
  await pass();
  // The login has succeeded, but its page lies under another one: logInTo waits in inFront and has
  // selected nothing yet.
  expect([selected(), openPages()]).toEqual(['A', ['Main', 'LoginTrsAccount', 'Login']]);
  act(() => navigation.goBack());
  await pass();
  expect([selected(), openPages()]).toEqual(['B', ['Main']]);
});

it.each([
  ['the user wants no trade password yet', () => fireEvent.press(screen.getByText('取消')), 'Main'],
  [
    'the app login ends',
    () => {
      // The page leaves the stack as well, so both the session number and the focus speak against
      // going on to the account page.
      void clearStorage();
      navigation.reset({ routes: [{ name: 'Login' }] });
      dismissCustomAlert();
    },
    'Login',
  ],
  [
    'the app login ends, and the page is still there',
    () => {
      // Here the page keeps the focus, so only the changed session number stops logInTo. Without
      // that check the pages would end up as 'Main'.
      void clearStorage();
      dismissCustomAlert();
    },
    'Main LoginTrsAccount',
  ],
])('opens the right page after the question for a trade password, when %s', async (_, close, pages) => {
  await answer('/trs_login', { ...tokens('token B'), payPasswordExpired: true });
  await answer('/order-account/detail', account('B'));
  await pass();
  expect(screen.getByText(/此交易账户尚未初始化支付密码/)).toBeTruthy();
  act(close);
  // 1000 ms stays below the 1500 ms after which keepTradeLogin is called.
  await pass(1000);
  expect(openPages()?.join(' ')).toBe(pages);
});
