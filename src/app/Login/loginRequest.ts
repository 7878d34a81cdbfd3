import { encryptFields } from '@/components/requests/encryptFields';
import { tellLoadFailure } from '@/components/requests/tellFailure';
import { DEVICE_INFO_STORAGE_KEY } from '@/config/storageKeys';
import type { PasswordEntry } from '@/features/credentials/filledPassword';
import type { CodeValue } from '@/features/credentials/useCodes';
import { loginNameOf } from '@/features/credentials/useContactValues';
import { findCodeMistake } from '@/features/credentials/useOwnContact';
import { getDeviceInfo } from '@/platform/deviceInfo';
import { storage } from '@/platform/storage';
import type { ContactKind } from '@/services/credentials/contactKind';
import { validateEmail } from '@/services/credentials/email';
import { type PhoneNumber, regionOf, validatePhoneNumber } from '@/services/credentials/phoneNumber';
import {
  emailLoginApi,
  judgeEmailUsedApi,
  judgePhoneUsedApi,
  type LoginAnswer,
  loginApi,
} from '@/services/http/api/authentication';
import type { ApiResult } from '@/services/http/types';

/** The kinds of login; the values are also the labels of the switch. */
export const LoginTypeEnum = { PASSWORD: '密码登录', CAPTCHA: '验证码登录' } as const;
export type LoginType = (typeof LoginTypeEnum)[keyof typeof LoginTypeEnum];

type TabValue = PasswordEntry & { loginType: LoginType };

/** The entries on each of the two tabs. */
export interface LoginValues {
  phone: PhoneNumber & TabValue;
  email: { email: string } & TabValue;
}

/** What the customer proves their identity with: the password and the image captcha, or the verification code. */
export interface LoginProof {
  loginType: LoginType;
  password: string;
  captcha: { uuid: string; code: string };
  sentCode: CodeValue;
}

/** Whether the login name is registered. "unknown" after an error toast when the request fails. */
export async function askRegistration(kind: ContactKind, values: LoginValues): Promise<boolean | 'unknown'> {
  const name = loginNameOf(kind, values);
  const result = kind === 'phone' ? await judgePhoneUsedApi({ phone: name }) : await judgeEmailUsedApi({ email: name });
  if (typeof result.data === 'boolean') return result.data;
  tellLoadFailure(result, '网络错误，请稍后重试~');
  return 'unknown';
}

/** The validation message for the login name; null when it is valid. */
export const findNameMistake = (kind: ContactKind, values: LoginValues): string | null =>
  kind === 'phone' ? phoneMistake(values.phone) : emailMistake(values.email);

/** The validation message for password or code; null when the login can be sent. */
export function findProofMistake({ loginType, password, captcha, sentCode }: LoginProof): string | null {
  if (loginType === LoginTypeEnum.CAPTCHA) return findCodeMistake('phone', sentCode); // the same messages on both tabs
  if (!password) return '请输入密码';
  return captcha.code ? null : '请输入验证码';
}

function phoneMistake(phone: PhoneNumber): string | null {
  if (!validatePhoneNumber(phone)) return '请输入正确的手机号';
  return phone.phoneNumber ? null : '手机号不能为空'; // reached only for countries whose number format is unknown
}

function emailMistake({ email }: LoginValues['email']): string | null {
  if (!email) return '请输入邮箱地址';
  return validateEmail(email) ? null : '请输入正确的邮箱地址';
}

/** Sends the login. Resolves to null when the password can't be encrypted, after a toast. */
export async function sendLogin(
  kind: ContactKind,
  values: LoginValues,
  { loginType, password, captcha, sentCode }: LoginProof,
): Promise<ApiResult<LoginAnswer> | null> {
  const byPassword = loginType === LoginTypeEnum.PASSWORD;
  const encrypted = await encryptFields({
    name: loginNameOf(kind, values),
    secret: byPassword ? password : sentCode.code,
  });
  if (!encrypted) return null;

  const { name, secret } = encrypted;
  const { uuid: imageCaptchaId, code: imageCaptchaCode } = captcha;
  const proof = { loginMethod: 'PASSWORD', password: secret, imageCaptchaCode, imageCaptchaId } as const;
  const phoneInfo = JSON.stringify(getDeviceInfo());
  storage
    .setItem(DEVICE_INFO_STORAGE_KEY, phoneInfo)
    .catch((error) => console.warn('The device was not noted:', error));
  if (kind === 'phone') {
    const smsProof = { loginMethod: 'SMS', smsCaptchaCode: secret, smsCaptchaId: sentCode.codeId } as const;
    return loginApi({
      phoneNumber: name,
      region: regionOf(values.phone),
      ...(byPassword ? proof : smsProof),
      phoneInfo,
    });
  }
  const emailProof = { loginMethod: 'EMAIL', emailCaptchaCode: secret, emailCaptchaId: sentCode.codeId } as const;
  return emailLoginApi({ email: name, region: 'CN', ...(byPassword ? proof : emailProof), phoneInfo });
}
