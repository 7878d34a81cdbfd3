/*
 * Signs customers in and out, registers new ones and tells whether a phone number or email is
 * already taken. The phone and email sign-in routes look up the user and pass it to one shared
 * function, which checks either a password with a picture code or a sent code, then opens a
 * session for the user's capital party. Trade accounts take a shorter path that compares the
 * party's own password. Picture codes are stored through `remember` and checked later through
 * `redeemCode`, so the client must send back the id it got with the picture. Refusals made here
 * are returned as an object with `msg`, not thrown.
 */
import type { EmailLoginBody, PhoneLoginBody } from '@/services/http/api/authentication';
import { redeemCode, remember } from '../codes';
import type { Context } from '../context';
import type { User } from '../directory';
import { isLoginPassword, LOGIN_PASSWORD_RULE } from '../passwords';
import { AUTH, USER } from '../paths';
import { drawCodePicture } from '../pictures';
import { type Area, get, post } from '../route';

type LoginBody = PhoneLoginBody | EmailLoginBody;

interface RegisterBody {
  password: string;
  mobilePhoneNumber?: string;
  smsCaptcha?: string;
  smsCaptchaId?: string;
  email?: string;
  emailCaptcha?: string;
  emailCaptchaId?: string;
}

export const authentication: Area = {
  routes: [
    get('public', `${AUTH}/auth/getCapthcaImage`, ({ context }) => {
      // The time is part of the label, so requests at different times ask for differently named
      // random sources.
      const random = context.random(`picture ${context.clock.now()}`);
      const code = random.digits(4);
      // The client gets the picture and the id of the stored code; the digits themselves are not a
      // field of the answer.
      return { image: drawCodePicture(code, random), uuid: remember(context, { kind: 'image', code }).id };
    }),

    post<PhoneLoginBody>(
      'public',
      `${AUTH}/auth/app_login`,
      ({ context, body }) => logIn(context, context.directory.userByPhone(body.phoneNumber), body),
      { encrypted: ['phoneNumber', 'password', 'smsCaptchaCode'] },
    ),
    post<EmailLoginBody>(
      'public',
      `${AUTH}/auth/app_login_email`,
      ({ context, body }) => logIn(context, context.directory.userByEmail(body.email), body),
      { encrypted: ['email', 'password', 'emailCaptchaCode'] },
    ),
    post<{ username: string; password: string }>(
      'public',
      `${AUTH}/auth/trs_login`,
      ({ context, body }) => {
        // The test on `kind` keeps a party of another kind with the same name from signing in
        // here.
        const party = context.directory.parties.find(
          ({ kind, partyName }) => kind === 'trade' && partyName === body.username,
        );
        // An unknown name and a wrong password get the same message, so the answer does not tell
        // which one was wrong.
        if (!party || party.password !== body.password) return { msg: '交易账号或密码错误' };
        return { ...context.sessions.logIn(party), payPasswordExpired: !party.payPassword };
      },
      { encrypted: ['username', 'password'] },
    ),
    post('capital', `${AUTH}/logout`, ({ context, login }) => login && context.sessions.end(login)),

    post<RegisterBody>('public', `${USER}/register`, ({ context, body }) => register(context, body), {
      encrypted: ['mobilePhoneNumber', 'email', 'password'],
    }),
    post<{ phone: string }>(
      'public',
      `${AUTH}/sms/judgePhoneUsed`,
      ({ context, body }) => !!context.directory.userByPhone(body.phone),
    ),
    post<{ email: string }>(
      'public',
      `${AUTH}/email/judgeEmailUsed`,
      ({ context, body }) => !!context.directory.userByEmail(body.email),
    ),
    post('public', `${AUTH}/phone/validate/:phone`, () => true),
  ],
};

function logIn(context: Context, user: User | undefined, body: LoginBody) {
  // The user may still be undefined here. The credentials are checked first, so someone without a
  // valid code learns nothing about whether the account exists.
  const refusal = body.loginMethod === 'PASSWORD' ? checkPassword(context, user, body) : checkCode(context, body);
  if (refusal) return { msg: refusal };
  // Typically reached with a valid sent code for an unregistered phone or email; a typed password
  // has already failed against a missing user.
  if (!user) return { msg: '账号尚未注册' };
  return context.sessions.logIn(context.directory.capitalPartyOf(user));
}

function checkPassword(context: Context, user: User | undefined, body: LoginBody & { loginMethod: 'PASSWORD' }) {
  // The picture code comes first: if it is wrong, the password is not compared at all.
  if (!redeemCode(context, { kind: 'image', id: body.imageCaptchaId, code: body.imageCaptchaCode }))
    return '图形验证码错误';
  return user?.password === body.password ? undefined : '账号或密码错误';
}

function checkCode(context: Context, body: Exclude<LoginBody, { loginMethod: 'PASSWORD' }>) {
  const typed =
    body.loginMethod === 'SMS'
      ? ({ kind: 'sms', id: body.smsCaptchaId, code: body.smsCaptchaCode, to: body.phoneNumber } as const)
      : ({ kind: 'email', id: body.emailCaptchaId, code: body.emailCaptchaCode, to: body.email } as const);
  // The code is asked for with the address that is signing in and the purpose LOGIN, while
  // `register` asks with REGISTER.
  return redeemCode(context, typed, { to: typed.to, purposes: ['LOGIN'] }) ? undefined : '验证码错误';
}

/** Other fields of the body are ignored; one of them contains the password unencrypted. */
function register(context: Context, body: RegisterBody) {
  // The phone wins when both are given: the lookup, the code and the new account then use the
  // phone, and the email is left out.
  const { mobilePhoneNumber: phone, email } = body;
  const { directory } = context;
  if (!phone && !email) return { msg: '请输入手机号或邮箱' };
  if (phone ? directory.userByPhone(phone) : directory.userByEmail(email)) return { msg: '该账号已注册，请直接登录' };
  if (!isLoginPassword(body.password)) return { msg: LOGIN_PASSWORD_RULE };
  // Redeemed after the other checks, so a taken account or an unsuitable password is refused
  // before the code is touched.
  const sent = phone
    ? redeemCode(
        context,
        { kind: 'sms', id: body.smsCaptchaId, code: body.smsCaptcha },
        { to: phone, purposes: ['REGISTER'] },
      )
    : redeemCode(
        context,
        { kind: 'email', id: body.emailCaptchaId, code: body.emailCaptcha },
        { to: email, purposes: ['REGISTER'] },
      );
  if (!sent) return { msg: '验证码错误' };
  directory.register(phone ? { phone } : { loginEmail: email }, body.password);
  return {};
}
