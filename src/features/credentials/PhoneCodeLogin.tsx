import { View } from 'react-native';
import type { CodeSender, VerificationCodeType } from '@/services/credentials/requestCode';
import type { PhoneCodeValue } from './codeValue';
import { PhoneInput } from './PhoneInput';
import { SafetyInput } from './SafetyInput';

interface PhoneCodeLoginProps {
  type: VerificationCodeType;
  value: PhoneCodeValue;
  /** Called with the changed values only; merge them into the latest state. */
  onChange: (changes: Partial<PhoneCodeValue>) => void;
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
export function PhoneCodeLogin({
  type,
  value,
  onChange,
  onBlur,
  showSavedLoginPicker,
  ...codeProps
}: PhoneCodeLoginProps) {
  return (
    <View>
      <PhoneInput value={value} onChange={onChange} onBlur={onBlur} showSavedLoginPicker={showSavedLoginPicker} />
      <SafetyInput phone={value} type={type} value={value} onChange={onChange} {...codeProps} />
    </View>
  );
}
