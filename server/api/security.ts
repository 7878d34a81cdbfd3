/*
 * Changes passwords, binds phone numbers and addresses, and shows or closes the user's account.
 * Nearly every change needs a code, which `typedCode` reads from the body and `redeemCode` checks
 * against an address and a list of purposes. Password changes go through `provesOwner`, which
 * expects the code at the address already on file, while bindings go through `demandBindingCode`,
 * which expects it at the new one. The three routes for login passwords share
 * `changeLoginPassword`. Users and parties are changed in place, after all checks have passed.
 */
import type { BusinessType } from '@/services/http/api/security';
import { redeemCode } from '../codes';
import type { Context } from '../context';
import { type Party, splitPhone, type User } from '../directory';
import { isLoginPassword, isPayPassword, LOGIN_PASSWORD_RULE } from '../passwords';
import { MANAGER_V1, USER } from '../paths';
import { refuse } from '../refusal';
import { type Area, type Call, post } from '../route';

const BINDINGS = `${MANAGER_V1}/accountAndSecurity`;
/**
 * Returned as an ordinary answer with an `errorCode`, while the binding routes report a wrong code
 * through `refuse`.
 */
const WRONG_CODE = { errorCode: 1001, msg: '验证码错误' };

/** Any of these purposes is accepted for each change, since pages request codes under slightly different names. */
const CHANGE_PURPOSES = [
  'CHANGE_PASSWORD',
  'CHANGE_PAY_PASSWORD',
  'CHANGE_CAPITAL_PASSWORD',
  'CHANGE_TRS_LOGIN_PASSWORD',
  'CHANGE_TRS_PAY_PASSWORD',
  'CHANGE_OPTION_LOGIN_PASSWORD',
  'CHANGE_OPTION_PAY_PASSWORD',
];

interface SmsCode {
  smsCaptchaId?: string;
  smsCaptcha?: string;
  smsCaptchaCode?: string;
}

interface EmailCode {
  email?: string;
  emailCaptchaId?: string;
  emailCaptcha?: string;
  emailCaptchaCode?: string;
}

export const security: Area = {
  routes: [
    post<{ payPassword: string; username: string; businessType?: BusinessType } & SmsCode & EmailCode>(
      'either',
      `${USER}/initPayPassword`,
      ({ context, body, user }) => {
        const party = context.directory.ownParty(user, body.username);
        // The format is checked before the code is redeemed, so a password of the wrong form never
        // gets as far as `redeemCode`.
        if (!isPayPassword(body.payPassword)) return { errorCode: 1008, msg: '交易密码须为6位数字' };
        if (!provesOwner(context, user, body, CHANGE_PURPOSES)) return WRONG_CODE;
        party.payPassword = body.payPassword;
        // Second factors can be obtained with the pay password, so those the party already holds
        // are dropped together with the old one.
        context.sessions.dropSecondFactors(party);
        return { errorCode: 0 };
      },
      { encrypted: ['payPassword'] },
    ),

    post<{ passwordNew: string; businessType: BusinessType; username: string } & SmsCode>(
      'either',
      `${USER}/password/changeBySms`,
      ({ context, body, user }) => changeLoginPassword(context, { ...body, user, newPassword: body.passwordNew }),
      { encrypted: ['passwordNew'] },
    ),
    post<{ newPassword: string; businessType: BusinessType; username?: string } & EmailCode>(
      'optional',
      `${USER}/password/reset-by-email`,
      ({ context, body, login }) => {
        // A login decides who the user is; the address in the body is used only without one.
        const user = login?.user ?? context.directory.userByEmail(body.email);
        if (!user) return { errorCode: 1006, msg: '该邮箱尚未注册' };
        // The route has two uses. With a new password it changes the login password. Without one
        // it only checks the emailed code and returns a second factor, which needs a login because
        // the token belongs to a party.
        if (body.newPassword) return changeLoginPassword(context, { ...body, user });
        if (!login) return { errorCode: 1008, msg: LOGIN_PASSWORD_RULE };
        if (!provesOwner(context, user, body, CHANGE_PURPOSES)) return WRONG_CODE;
        // The second factor is for the trade account named in the body, or else for the account
        // that is logged in.
        const party = body.username ? context.directory.ownParty(user, body.username) : login.party;
        return { errorCode: 0, token: context.sessions.createSecondFactor(party, 'code') };
      },
      { encrypted: ['newPassword', 'username'] },
    ),
    post<{ phone?: string; username?: string; newPassword: string; businessType: BusinessType } & SmsCode>(
      'optional',
      `${USER}/password/reset-by-sms`,
      ({ context, body, login }) => {
        // The body has the number without its dialling code, so 13800138000 finds the user stored
        // with +8613800138000. Closed users are passed over, and the test of `body.phone` keeps a
        // request without a number from matching anyone.
        const user =
          login?.user ??
          context.directory.users.find(
            ({ phone, closed }) => !closed && !!body.phone && splitPhone(phone).number === body.phone,
          );
        if (!user) return { errorCode: 1006, msg: '该手机号尚未注册' };
        return changeLoginPassword(context, { ...body, user });
      },
      { encrypted: ['newPassword', 'username'] },
    ),

    post<{ phone: string } & SmsCode>('capital', `${BINDINGS}/bindPhone`, ({ context, body, user }) => {
      const owner = context.directory.userByPhone(body.phone);
      // Binding one's own present number again is allowed; only another user's is refused. This
      // comes before the code is redeemed.
      if (owner && owner !== user) refuse(400, '该手机号已被其他账号绑定');
      demandBindingCode(context, body, body.phone);
      user.phone = body.phone;
    }),
    post<{ loginEmail: string } & EmailCode>('capital', `${BINDINGS}/bindLoginEmail`, ({ context, body, user }) => {
      const owner = context.directory.userByEmail(body.loginEmail);
      if (owner && owner !== user) refuse(400, '该邮箱已被其他账号绑定');
      demandBindingCode(context, body, body.loginEmail);
      user.loginEmail = body.loginEmail;
    }),
    post<{ noticeEmail: string } & EmailCode>('capital', `${BINDINGS}/bindNoticeEmail`, ({ context, body, user }) => {
      // A notice address isn't compared with those of other users, so several may share one. The
      // code still has to come from that address.
      demandBindingCode(context, body, body.noticeEmail);
      user.noticeEmail = body.noticeEmail;
    }),

    post('capital', `${USER}/profile`, ({ user }) => profileOf(user)),
    post('capital', `${USER}/unregister`, ({ context, user }) => {
      // The user stays in the directory and is only marked, so lookups have to skip closed users
      // themselves, as the reset by text message does. Ending the sessions makes the logins still
      // open stop too.
      user.closed = true;
      context.sessions.endAll(user);
    }),
  ],
};

/** Mind the two addresses: `email` is the one for notices. */
const profileOf = ({ username, name, nameEn, phone = '', loginEmail = '', noticeEmail = '' }: User) => ({
  username,
  name,
  nameEn,
  phoneNumber: splitPhone(phone).number,
  fullMobilePhone: phone,
  loginEmail,
  email: noticeEmail,
});

interface LoginPasswordChange extends SmsCode, EmailCode {
  user: User;
  newPassword: string;
  businessType: BusinessType;
  /** The user's own name, or the `partyName` of a trade account. */
  username?: string;
}

/** The app login has one password, every trade account another. */
function changeLoginPassword(context: Context, change: LoginPasswordChange) {
  const { user, newPassword, businessType, username } = change;
  // Only the purpose CHANGE_PASSWORD means the app login. With CHANGE_TRS_LOGIN_PASSWORD and the
  // username trs800102, that trade account gets the new password and the app login keeps its own.
  const account: User | Party = businessType === 'CHANGE_PASSWORD' ? user : context.directory.ownParty(user, username);
  if (!isLoginPassword(newPassword)) return { errorCode: 1008, msg: LOGIN_PASSWORD_RULE };
  if (!provesOwner(context, user, change, CHANGE_PURPOSES)) return WRONG_CODE;
  account.password = newPassword;
  // Any dialling code other than +852 is reported as CN: +8613800138000 gives the number
  // 13800138000 and the region CN.
  const { diallingCode, number } = splitPhone(user.phone);
  return {
    errorCode: 0,
    subInfo: { email: user.loginEmail ?? '', mobileNo: number, region: diallingCode === '+852' ? 'HK' : 'CN' },
  };
}

/** The field for the code has two names, depending on the request. */
const typedCode = (body: SmsCode & EmailCode) =>
  body.smsCaptchaId
    ? ({ kind: 'sms', id: body.smsCaptchaId, code: body.smsCaptcha ?? body.smsCaptchaCode } as const)
    : ({ kind: 'email', id: body.emailCaptchaId, code: body.emailCaptcha ?? body.emailCaptchaCode } as const);

/** Whether the code was sent to the customer's own phone or login address. */
function provesOwner(context: Context, user: User, body: SmsCode & EmailCode, purposes: string[]) {
  // The presence of `smsCaptchaId` decides the kind, so a body with both ids is treated as a text
  // message.
  const typed = typedCode(body);
  // The target is taken from the stored user and never from the body; otherwise a code sent to any
  // phone would prove ownership.
  return !!redeemCode(context, typed, { to: typed.kind === 'sms' ? user.phone : user.loginEmail, purposes });
}

/** Requires a code that was sent to the number or address to be bound. */
function demandBindingCode(context: Call['context'], body: SmsCode & EmailCode, to: string) {
  // Here the target is the new number or address, since the user has to show that messages arrive
  // there.
  if (!redeemCode(context, typedCode(body), { to, purposes: ['BIND'] })) refuse(400, '验证码错误');
}
