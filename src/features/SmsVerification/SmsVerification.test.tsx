/*
 * Drives the rendered identity check through a fake transport and fake timers: the tests press,
 * type and answer requests by hand, then look at toasts, the account store and the reported token.
 * `requests` collects what was sent and is replaced before each test. The first test follows one
 * page through wrong, right and renewed codes; the second closes the page after success and opens
 * it again.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useToastStore } from '@/components/Toast';
import { clearStorage, startCapitalLogin, startTradeLogin } from '@/services/session';
import { fakeTransport, type SentRequest } from '@/services/transport/fakeTransport';
import { useAccountStore } from '@/stores/account';
import { useAppStore } from '@/stores/app';
import { SmsVerification } from '.';

let requests: SentRequest[];
const onChange = jest.fn();
/**
 * Advancing by 0 still lets pending promises settle and React render, which every step here relies
 * on.
 */
const pass = (milliseconds = 0) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
const toast = () => useToastStore.getState().toast?.content;
const sentTo = (path: string) => requests.filter((request) => request.path.includes(path));
/**
 * Answers the newest request whose path contains `path`, so repeated sends and checks need no
 * index.
 */
const answer = (path: string, body: unknown) => act(async () => sentTo(path).at(-1)?.answer(200, body));
const type = async (code: string) => {
  const input = screen.getByTestId('auth.sms.verification.input.hidden', { includeHiddenElements: true });
  fireEvent.changeText(input, code);
  await pass();
};
const requestCode = async () => {
  fireEvent.press(screen.getByText('点击获取验证码'));
  await pass();
};

beforeEach(async () => {
  jest.useFakeTimers();
  onChange.mockClear();
  requests = fakeTransport();
  await clearStorage();
  await startCapitalLogin({ token: 'user', refreshToken: 'refresh', expiredAt: 4e9 });
  // Account A must be logged in, or the code would be requested without its token and the
  // Authorization check below would fail.
  await startTradeLogin('A', { token: 'account A', refreshToken: 'refresh', expiredAt: 4e9 });
  useAppStore.setState({ userInfo: { fullMobilePhone: '+8613800138000', email: 'u1@example.com' } });
});

it('reports the token of a right code, and clears it when another code is sent', async () => {
  render(<SmsVerification type="EARLY_TERMINATION" account="A" onChange={onChange} />);
  await pass();
  await type('1');
  expect(toast()).toBe('请先获取手机验证码');

  await requestCode();
  expect(sentTo('/sms/captcha/sms/EARLY_TERMINATION')[0]).toMatchObject({
    headers: { Authorization: 'Bearer account A' },
  });
  await answer('/sms/captcha/sms', { errorCode: 0, smsCaptchaId: 'sms 1' });
  expect(useAccountStore.getState().smsCaptchaId).toBe('sms 1');
  await type('123');
  // Three of four digits send nothing; the exchange starts by itself with the last digit.
  expect(sentTo('/getTfaTokenBySms')).toHaveLength(0);
  await type('1234');
  await answer('/getTfaTokenBySms', { errorCode: 1001, msg: '验证码错误' });
  expect(toast()).toBe('验证码错误');
  // A refused code stays in the field, so the user deletes a digit and types another; reaching
  // full length again starts a second exchange.
  await type('123');
  await type('1235');
  await answer('/getTfaTokenBySms', { errorCode: 0, token: 'second factor' });
  expect(onChange).toHaveBeenLastCalledWith('second factor');

  // Waits out the countdown in steps of one second, so that the component renders between them and
  // the button returns.
  for (let second = 0; second < 60; second += 1) await pass(1000);
  await requestCode();
  // Even a refused request for a new code withdraws the token and empties the boxes: the "5" of
  // 1235 is gone.
  await answer('/sms/captcha/sms', { errorCode: 1002, msg: '请求过于频繁' });
  expect(onChange).toHaveBeenLastCalledWith('');
  expect(screen.queryByText('5')).toBeNull();
});

it.each([
  ['phone', '1234', 'smsCaptchaId', '/sms/captcha/sms', '/getTfaTokenBySms'],
  ['email', '123456', 'emailCaptchaId', '/email/send', '/getTfaTokenByEmail'],
])('goes on with a code by %s when its page is closed and opened again', async (kind, code, idName, send, exchange) => {
  const open = (token?: string) =>
    render(<SmsVerification type="TRS_CREATE_ACCOUNT" token={token} onChange={onChange} />);
  const { systemConfig } = useAppStore.getState();
  const systemVariable = { ...systemConfig.systemVariable, ENABLE_EMAIL_LOGIN: true };
  useAppStore.setState({ systemConfig: { ...systemConfig, systemVariable } });
  open();
  await pass();
  if (kind === 'email') fireEvent.press(screen.getByText('邮箱验证'));
  await requestCode();
  await answer(send, { errorCode: 0, [idName]: 'id' });
  await type(code);
  await answer(exchange, { errorCode: 0, token: `by ${kind}` });
  screen.unmount();
  // 20 of the 60 seconds pass while nothing is mounted, so the reopened page must show 40.
  await pass(20_000);

  // The token handed back makes the page start as verified; pressing the boxes then gives a
  // message instead of opening the keyboard.
  open(`by ${kind}`);
  await pass();
  expect(screen.getByText('40s 后重试')).toBeVisible();
  fireEvent.press(screen.getByTestId('auth.sms.verification.input.pin'));
  expect(toast()).toBe('验证码已验证成功');
});
