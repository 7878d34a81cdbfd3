import { AUTH } from '@/services/transport/paths';
import type { Region } from './authentication';
import { post, postFixed } from './endpoint';
import type { ResultRecord } from './records';
import type { BusinessType } from './security';

interface CodeRecord extends ResultRecord {
  /** The id of the code that was sent; it goes back with the code. */
  smsCaptchaId?: string | null;
  emailCaptchaId?: string | null;
  success?: boolean | null;
  status?: number | null;
  message?: string | null;
}

/** Some calls put all of it one level further inside. */
export interface CodeAnswer extends CodeRecord {
  error?: string | null;
  data?: CodeRecord | null;
}

/** What a second factor is for. */
export type TfaPurpose = 'TRS_CREATE_ACCOUNT' | 'EARLY_TERMINATION';

export type CodePurpose = 'LOGIN' | 'REGISTER' | 'BIND' | 'CHANGE_PAY_PASSWORD' | 'OTHER' | BusinessType | TfaPurpose;

/** `token` is the second-factor token. */
export interface TfaTokenAnswer extends ResultRecord {
  token?: string;
}

// The slider that must be solved before some codes are sent

export interface CaptchaChallenge {
  id: string;
  /** Sources of the picture with the gap, and of the piece that fits it. */
  backgroundImage: string;
  templateImage: string;
  backgroundImageWidth?: number;
  backgroundImageHeight?: number;
  templateImageWidth?: number;
  templateImageHeight?: number;
  /** Opaque to the app; sent back unchanged. */
  data?: Record<string, unknown>;
}

/** One point of a drag, from where it began: whole pixels and milliseconds. */
export interface CaptchaTrackPoint {
  x: number;
  y: number;
  t: number;
  type: 'down' | 'move' | 'up';
}

/** How the slider was dragged. All sizes are those on the screen. */
export interface CaptchaCheckData {
  bgImageWidth: number;
  bgImageHeight: number;
  templateImageWidth: number;
  templateImageHeight: number;
  /** Epoch milliseconds. */
  startTime: number;
  stopTime: number;
  /** Where the piece was left, in fractions of a pixel. */
  left: number;
  top: 0;
  trackList: CaptchaTrackPoint[];
  data: Record<string, unknown>;
}

export const genCaptchaApi = postFixed<{ success: boolean; data?: CaptchaChallenge }>(
  `${AUTH}/captcha/genCaptcha`,
  'public',
);
export const checkCaptchaApi = post<{ id: string; data: CaptchaCheckData }, { success: boolean; msg?: string }>(
  `${AUTH}/captcha/check`,
  'public',
);

// Codes by SMS

/** `smsCaptchaId` is the id of a passed slider captcha. */
export const getPhoneCodeApi = post<
  { type: 'LOGIN' | 'REGISTER' | 'BIND'; phoneNumber: string; region: Region; smsCaptchaId?: string | null },
  CodeAnswer
>(`${AUTH}/sms/sendSmsCaptchaCode/:type`, 'public', ({ type, smsCaptchaId, ...body }) => ({
  at: { type },
  body: smsCaptchaId ? { ...body, smsCaptchaId } : body,
}));

/** An early termination names the trade account, when that is logged in. */
export const getCaptchaSmsApi = post<{ type: TfaPurpose; phoneNumber: string; region: Region }, CodeAnswer>(
  `${AUTH}/sms/captcha/sms/:type`,
  'either',
  ({ type, ...body }) => ({ at: { type }, body }),
);

/** The code goes to the user's own phone, whose number the server knows. */
export const getPhoneVerifyCodeApi = post<{ type: CodePurpose }, CodeAnswer>(
  `${AUTH}/smsVerification/sendSmsCaptchaCode/:type`,
  'capital',
  ({ type }) => ({ at: { type } }),
);

/** `userName` is the trade account's `partyName`. */
export const getSmsCodeForForgotTrsPasswordApi = post<
  { userName: string; businessType: 'CHANGE_PASSWORD'; smsCaptchaId: string },
  CodeAnswer
>(`${AUTH}/sms/trs-accounts/owner/sms-captcha`);

export const getCaptchaSmsCodeByForgotPasswordApi = post<
  { phoneNumber: string; businessType: 'CHANGE_PASSWORD'; smsCaptchaId: string },
  CodeAnswer
>(`${AUTH}/sms/capital-accounts/owner/sms-captcha`, 'public');

// Codes by e-mail

/** Three purposes have a spelling of their own in the path. */
const emailPurposes: Partial<Record<CodePurpose, string>> = { LOGIN: 'login', REGISTER: 'register', BIND: 'bind' };

export const sendEmailCaptchaApi = post<{ type: CodePurpose; email: string }, CodeAnswer>(
  `${AUTH}/email/sendVerificationCode/:purpose`,
  'public',
  ({ type, ...body }) => ({ at: { purpose: emailPurposes[type] ?? type }, body }),
);

/** Serves every purpose of a second factor, not only the one in its path. */
export const sendTfaEmailCaptchaApi = post<{ email: string }, CodeAnswer>(
  `${AUTH}/email/sendVerificationCodeByTfa/TRS_CREATE_ACCOUNT`,
);

// Second-factor tokens

export const getTfaTokenBySmsApi = post<
  { type: TfaPurpose; smsCaptchaId: string; smsCaptchaCode: string },
  TfaTokenAnswer
>(`${AUTH}/sms/getTfaTokenBySms/:type`, 'capital', ({ type, ...body }) => ({ at: { type }, body }));

/** Serves every purpose of a second factor, not only the one in its path. */
export const getTfaTokenByEmailApi = post<
  { email: string; emailCaptchaId: string; emailCaptchaCode: string },
  TfaTokenAnswer
>(`${AUTH}/email/getTfaTokenByEmail/TRS_CREATE_ACCOUNT`);

/** The trade password goes out encrypted. Without an account it is that of the capital accounts. */
export const getTfaTokenByPayPasswordApi = post<{ payPassword: string }, TfaTokenAnswer>(
  `${AUTH}/payPassword/getTfaTokenByPayPassword`,
  'either',
);

/** Only the server knows whether a second-factor token still holds. */
export const checkTfaValidApi = post<string, { existence?: boolean }>(
  `${AUTH}/payPassword/checkTfaValid`,
  'either',
  (token) => ({ body: { token } }),
);

/** `payPasswordEmpty` is true while the account has no trade password. */
export const checkTradePasswordNotExistApi = postFixed<ResultRecord & { payPasswordEmpty?: boolean; message?: string }>(
  `${AUTH}/payPassword/payPasswordEmpty`,
  'either',
);
