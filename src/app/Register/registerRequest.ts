import { encryptFields } from '@/components/requests/encryptFields';
import type { CodeValue } from '@/features/credentials/useCodes';
import { loginNameOf } from '@/features/credentials/useContactValues';
import { findCodeMistake } from '@/features/credentials/useOwnContact';
import type { ContactKind } from '@/services/credentials/contactKind';
import type { NewPassword } from '@/services/credentials/newPassword';
import type { PhoneNumber } from '@/services/credentials/phoneNumber';
import { registerNewApi } from '@/services/http/api/authentication';
import type { ResultRecord } from '@/services/http/api/records';
import type { ApiResult } from '@/services/http/types';

/** The entries on each of the two tabs. */
export interface RegisterValues {
  phone: PhoneNumber & NewPassword;
  email: { email: string } & NewPassword;
}

/** The validation error of the login name or its code, if any. */
export function findContactMistake(
  kind: ContactKind,
  { phone, email }: RegisterValues,
  sentCode: CodeValue,
): string | null {
  if (kind === 'phone' && !phone.phoneNumber) return '手机号不能为空';
  if (kind === 'email' && !email.email) return '邮箱地址不能为空';
  return findCodeMistake('phone', sentCode); // the messages are the same for both kinds
}

/** Resolves to null when the password can't be encrypted, after a toast. */
export async function register(
  kind: ContactKind,
  values: RegisterValues,
  { code, codeId }: CodeValue,
): Promise<ApiResult<ResultRecord> | null> {
  const encrypted = await encryptFields({ name: loginNameOf(kind, values), password: values[kind].newPassword });
  if (!encrypted) return null;
  const { name, password } = encrypted;
  return kind === 'phone'
    ? registerNewApi({
        phonePassword: password,
        phoneSurePassword: password,
        mobilePhoneNumber: name,
        smsCaptchaId: codeId,
        smsCaptcha: code,
        registerMethod: 'Phone',
        password,
      })
    : registerNewApi({
        emailPassword: password,
        emailSurePassword: password,
        email: name,
        emailCaptchaId: codeId,
        emailCaptcha: code,
        registerMethod: 'Email',
        password,
      });
}
