import { EMAIL_CODE_LENGTH } from '@/config/buildSettings';
import { type CodeSender, requestEmailCode, type VerificationCodeType } from '@/services/credentials/requestCode';
import { CodeField } from './CodeField';
import type { CodeValue } from './codeValue';
import { useCodeRequest } from './useCodeRequest';

interface EmailSafetyInputProps {
  /** Where the code goes. */
  email: string;
  type: VerificationCodeType;
  value: CodeValue;
  /** Receives what has changed: the code may arrive while the user types, so lay it over the latest value. */
  onChange: (changes: Partial<CodeValue>) => void;
  /** Sends the code in the screen's own way; not for LOGIN, REGISTER and BIND. */
  onGetEmailCode?: CodeSender;
  /** The gap below. */
  mb?: number;
}

const labels = { get: '获取邮箱验证码', busy: '邮箱验证码发送中' };

/** Sends a code by e-mail and takes it. */
export function EmailSafetyInput({
  email,
  type,
  value,
  onChange,
  onGetEmailCode: send,
  mb = 16,
}: EmailSafetyInputProps) {
  const request = useCodeRequest(() => requestEmailCode(email, { type, send }), {
    onSent: (codeId) => onChange({ codeId }),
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
