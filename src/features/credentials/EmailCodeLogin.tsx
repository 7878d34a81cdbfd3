import { View } from 'react-native';
import type { VerificationCodeType } from '@/services/credentials/requestCode';
import type { EmailCodeValue } from './codeValue';
import { EmailInput } from './EmailInput';
import { EmailSafetyInput } from './EmailSafetyInput';

interface EmailCodeLoginProps {
  type: VerificationCodeType;
  value: EmailCodeValue;
  /** Called with the changed values only; merge them into the latest state. */
  onChange: (changes: Partial<EmailCodeValue>) => void;
  onBlur?: () => void;
  showSavedLoginPicker?: boolean;
  /** The margin below each of the two fields. */
  mb?: number;
}

/** The fields for an e-mail address and its verification code. */
export function EmailCodeLogin({ type, value, onChange, onBlur, showSavedLoginPicker, mb }: EmailCodeLoginProps) {
  return (
    <View>
      <EmailInput
        value={value.email}
        onChange={(email) => onChange({ email })}
        onBlur={onBlur}
        showSavedLoginPicker={showSavedLoginPicker}
        mb={mb}
      />
      <EmailSafetyInput email={value.email} type={type} value={value} onChange={onChange} mb={mb} />
    </View>
  );
}
