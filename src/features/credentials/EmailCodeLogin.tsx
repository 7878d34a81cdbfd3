import { View } from 'react-native';
import type { VerificationCodeType } from '@/services/credentials/requestCode';
import { EmailInput } from './EmailInput';
import { EmailSafetyInput } from './EmailSafetyInput';
import type { Codes } from './useCodes';

interface EmailCodeLoginProps {
  type: VerificationCodeType;
  email: string;
  onChange: (email: string) => void;
  codes: Codes;
  onBlur?: () => void;
  showSavedLoginPicker?: boolean;
  /** The margin below each of the two fields. */
  mb?: number;
}

/** The fields for an e-mail address and its verification code. */
export function EmailCodeLogin({ type, email, onChange, codes, mb, ...inputProps }: EmailCodeLoginProps) {
  return (
    <View>
      <EmailInput value={email} onChange={onChange} mb={mb} {...inputProps} />
      <EmailSafetyInput email={email} type={type} codes={codes} mb={mb} />
    </View>
  );
}
