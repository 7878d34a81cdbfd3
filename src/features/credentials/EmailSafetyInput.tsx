import { EMAIL_CODE_LENGTH } from '@/config/buildSettings';
import {
  type CodeSender,
  emailMistake,
  requestEmailCode,
  type VerificationCodeType,
} from '@/services/credentials/requestCode';
import { CodeField } from './CodeField';
import type { CodeValue } from './codeValue';
import { useCodeRequest } from './useCodeRequest';

interface EmailSafetyInputProps {
  /** The address that the code is sent to. */
  email: string;
  type: VerificationCodeType;
  value: CodeValue;
  /**
   * Called with the changed values only: merge them into the latest state, since the code's id may arrive while the
   * user types.
   */
  onChange: (changes: Partial<CodeValue>) => void;
  /** Replaces the default request for a code; not for LOGIN, REGISTER and BIND. */
  onGetEmailCode?: CodeSender;
  /** The margin below. */
  mb?: number;
}

const labels = { get: '获取邮箱验证码', busy: '邮箱验证码发送中' };

/** The field for a code by e-mail, with the button that requests it. */
export function EmailSafetyInput({
  email,
  type,
  value,
  onChange,
  onGetEmailCode: send,
  mb = 16,
}: EmailSafetyInputProps) {
  const request = useCodeRequest(() => requestEmailCode(email, { type, send }), {
    contact: email,
    mistake: emailMistake(email),
    onChange,
  });
  return (
    <CodeField
      value={value}
      onChange={onChange}
      request={request}
      testID="auth.email.safety"
      labels={labels}
      maxLength={EMAIL_CODE_LENGTH}
      mb={mb}
    />
  );
}
