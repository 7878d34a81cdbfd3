import { AUTH, USER } from '@/services/transport/paths';
import { getFixed, post, postFixed } from './endpoint';
import type { ResultRecord } from './records';

export type Region = 'CN' | 'HK';

/** A login that succeeded has tokens; one that was refused has `msg`. Read it with `isTurnedAway`. */
export interface LoginAnswer extends ResultRecord {
  token?: string;
  refreshToken?: string;
  /** Epoch seconds, as is `refreshExpiredAt`. */
  expiredAt?: number;
  refreshExpiredAt?: number;
  /** Trade-account logins only: the account has no trade password yet. */
  payPasswordExpired?: boolean;
}

interface PasswordLogin {
  loginMethod: 'PASSWORD';
  password: string;
  imageCaptchaCode: string;
  imageCaptchaId: string;
}

/** Phone number, password and SMS code go out encrypted. */
export type PhoneLoginBody = { phoneNumber: string; region: Region; phoneInfo: string } & (
  | PasswordLogin
  | { loginMethod: 'SMS'; smsCaptchaCode: string; smsCaptchaId: string }
);

/** E-mail address, password and e-mail code go out encrypted. */
export type EmailLoginBody = { email: string; region: Region; phoneInfo: string } & (
  | PasswordLogin
  | { loginMethod: 'EMAIL'; emailCaptchaCode: string; emailCaptchaId: string }
);

/** The login name and the password go out encrypted; the other password fields repeat the encrypted text. */
export type RegisterBody = { password: string } & (
  | {
      registerMethod: 'Phone';
      mobilePhoneNumber: string;
      smsCaptchaId: string;
      smsCaptcha: string;
      phonePassword: string;
      phoneSurePassword: string;
    }
  | {
      registerMethod: 'Email';
      email: string;
      emailCaptchaId: string;
      emailCaptcha: string;
      emailPassword: string;
      emailSurePassword: string;
    }
);

/** `image` is a picture's source address, `uuid` goes back with the login as `imageCaptchaId`. */
export const getCaptchaImageApi = getFixed<{ image: string; uuid: string }>(`${AUTH}/auth/getCapthcaImage`, 'public');
export const loginApi = post<PhoneLoginBody, LoginAnswer>(`${AUTH}/auth/app_login`, 'public');
export const emailLoginApi = post<EmailLoginBody, LoginAnswer>(`${AUTH}/auth/app_login_email`, 'public');
/** Both values go out encrypted. */
export const trsLoginApi = post<{ username: string; password: string }, LoginAnswer>(
  `${AUTH}/auth/trs_login`,
  'public',
);
export const logoutApi = postFixed(`${AUTH}/logout`);

export const registerNewApi = post<RegisterBody, ResultRecord>(`${USER}/register`, 'public');
/** Whether the number, with its dialling code, is registered already. */
export const judgePhoneUsedApi = post<{ phone: string }, boolean>(`${AUTH}/sms/judgePhoneUsed`, 'public');
export const judgeEmailUsedApi = post<{ email: string }, boolean>(`${AUTH}/email/judgeEmailUsed`, 'public');
export const validatePhoneNumberApi = post<string, boolean>(`${AUTH}/phone/validate/:phone`, 'public', (phone) => ({
  at: { phone },
}));
