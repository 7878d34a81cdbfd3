/*
 * Checks and sends the request behind the password reset. The page calls findMistake first and
 * resetPassword only when that returns null, because resetPassword itself validates nothing. Both
 * take the same form and use its kind to choose between the phone and the email branch.
 */
import { encryptFields } from '@/components/requests/encryptFields';
import type { CodeValue } from '@/features/credentials/useCodes';
import { findCodeMistake } from '@/features/credentials/useOwnContact';
import type { ContactKind } from '@/services/credentials/contactKind';
import { findRuleMistake, type NewPassword } from '@/services/credentials/newPassword';
import type { PhoneNumber } from '@/services/credentials/phoneNumber';
import {
  type PasswordAnswer,
  resetCapitalPasswordApi,
  resetCapitalPasswordByEmailApi,
} from '@/services/http/api/security';
import type { ApiResult } from '@/services/http/types';

export interface ResetForm {
  /** The contact that receives the verification code. */
  kind: ContactKind;
  /**
   * Both contacts are present whatever the kind is; only the one that matches it is checked and
   * sent.
   */
  phone: PhoneNumber;
  email: string;
  sentCode: CodeValue;
  passwords: NewPassword;
}

/** The first validation error once both passwords are typed. */
export function findMistake({ kind, phone, email, sentCode, passwords }: ResetForm): string | null {
  if (kind === 'phone' && !phone.phoneNumber) return '请先输入手机号';
  if (kind === 'email' && !email) return '请先输入邮箱';
  // The code is judged before the password rules, so with both wrong the customer first hears
  // about the code.
  return findCodeMistake(kind, sentCode) ?? findRuleMistake(passwords);
}

/** Resolves to null when the password can't be encrypted, after a toast. */
export async function resetPassword({
  kind,
  phone,
  email,
  sentCode: { code, codeId },
  passwords,
}: ResetForm): Promise<ApiResult<PasswordAnswer> | null> {
  // Only the new password needs encryption. Without a result nothing is sent, so the password
  // never leaves in another form from here.
  const encrypted = await encryptFields({ newPassword: passwords.newPassword });
  if (!encrypted) return null;
  // "as const" keeps businessType a literal type instead of a plain string.
  const shared = { ...encrypted, businessType: 'CHANGE_PASSWORD' } as const;
  // The same code and codeId go out under different field names for each endpoint.
  return kind === 'phone'
    ? resetCapitalPasswordApi({
        ...shared,
        phone: phone.phoneNumber,
        smsCaptchaId: codeId,
        smsCaptchaCode: code,
      })
    : resetCapitalPasswordByEmailApi({
        ...shared,
        email,
        emailCaptchaId: codeId,
        emailCaptchaCode: code,
      });
}
