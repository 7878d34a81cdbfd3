/*
 * Follows requests for verification codes from `requestSmsCode` and `requestEmailCode` down to a
 * fake transport. A test starts a request, waits with `settled` until it has been sent, inspects
 * it with `sent`, and answers it by hand. Because a code request may first ask whether the contact
 * is registered, the newest request shows how far the flow has come.
 */
import { setFailureNotifier } from '@/services/http/failures';
import { startCapitalLogin } from '@/services/session';
import { fakeTransport, type SentRequest, settled } from '@/services/transport/fakeTransport';
import { requestEmailCode, requestSmsCode, type VerificationCodeType } from './requestCode';

const phone = { countryCode: '+852', phoneNumber: '91234567' };
const toasts: string[] = [];
// Collects the messages that the HTTP client shows by itself, as opposed to refusals returned to
// the form.
setFailureNotifier((text) => void toasts.push(text));

let requests: SentRequest[];
const last = () => requests.at(-1);
/** The end of the path of the newest request, and its body. */
const sent = () => `${last()?.path.split('/').slice(-2).join('/')} ${last()?.body ?? ''}`;

// Each test gets its own list of requests and a logged-in user.
beforeEach(async () => {
  jest.useFakeTimers();
  requests = fakeTransport();
  await startCapitalLogin({ token: 'user', refreshToken: 'refresh', expiredAt: 4e9 });
});

it.each<[VerificationCodeType, boolean, string]>([
  ['LOGIN', false, '手机号未注册'],
  ['REGISTER', true, '手机号已经注册'],
  ['OTHER', false, '手机号未注册'],
])('asks for no slider when a code for %s makes no sense', async (type, isRegistered, refusal) => {
  const solveCaptcha = jest.fn();
  const outcome = requestSmsCode(phone, { type }, solveCaptcha);
  await settled();
  expect(sent()).toBe('sms/judgePhoneUsed {"phone":"+85291234567"}');
  await last()?.answer(200, isRegistered);
  expect(await outcome).toMatchObject({ refusal });
  expect(solveCaptcha).not.toHaveBeenCalled();
});

it('sends the code with the solved slider, and nothing when the user closes it', async () => {
  // BIND skips the registration check, so closing the slider leaves no request at all.
  const closed = requestSmsCode(phone, { type: 'BIND' }, async () => null);
  expect(await closed).toBeNull();
  expect(requests).toHaveLength(0);

  const outcome = requestSmsCode(phone, { type: 'BIND' }, async () => 'slider');
  await settled();
  expect(sent()).toBe('sendSmsCaptchaCode/BIND {"phoneNumber":"+85291234567","region":"HK","smsCaptchaId":"slider"}');
  await last()?.answer(200, { errorCode: 0, smsCaptchaId: 'code' });
  expect(await outcome).toEqual({ id: 'code' });
});

// The text must reach the user exactly once, either as a toast or as a returned refusal, whatever
// the status and the field that carries it.
it.each([
  [400, { msg: '发送过于频繁，请10分钟后再试' }],
  [409, { msg: '发送过于频繁，请10分钟后再试' }],
  [422, { errorMessage: '发送过于频繁，请10分钟后再试' }],
  [429, { message: '发送过于频繁，请10分钟后再试' }],
])('shows once why a code was refused with %s %j', async (status, body) => {
  toasts.length = 0;
  // Without a `solveCaptcha` the flow goes straight on to sending, with an empty captcha id.
  const request = requestSmsCode(phone, { type: 'BIND' });
  await settled();
  await last()?.answer(status, body);
  const outcome = await request;
  const shown = outcome && 'refusal' in outcome ? [...toasts, outcome.refusal] : toasts; // the form shows the refusal
  expect(shown).toEqual(['发送过于频繁，请10分钟后再试']);
});

// By SMS the purpose is mapped to CHANGE_PASSWORD, while by e-mail it is sent unchanged.
it('names the purpose that each way of sending knows', async () => {
  void requestSmsCode(phone, { type: 'CHANGE_TRS_LOGIN_PASSWORD' });
  await settled();
  // Says that the contact is registered, so that the code request follows.
  await last()?.answer(200, true);
  expect(sent()).toBe('sendSmsCaptchaCode/CHANGE_PASSWORD ');
  void requestEmailCode('a@example.com', { type: 'CHANGE_TRS_LOGIN_PASSWORD' });
  await settled();
  await last()?.answer(200, true);
  expect(sent()).toBe('sendVerificationCode/CHANGE_TRS_LOGIN_PASSWORD {"email":"a@example.com"}');
});

// LOGIN stops without a clear answer. REGISTER goes on after an empty success, which means that
// nobody has the address, but not after an error. CHANGE_PASSWORD goes on in both cases.
it.each<[VerificationCodeType, number, string]>([
  ['LOGIN', 500, 'email/judgeEmailUsed'],
  ['LOGIN', 200, 'email/judgeEmailUsed'],
  ['REGISTER', 500, 'email/judgeEmailUsed'],
  ['REGISTER', 200, 'sendVerificationCode/register'],
  ['CHANGE_PASSWORD', 500, 'sendVerificationCode/CHANGE_PASSWORD'],
  ['CHANGE_PASSWORD', 200, 'sendVerificationCode/CHANGE_PASSWORD'],
])('a code for %s when the server (%d) does not say who owns the contact', async (type, status, lastPath) => {
  const outcome = requestEmailCode('a@example.com', { type });
  await settled();
  await last()?.answer(status, '');
  // Awaited only here, where the flow has ended; in rows that go on to send a code, the second
  // request is never answered and awaiting would hang.
  if (type === 'LOGIN' && status === 200) expect(await outcome).toEqual({ refusal: '发送失败，请重试' });
  expect(sent()).toContain(lastPath);
});
