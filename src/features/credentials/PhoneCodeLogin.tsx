import { View } from 'react-native';
import type { PhoneNumber } from '@/services/credentials/phoneNumber';
import type { CodeSender, VerificationCodeType } from '@/services/credentials/requestCode';
import { PhoneInput } from './PhoneInput';
import { SafetyInput } from './SafetyInput';
import type { Codes } from './useCodes';

interface PhoneCodeLoginProps {
  type: VerificationCodeType;
  value: PhoneNumber;
  /** Called with the changed values only; merge them into the latest state. */
  onChange: (changes: Partial<PhoneNumber>) => void;
  codes: Codes;
  onBlur?: () => void;
  onPhoneNotRegister?: () => void;
  /** Replaces the default request for a code. */
  onGetSmsCode?: CodeSender;
  enableCaptcha?: boolean;
  showSavedLoginPicker?: boolean;
  /** The margin below. */
  mb?: number;
}

/** The fields for a phone number and its verification code. */
export function PhoneCodeLogin({ value, onChange, onBlur, showSavedLoginPicker, ...codeProps }: PhoneCodeLoginProps) {
  return (
    <View>
      <PhoneInput value={value} onChange={onChange} onBlur={onBlur} showSavedLoginPicker={showSavedLoginPicker} />
      <SafetyInput phone={value} {...codeProps} />
    </View>
  );
}
