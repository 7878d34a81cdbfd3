/** @jest-environment node */
import { AUTH, MANAGER, OMS_GATEWAY, USER } from './paths';
import { startTestServer, type TestServer } from './testClient';

const PHONE = '+8613800138000';

let client: TestServer;
// Each test gets its own server, so codes and resend limits of one don't reach the next.
beforeEach(async () => {
  client = await startTestServer();
});
afterEach(() => client.server.close());

const sendSms = async (type: string, phoneNumber = PHONE, smsCaptchaId?: string) =>
  (
    await client.post(`${AUTH}/sms/sendSmsCaptchaCode/${type}`, {
      body: { phoneNumber, region: 'CN', ...(smsCaptchaId && { smsCaptchaId }) },
    })
  ).data;

const logInBySms = async (smsCaptchaId: string, code: string | number) =>
  (
    await client.post(`${AUTH}/auth/app_login`, {
      body: {
        phoneNumber: client.encrypt(PHONE),
        smsCaptchaCode: client.encrypt(String(code)),
        smsCaptchaId,
        loginMethod: 'SMS',
        region: 'CN',
        phoneInfo: '{}',
      },
    })
  ).data;

it('accepts a login code once, and no code for another purpose', async () => {
  const { smsCaptchaId } = await sendSms('LOGIN');
  const { code } = await client.newestCode();
  // The wait of 60 seconds counts per kind, receiver and purpose, so this second LOGIN is too
  // early, while the BIND request below goes through at once.
  expect(await sendSms('LOGIN')).toEqual({ errorCode: 1002, msg: '请求过于频繁' });
  // `0000` could be the real code, in which case `0001` is tried. A wrong guess leaves the code
  // unused, so the next line can still redeem it.
  expect(await logInBySms(smsCaptchaId, code === '0000' ? '0001' : '0000')).toEqual({ msg: '验证码错误' });
  expect((await logInBySms(smsCaptchaId, code)).token.length).toBeGreaterThan(20);
  expect(await logInBySms(smsCaptchaId, code)).toEqual({ msg: '验证码错误' });

  // This code is right and unused but was sent for BIND, so the login must turn it down.
  const binding = await sendSms('BIND');
  expect(await logInBySms(binding.smsCaptchaId, (await client.newestCode()).code)).toEqual({ msg: '验证码错误' });
});

it('sends a code only for a solved slider, and one for each', async () => {
  // Drags the slider to `share` of the picture's width beyond the gap. With a gap at 0.5 and a
  // share of 0.02, `left` is 0.52 * 320 = 166.4 pixels.
  const drag = async (share: number) => {
    const { data } = await client.post(`${AUTH}/captcha/genCaptcha`);
    // Has to be read before anything else is sent, since it takes the newest entry, which is the
    // slider's gap.
    const gap = Number((await client.newestCode()).code);
    const body = { id: data.data.id, data: { bgImageWidth: 320, left: (gap + share) * 320 } };
    return { id: data.data.id, answer: (await client.post(`${AUTH}/captcha/check`, { body })).data };
  };
  const missed = await drag(0.05);
  expect(missed.answer).toEqual({ success: false, msg: '验证失败' });
  expect(await sendSms('REGISTER', '+8613900139000', missed.id)).toMatchObject({ errorCode: 1003 });

  const solved = await drag(0.02);
  expect(solved.answer).toEqual({ success: true });
  expect(await sendSms('REGISTER', '+8613900139000', solved.id)).toMatchObject({ errorCode: 0 });
  // Another phone number keeps the resend limit out of it, so 1003 can only come from the captcha,
  // which the line before has used up.
  expect(await sendSms('REGISTER', '+8613900139001', solved.id)).toMatchObject({ errorCode: 1003 });
});

it('registers a customer, who then logs in and has no account', async () => {
  const phone = '+8613900139000';
  const { smsCaptchaId } = await sendSms('REGISTER', phone);
  const register = async (smsCaptcha: unknown) =>
    (
      await client.post(`${USER}/register`, {
        body: {
          registerMethod: 'Phone',
          mobilePhoneNumber: client.encrypt(phone),
          password: client.encrypt('Demo1234'),
          smsCaptchaId,
          smsCaptcha,
        },
      })
    ).data;
  // A failed registration doesn't use up the code, so the same `smsCaptchaId` serves the next
  // call.
  expect(await register('')).toEqual({ msg: '验证码错误' });
  expect(await register((await client.newestCode()).code)).toEqual({});
  expect((await client.post(`${AUTH}/sms/judgePhoneUsed`, { body: { phone } })).data).toBe(true);

  const { token } = await client.logIn(phone);
  // Registering stores no application for a capital account, so the status is the default,
  // NOT_OPENED.
  expect((await client.post(`${MANAGER}/capital-account/status`, { token })).data).toEqual({
    approvalStatus: 'NOT_OPENED',
  });
  expect((await client.post(`${OMS_GATEWAY}/fund/list`, { token, body: {} })).data).toEqual([]);
});

it('voids second factors when the trade password changes', async () => {
  const { token } = await client.logIn();
  const tfaToken = await client.earnSecondFactor(token);
  const exists = async () =>
    (await client.post(`${AUTH}/payPassword/checkTfaValid`, { token, body: { token: tfaToken } })).data;
  // Shows that the token was good before the change; otherwise the last check would prove nothing.
  expect(await exists()).toEqual({ existence: true });

  const sent = await client.post(`${AUTH}/smsVerification/sendSmsCaptchaCode/CHANGE_CAPITAL_PASSWORD`, { token });
  const change = await client.post(`${USER}/initPayPassword`, {
    token,
    body: {
      payPassword: client.encrypt('654321'),
      businessType: 'CHANGE_CAPITAL_PASSWORD',
      username: 'user600101',
      smsCaptchaId: sent.data.smsCaptchaId,
      smsCaptcha: (await client.newestCode()).code,
    },
  });
  expect(change.data).toEqual({ errorCode: 0 });
  expect(await exists()).toEqual({ existence: false });
});
