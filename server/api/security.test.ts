/** @jest-environment node */
import { AUTH, MANAGER_V1, USER } from '../paths';
import { startTestServer, type TestServer } from '../testClient';

const RESET_BY_SMS = `${USER}/password/reset-by-sms`;
const RESET_BY_EMAIL = `${USER}/password/reset-by-email`;

let client: TestServer;
// Each test gets its own server, so a password or phone number changed in one can't affect the
// next. `fixedCodes` lets the tests type 1234 for a text message and 123456 for an email.
beforeEach(async () => {
  client = await startTestServer({ settings: { fixedCodes: true } });
});
afterEach(() => client.server.close());

const post = async (url: string, body?: unknown, token?: string) => (await client.post(url, { body, token })).data;
/**
 * Reads the passwords straight from the server's directory, since the answers only report success.
 * Two trade accounts are compared to show that a change reaches just one.
 */
const passwords = () => {
  const { users, parties } = client.server.context.directory;
  const trade = parties.filter(({ kind }) => kind === 'trade').map(({ password }) => password);
  return { user: users[0]?.password, trade: trade.slice(0, 2) };
};

it('changes the password of the app login or of a trade account, depending on caller and purpose', async () => {
  const { token } = await client.logIn();
  const newPassword = client.encrypt('Changed99');
  const forgotten = await post(`${AUTH}/sms/capital-accounts/owner/sms-captcha`, {
    phoneNumber: '+8613800138000',
    businessType: 'CHANGE_PASSWORD',
  });
  // No token is sent with this reset, so the server has to find the user by the phone number,
  // given here without its dialling code.
  const reset = { newPassword, smsCaptchaCode: '1234', smsCaptchaId: forgotten.smsCaptchaId };
  expect(await post(RESET_BY_SMS, { ...reset, phone: '13800138000', businessType: 'CHANGE_PASSWORD' })).toMatchObject({
    errorCode: 0,
    subInfo: { mobileNo: '13800138000', region: 'CN' },
  });
  expect(passwords()).toEqual({ user: 'Changed99', trade: ['Trade1234', 'Trade1234'] });

  const email = 'u1@example.com';
  const { emailCaptchaId } = await post(`${AUTH}/email/sendVerificationCode/CHANGE_TRS_LOGIN_PASSWORD`, { email });
  const byEmail = { email, emailCaptchaId, emailCaptchaCode: '123456', businessType: 'CHANGE_TRS_LOGIN_PASSWORD' };
  // The username picks the second trade account, and the first must keep its password.
  const change = { ...byEmail, newPassword, username: client.encrypt('trs800102') };
  expect(await post(RESET_BY_EMAIL, change, token)).toMatchObject({ errorCode: 0 });
  expect(passwords()).toEqual({ user: 'Changed99', trade: ['Trade1234', 'Changed99'] });
});

it('binds a phone number only with the code sent to it, and never one of another customer', async () => {
  const { token } = await client.logIn();
  // `sentTo` differs from `phone` only where the test wants a code that went to another number.
  const bind = async (phone: string, sentTo = phone) => {
    const { smsCaptchaId } = await post(`${AUTH}/sms/sendSmsCaptchaCode/BIND`, { phoneNumber: sentTo, region: 'CN' });
    const body = { phone, smsCaptchaId, smsCaptchaCode: '1234' };
    return post(`${MANAGER_V1}/accountAndSecurity/bindPhone`, body, token);
  };
  // The code itself is right here, so the refusal can only come from the number's present owner.
  expect(await bind('+8613800138001')).toEqual({ message: '该手机号已被其他账号绑定' });
  expect(await bind('+8613900139000', '+8613900139001')).toEqual({ message: '验证码错误' });
  expect(await bind('+8613900139000')).toEqual({});
  expect(await post(`${USER}/profile`, undefined, token)).toMatchObject({
    phoneNumber: '13900139000',
    fullMobilePhone: '+8613900139000',
  });
});
