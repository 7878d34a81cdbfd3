import { EMAIL_CODE_LENGTH } from '@/config/buildSettings';
import {
  type CodeSender,
  emailMistake,
  requestEmailCode,
  type VerificationCodeType,
} from '@/services/credentials/requestCode';
import { CodeField } from './CodeField';
import { useCodeRequest } from './useCodeRequest';
import type { Codes } from './useCodes';

interface EmailSafetyInputProps {
  /** The address that the code is sent to. */
  email: string;
  type: VerificationCodeType;
  codes: Codes;
  /** Replaces the default request for a code; not for LOGIN, REGISTER and BIND. */
  onGetEmailCode?: CodeSender;
  /** Only for LOGIN. */
  onNotRegistered?: () => void;
  /** The margin below. */
  mb?: number;
}

const labels = { get: '获取邮箱验证码', busy: '邮箱验证码发送中' };

/** The field for a code by e-mail, with the button that requests it. */
export function EmailSafetyInput({
  email,
  type,
  codes,
  onGetEmailCode: send,
  onNotRegistered,
  mb = 16,
}: EmailSafetyInputProps) {
  const request = useCodeRequest(() => requestEmailCode(email, { type, send }), {
    type,
    contact: email,
    mistake: emailMistake(email),
    codes,
    onNotRegistered: type === 'LOGIN' ? onNotRegistered : undefined,
  });
  return (
    <CodeField request={request} testID="auth.email.safety" labels={labels} maxLength={EMAIL_CODE_LENGTH} mb={mb} />
  );
}
