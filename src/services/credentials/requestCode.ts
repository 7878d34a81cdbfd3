import { judgeEmailUsedApi, judgePhoneUsedApi } from '@/services/http/api/authentication';
import type { BusinessType } from '@/services/http/api/security';
import {
  type CodeAnswer,
  getPhoneCodeApi,
  getPhoneVerifyCodeApi,
  sendEmailCaptchaApi,
} from '@/services/http/api/verification';
import type { ApiResult } from '@/services/http/types';
import { sessionNumber } from '@/services/session';
import { readCodeResult } from './codeAnswer';
import { validateEmail } from './email';
import { fullNumber, type PhoneNumber, regionOf, validatePhoneNumber } from './phoneNumber';

/** What a verification code is for. */
export type VerificationCodeType = 'LOGIN' | 'REGISTER' | 'BIND' | 'OTHER' | 'CHANGE_PAY_PASSWORD' | BusinessType;

/**
 * A screen's own request for a code, in place of the usual one. `captchaId` is that of the solved slider captcha, ''
 * when none was shown.
 */
export type CodeSender = (captchaId: string) => Promise<ApiResult<CodeAnswer>>;

export interface CodeRequest {
  type: VerificationCodeType;
  /** In place of the usual request; not for LOGIN, REGISTER and BIND. */
  send?: CodeSender;
}

/** The ways in which codes by SMS and by e-mail differ. */
interface Channel {
  subject: '手机号' | '邮箱';
  isRegistered: () => Promise<ApiResult<boolean>>;
  /** Whether to send a code even when the server couldn't say whether the contact is registered. */
  sendsUnchecked: boolean;
  /** Resolves to null when the user closes the slider. */
  solveCaptcha?: () => Promise<string | null>;
  send: CodeSender;
  idName: 'smsCaptchaId' | 'emailCaptchaId';
}

export type CodeOutcome =
  | { id: string }
  /** `notRegistered`: no user has this phone number or address. */
  | { refusal: string; notRegistered?: boolean }
  /** No code was sent, and the user knows why. */
  | null;

/** Sends a code by SMS to a valid phone number. `solveCaptcha` shows the slider, for the kinds of codes that need it. */
export function requestSmsCode(
  phone: PhoneNumber,
  { type, send }: CodeRequest,
  solveCaptcha?: () => Promise<string | null>,
): Promise<CodeOutcome> {
  const phoneNumber = fullNumber(phone);
  return request(type, {
    subject: '手机号',
    isRegistered: () => judgePhoneUsedApi({ phone: phoneNumber }),
    sendsUnchecked: true,
    solveCaptcha,
    send: (smsCaptchaId) => {
      if (type === 'LOGIN' || type === 'REGISTER' || type === 'BIND') {
        return getPhoneCodeApi({ type, phoneNumber, region: regionOf(phone), smsCaptchaId });
      }
      return send ? send(smsCaptchaId) : getPhoneVerifyCodeApi({ type: verifiedPurpose(type) });
    },
    idName: 'smsCaptchaId',
  });
}

/** Sends a code to a valid e-mail address. */
export function requestEmailCode(email: string, { type, send }: CodeRequest): Promise<CodeOutcome> {
  const isPublic = type === 'LOGIN' || type === 'REGISTER' || type === 'BIND';
  return request(type, {
    subject: '邮箱',
    isRegistered: () => judgeEmailUsedApi({ email }),
    sendsUnchecked: !isPublic,
    send: send && !isPublic ? send : () => sendEmailCaptchaApi({ email, type }),
    idName: 'emailCaptchaId',
  });
}

async function request(type: VerificationCodeType, channel: Channel): Promise<CodeOutcome> {
  const session = sessionNumber();
  if (type !== 'BIND') {
    const check = await channel.isRegistered();
    // an empty response to a registration means that nobody is known by this contact
    const isRegistered = type === 'REGISTER' && check.isEmpty ? false : check.data;
    if (typeof isRegistered !== 'boolean' && !channel.sendsUnchecked) {
      return check.success || check.noToastShown ? { refusal: '发送失败，请重试' } : null;
    }
    if (type === 'REGISTER' && isRegistered === true) return { refusal: `${channel.subject}已经注册` };
    if (type !== 'REGISTER' && isRegistered === false) {
      return { refusal: `${channel.subject}未注册`, notRegistered: true };
    }
  }
  const captchaId = channel.solveCaptcha ? await channel.solveCaptcha() : '';
  if (captchaId === null || session !== sessionNumber()) return null;
  return readCodeResult(await channel.send(captchaId), channel.idName);
}

/** The validation message of a phone number; null when a code can be sent there. */
export function phoneMistake(phone: PhoneNumber): string | null {
  if (!phone.phoneNumber) return '手机号不能为空';
  return validatePhoneNumber(phone) ? null : '手机号格式错误';
}

/** The same for an e-mail address. */
export function emailMistake(email: string): string | null {
  if (!email) return '邮箱地址不能为空';
  return validateEmail(email) ? null : '邮箱格式错误';
}

/** By SMS to the user's own phone, the login passwords of trade accounts have the same purpose as that of the app. */
const verifiedPurpose = (type: VerificationCodeType) =>
  type === 'CHANGE_TRS_LOGIN_PASSWORD' || type === 'CHANGE_OPTION_LOGIN_PASSWORD' ? 'CHANGE_PASSWORD' : type;
