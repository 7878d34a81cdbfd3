import { MANAGER_V1, USER } from '@/services/transport/paths';
import { post, postChange, postFixed } from './endpoint';
import type { ResultRecord } from './records';

/** Which password a call is about. An app login has one, every account a login and a trade password. */
export const BusinessType = {
  CHANGE_PASSWORD: 'CHANGE_PASSWORD',
  CHANGE_CAPITAL_PASSWORD: 'CHANGE_CAPITAL_PASSWORD',
  CHANGE_TRS_PAY_PASSWORD: 'CHANGE_TRS_PAY_PASSWORD',
  CHANGE_TRS_LOGIN_PASSWORD: 'CHANGE_TRS_LOGIN_PASSWORD',
  CHANGE_OPTION_PAY_PASSWORD: 'CHANGE_OPTION_PAY_PASSWORD',
  CHANGE_OPTION_LOGIN_PASSWORD: 'CHANGE_OPTION_LOGIN_PASSWORD',
} as const;
export type BusinessType = keyof typeof BusinessType;

/** `subInfo` says how the owner can be reached; `mobileNo` has no dialling code. */
export interface PasswordAnswer extends ResultRecord {
  subInfo?: { email?: string; mobileNo?: string; region?: string };
}

/** Mind the two addresses: `loginEmail` is for the login, `email` for notices and statements. */
export interface UserProfile {
  username: string;
  name?: string;
  nameEn?: string;
  /** Without the dialling code; `fullMobilePhone` has it. */
  phoneNumber?: string;
  fullMobilePhone?: string;
  loginEmail?: string;
  email?: string;
}

// Passwords: the new one, and the user name where the call says so, go out encrypted.

/** Sets the first trade password or changes it. `username` names the account concerned. */
export const initTradePasswordApi = postChange<
  { payPassword: string; businessType?: BusinessType; username: string } & (
    | { smsCaptcha: string; smsCaptchaId: string }
    | { email: string; emailCaptcha: string; emailCaptchaId: string }
  ),
  ResultRecord
>(`${USER}/initPayPassword`, 'either');

export const editPasswordApi = post<
  {
    type: 'loginPassword';
    passwordNew: string;
    smsCaptcha: string;
    smsCaptchaId: string;
    businessType: BusinessType;
    username: string;
  },
  PasswordAnswer
>(`${USER}/password/changeBySms?type=:type`, 'either', ({ type, ...body }) => ({ at: { type }, body }));

interface PasswordByEmailBody {
  email: string;
  emailCaptchaId: string;
  emailCaptchaCode: string;
  newPassword: string;
  businessType: BusinessType;
  username?: string;
}

/** With an empty `newPassword` it only proves the e-mail code and yields a second-factor token. */
export const editPasswordByEmailApi = post<PasswordByEmailBody, PasswordAnswer & { token?: string }>(
  `${USER}/password/reset-by-email`,
  'either',
);

/** Resets the app's forgotten login password: the same path, but without a login. */
export const resetCapitalPasswordByEmailApi = post<PasswordByEmailBody, PasswordAnswer>(
  `${USER}/password/reset-by-email`,
  'public',
);

/** A trade account's login password, reset by the user who owns the account. `username` goes out encrypted. */
export const resetTrsPasswordApi = post<
  {
    username: string;
    newPassword: string;
    smsCaptchaId: string;
    smsCaptchaCode: string;
    businessType: 'CHANGE_TRS_LOGIN_PASSWORD';
  },
  PasswordAnswer
>(`${USER}/password/reset-by-sms`);

/** Resets the app's forgotten login password: the same path, but without a login. `phone` has no dialling code. */
export const resetCapitalPasswordApi = post<
  {
    phone: string;
    newPassword: string;
    smsCaptchaId: string;
    smsCaptchaCode: string;
    businessType: 'CHANGE_PASSWORD';
  },
  PasswordAnswer
>(`${USER}/password/reset-by-sms`, 'public');

// Bindings

/** `phone` has its dialling code. */
export const bindPhoneApi = post<{ phone: string; smsCaptchaCode: string; smsCaptchaId: string }, ResultRecord>(
  `${MANAGER_V1}/accountAndSecurity/bindPhone`,
);
export const bindLoginEmailApi = post<
  { loginEmail: string; emailCaptchaCode: string; emailCaptchaId: string },
  ResultRecord
>(`${MANAGER_V1}/accountAndSecurity/bindLoginEmail`);
export const bindNoticeEmailApi = post<
  { noticeEmail: string; emailCaptchaCode: string; emailCaptchaId: string },
  ResultRecord
>(`${MANAGER_V1}/accountAndSecurity/bindNoticeEmail`);

// The user

export const getUserInfoApi = postFixed<UserProfile & ResultRecord>(`${USER}/profile`);
/** Closes the app account and ends the login. */
export const unregisterApi = post<Record<string, never>, ResultRecord>(`${USER}/unregister`);
