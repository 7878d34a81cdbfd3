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
import { readCodeAnswer } from './codeAnswer';
import { validateEmail } from './email';
import { fullNumber, type PhoneNumber, regionOf, validatePhoneNumber } from './phoneNumber';

/** What a verification code is for. */
export type VerificationCodeType = 'LOGIN' | 'REGISTER' | 'BIND' | 'OTHER' | 'CHANGE_PAY_PASSWORD' | BusinessType;

/** For kinds of codes that their screen sends in its own way. `captchaId` is that of the solved slider, if it was asked for. */
export type CodeSender = (captchaId: string) => Promise<ApiResult<CodeAnswer>>;

export interface CodeRequest {
  type: VerificationCodeType;
  /** In place of the usual request; not for LOGIN, REGISTER and BIND. */
  send?: CodeSender;
}

/** The ways in which codes by SMS and by e-mail differ. */
interface Channel {
  subject: '手机号' | '邮箱';
  /** What keeps the contact itself from getting a code. */
  mistake: string | null;
  isRegistered: () => Promise<ApiResult<boolean>>;
  /** Whether a code goes out although the server could not say who owns the contact. */
  sendsUnchecked: boolean;
  /** Resolves to null when the user gives up. */
  solveCaptcha?: () => Promise<string | null>;
  send: CodeSender;
  idName: 'smsCaptchaId' | 'emailCaptchaId';
}

export type CodeOutcome =
  | { id: string }
  /** `notRegistered`: the contact belongs to nobody yet. */
  | { refusal: string; notRegistered?: boolean }
  /** Nothing was sent, and the user knows why. */
  | null;

/** Sends a code by SMS. `solveCaptcha` shows the slider, for the kinds of codes that need it. */
export function requestSmsCode(
  phone: PhoneNumber,
  { type, send }: CodeRequest,
  solveCaptcha?: () => Promise<string | null>,
): Promise<CodeOutcome> {
  const phoneNumber = fullNumber(phone);
  return request(type, {
    subject: '手机号',
    mistake: phoneMistake(phone),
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

export function requestEmailCode(email: string, { type, send }: CodeRequest): Promise<CodeOutcome> {
  const isPublic = type === 'LOGIN' || type === 'REGISTER' || type === 'BIND';
  return request(type, {
    subject: '邮箱',
    mistake: emailMistake(email),
    isRegistered: () => judgeEmailUsedApi({ email }),
    sendsUnchecked: !isPublic,
    send: send && !isPublic ? send : () => sendEmailCaptchaApi({ email, type }),
    idName: 'emailCaptchaId',
  });
}

async function request(type: VerificationCodeType, channel: Channel): Promise<CodeOutcome> {
  const session = sessionNumber();
  if (channel.mistake) return { refusal: channel.mistake };
  if (type !== 'BIND') {
    const check = await channel.isRegistered();
    const { data: isRegistered } = check;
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
  const { data } = await channel.send(captchaId);
  return readCodeAnswer(data, channel.idName);
}

function phoneMistake(phone: PhoneNumber): string | null {
  if (!phone.phoneNumber) return '手机号不能为空';
  return validatePhoneNumber(phone) ? null : '手机号格式错误';
}

function emailMistake(email: string): string | null {
  if (!email) return '邮箱地址不能为空';
  return validateEmail(email) ? null : '邮箱格式错误';
}

/** The server knows one purpose for the login passwords of trade accounts when the code goes to the user's own phone. */
const verifiedPurpose = (type: VerificationCodeType) =>
  type === 'CHANGE_TRS_LOGIN_PASSWORD' || type === 'CHANGE_OPTION_LOGIN_PASSWORD' ? 'CHANGE_PASSWORD' : type;
