/*
 * Tests the safety pages from the customer's side: binding a contact and changing login or trade
 * passwords. Each test logs in where requests need it, fills the profile in the app store, types
 * into the rendered form and answers the requests one by one through the fake transport. Some
 * tests put a code straight into `sentCodes` instead of asking for one, and then start at the
 * form's last step. Stores and sent codes are module state that outlives a single test, which is
 * why the clock moves on between tests.
 */
import { createNavigationContainerRef, NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useToastStore } from '@/components/Toast';
import { sentCodes } from '@/features/credentials/sentCodes';
import type { TradeAccountRecord } from '@/services/http/api/accounts';
import { sessionNumber, startCapitalLogin } from '@/services/session';
import { fakeTransport } from '@/services/transport/fakeTransport';
import { useAccountStore } from '@/stores/account';
import { useAppStore } from '@/stores/app';
import { monotonicNow } from '@/utils/monotonicTime';
import { AccountSafety } from '.';
import { BindPhone } from './BindContact';
import { ResetPasswordScreen } from './EditPassword';
import { ContractEditTradePassword } from './EditPassword/ContractEditTradePassword';
import { EditTradePassword } from './EditPassword/EditTradePassword';
import { LoginPasswordForm } from './EditPassword/LoginPasswordForm';

/**
 * Lives outside the tests so that it keeps growing: the first test runs 60 seconds after this
 * moment, the second 120 seconds. With the same time in each, a code requested in one test could
 * still hold up the next.
 */
let now = Date.now();
beforeEach(() => {
  now += 60_000; // the customer waits a minute for the next code
  jest.useFakeTimers({ now });
});

it('offers to bind only contacts that the profile lacks', async () => {
  fakeTransport();
  render(
    <NavigationContainer>
      <AccountSafety />
    </NavigationContainer>,
  );
  // Lets pending promises finish before the first check. The profile isn't filled in yet at that
  // point, and contacts that are merely unknown must not be offered for binding.
  await act(async () => {});
  expect(screen.queryByText('去绑定')).toBeNull();
  act(() => useAppStore.getState().setUserInfo({ email: '', fullMobilePhone: '+8613800138000' }));
  expect(screen.getAllByText('去绑定')).toHaveLength(1); // the address for notices; login by e-mail is off by default
});

// Three kinds of answer: a refusal with a numeric code, a success with the text '0', and a body
// with no code at all. The last also counts as bound, so only an explicit error code may stop the
// binding.
it.each([
  [{ errorCode: 1001, msg: '验证码错误' }, '验证码错误', undefined],
  [{ errorCode: '0', msg: 'success' }, undefined, '13900139000'],
  ['', undefined, '13900139000'],
])('binds a phone number unless the answer refuses it: %j', async (body, toast, bound) => {
  const requests = fakeTransport();
  await startCapitalLogin({ token: 'bearer', refreshToken: 'refresh', expiredAt: Date.now() / 1000 + 7200 });
  act(() => useAppStore.getState().setUserInfo({ username: 'user' }));
  // The toast store is shared between the rows. Without this reset, the message of the refused row
  // would still be there in the next one, which expects none.
  useToastStore.setState({ toast: null });
  // The id differs in each row, for example 'for undefined [object Object]' in the second and 'for
  // undefined ' in the third. The session number is read after the login, so the code belongs to
  // the session in which the form is used.
  const sent = { id: `for ${toast} ${body}`, sentAt: monotonicNow(), session: sessionNumber() };
  // The key is the purpose of the code and the full number with its country code, while the
  // customer types the number without it.
  sentCodes.setState({ 'BIND +8613900139000': sent });
  render(
    <NavigationContainer>
      <BindPhone />
    </NavigationContainer>,
  );
  fireEvent.changeText(screen.getByPlaceholderText('请输入手机号'), '13900139000');
  fireEvent.changeText(screen.getByPlaceholderText('请输入验证码'), '123456');
  await act(async () => fireEvent.press(screen.getByText('确认')));
  await act(async () => requests.find(({ path }) => path.endsWith('/bindPhone'))?.answer(200, body));
  // Both outcomes are compared at once: a refusal shows its message and leaves the profile without
  // a number, a success does the opposite.
  expect([useToastStore.getState().toast?.content, useAppStore.getState().userInfo.phoneNumber]).toEqual([
    toast,
    bound,
  ]);
});

it('sets the trade password of a customer whose user name is a phone number', async () => {
  const requests = fakeTransport();
  // Does nothing if no such request has been sent, so the answers must follow the order in which
  // the form asks.
  const answer = (end: string, body: unknown) =>
    act(async () => requests.find(({ path }) => path.endsWith(end))?.answer(200, body));
  await startCapitalLogin({ token: 'bearer', refreshToken: 'refresh', expiredAt: Date.now() / 1000 + 7200 });
  act(() => useAppStore.getState().setUserInfo({ username: '13800138000' }));
  render(
    <NavigationContainer>
      <ContractEditTradePassword />
    </NavigationContainer>,
  );
  await act(async () => fireEvent.press(screen.getByText('获取验证码')));
  // The code is requested only after the check of the number has been answered. The other way
  // round, the second answer would find no request.
  await answer('/judgePhoneUsed', true);
  await answer('/CHANGE_PAY_PASSWORD', { errorCode: 0, smsCaptchaId: 'id' });
  fireEvent.changeText(screen.getByPlaceholderText('请输入验证码'), '123456');
  for (const field of ['请输入新的交易密码', '请再次输入交易密码']) {
    fireEvent.changeText(screen.getByPlaceholderText(field), '864213');
  }
  await act(async () => fireEvent.press(screen.getByText('确定')));
  // The fields are locked from the press on, while the form still waits for the encryption method,
  // so the password can't change before it is sent.
  expect(screen.getByPlaceholderText('请输入新的交易密码')).toHaveProp('editable', false);
  // With 'none', the password goes out as typed, and the body below can be compared in plain text.
  await answer('/getEncryptMethod', 'none');
  const sent = requests.find(({ path }) => path.endsWith('/initPayPassword'));
  const proof = { smsCaptcha: '123456', smsCaptchaId: 'id' };
  expect(JSON.parse(String(sent?.body))).toEqual({ payPassword: '864213', ...proof, username: '13800138000' });
});

const Stack = createNativeStackNavigator();

// What decides is whether the other tab holds an entry when the change succeeds: with none the
// screen closes, with '7391' it stays open and keeps the entry.
it.each([
  ['closes', '', 'AccountSafety'],
  ['shows the other tab, which has entries,', '7391', 'EditPasswordScreen'],
])('%s after a changed password', async (_, entry, page) => {
  const requests = fakeTransport();
  // Gives the test the current route, which is how it sees whether the screen has closed.
  const navigation = createNavigationContainerRef();
  const answer = (end: string, body: unknown) =>
    act(async () => requests.find(({ path }) => path.endsWith(end))?.answer(200, body));
  const type = (field: string, text: string) => fireEvent.changeText(screen.getByPlaceholderText(field), text);
  await startCapitalLogin({ token: 'bearer', refreshToken: 'refresh', expiredAt: Date.now() / 1000 + 7200 });
  act(() => useAppStore.getState().setUserInfo({ username: 'user', fullMobilePhone: '+8613800138000' }));
  const earlier = { id: 'earlier', sentAt: monotonicNow(), session: sessionNumber() }; // no entry of this visit
  sentCodes.setState({ 'CHANGE_CAPITAL_PASSWORD +8613800138000': earlier });
  render(
    <NavigationContainer ref={navigation}>
      <Stack.Navigator>
        <Stack.Screen name="AccountSafety">{() => null}</Stack.Screen>
        <Stack.Screen name="EditPasswordScreen" component={ResetPasswordScreen} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  // Opened from another screen, so that there is one to return to when this one closes.
  act(() => navigation.navigate('EditPasswordScreen', { isCapital: true }));
  await act(async () => fireEvent.press(screen.getByText('获取验证码')));
  await answer('/judgePhoneUsed', true);
  await answer('/CHANGE_PASSWORD', { errorCode: 0, smsCaptchaId: 'id' });
  type('请输入验证码', '123456');
  type('请输入新的登录密码', 'Harbour88');
  type('请再次输入登录密码', 'Harbour88');
  await act(async () => fireEvent.press(screen.getByText('确定')));
  await answer('/getEncryptMethod', 'none');

  // Switches to the other tab and back while the password change is still unanswered. The entry
  // has to survive both the switch and the success that follows.
  fireEvent.press(screen.getByText('资金账户交易密码'));
  type('请输入新的交易密码', entry);
  fireEvent.press(screen.getByText('APP登录密码'));
  await answer('/password/changeBySms', { errorCode: '0' });
  // Moves the fake clock on by a second before the route is read, so that a close that comes with
  // a delay has happened.
  await act(() => jest.advanceTimersByTimeAsync(1000));
  expect(navigation.getCurrentRoute()?.name).toBe(page);
  if (entry) expect(screen.getByPlaceholderText('请输入新的交易密码')).toHaveProp('value', entry);
});

// The pending change has to be remembered outside the form, because the first form is unmounted
// and the second one starts with a fresh state.
it('sends no second password while the change that was left has no response', async () => {
  const requests = fakeTransport();
  const answer = (end: string, body: unknown) =>
    act(async () => requests.find(({ path }) => path.endsWith(end))?.answer(200, body));
  await startCapitalLogin({ token: 'bearer', refreshToken: 'refresh', expiredAt: Date.now() / 1000 + 7200 });
  act(() => useAppStore.getState().setUserInfo({ username: 'user', fullMobilePhone: '+8613800138000' }));
  const sent = { id: 'unused', sentAt: monotonicNow(), session: sessionNumber() };
  sentCodes.setState({ 'CHANGE_PASSWORD +8613800138000': sent });
  // Used twice, so that the second form is the same one opened anew.
  const openForm = () =>
    render(
      <NavigationContainer>
        <LoginPasswordForm businessType="CHANGE_PASSWORD" />
      </NavigationContainer>,
    );
  const { unmount } = openForm();
  fireEvent.changeText(screen.getByPlaceholderText('请输入验证码'), '123456');
  for (const field of ['请输入新的登录密码', '请再次输入登录密码']) {
    fireEvent.changeText(screen.getByPlaceholderText(field), 'Harbour88');
  }
  await act(async () => fireEvent.press(screen.getByText('确定')));
  await answer('/getEncryptMethod', 'none');
  // Leaves the form after the encryption method has been answered but before the change itself
  // has.
  unmount();
  openForm();
  expect(screen.getByRole('button', { name: '上一笔提交中...' })).toBeDisabled();
  // A refusal ends the waiting just as a success would: the button of the second form gets its
  // usual label back and can be pressed.
  await answer('/password/changeBySms', { errorCode: 1, msg: '验证码错误' });
  expect(screen.getByRole('button', { name: '确定' })).toBeEnabled();
});

// The last column lists the user names of the change requests that went out: one entry stands for
// one request, an empty list for none. The first two rows differ only in whether the profile has
// an `email` field, the third in the kind of password.
it.each([
  ['CHANGE_PASSWORD', { fullMobilePhone: '+8613800138000', email: '' }, ['']],
  ['CHANGE_PASSWORD', { fullMobilePhone: '+8613800138000' }, []], // not loaded yet
  ['CHANGE_TRS_LOGIN_PASSWORD', { username: 'user', fullMobilePhone: '+8613800138000', email: '' }, []],
] as const)('without a login name, %s of %j goes out with: %j', async (businessType, profile, names) => {
  const requests = fakeTransport();
  await startCapitalLogin({ token: 'bearer', refreshToken: 'refresh', expiredAt: Date.now() / 1000 + 7200 });
  act(() => useAppStore.getState().setUserInfo(profile));
  const sent = { id: 'unused', sentAt: monotonicNow(), session: sessionNumber() };
  sentCodes.setState({ [`${businessType} +8613800138000`]: sent });
  render(
    <NavigationContainer>
      <LoginPasswordForm businessType={businessType} username="" />
    </NavigationContainer>,
  );
  fireEvent.changeText(screen.getByPlaceholderText('请输入验证码'), '123456');
  for (const field of ['请输入新的登录密码', '请再次输入登录密码']) {
    fireEvent.changeText(screen.getByPlaceholderText(field), 'Harbour88');
  }
  await act(async () => fireEvent.press(screen.getByText('确定')));
  // The optional call matters here: a form that refuses to submit may not have asked for the
  // encryption method.
  await act(async () => requests.find(({ path }) => path.endsWith('/getEncryptMethod'))?.answer(200, 'none'));
  // Collects all matches instead of the first, so both a missing request and a second one would
  // show.
  const changes = requests.filter(({ path }) => path.endsWith('/password/changeBySms'));
  expect(changes.map(({ body }) => JSON.parse(String(body)).username)).toEqual(names);
});

// The account is found by its code, 'A', which the record in the store shares with the `account`
// prop. The login passed as `username` is a different text, so the name on the screen can only
// come from the record.
it('names the trade account whose password is changed, not its login', () => {
  fakeTransport();
  const account = { partyCode: 'A', partyName: '春山贸易' } as TradeAccountRecord;
  useAccountStore.setState({ trsAccountList: [account] });
  render(
    <NavigationContainer>
      <EditTradePassword businessType="CHANGE_TRS_PAY_PASSWORD" username="trs800101" account="A" />
    </NavigationContainer>,
  );
  expect(screen.getByText('春山贸易')).toBeTruthy();
});
