import { View } from 'react-native';
import type { CodeSender, VerificationCodeType } from '@/services/credentials/requestCode';
import type { PhoneCodeValue } from './codeValue';
import { PhoneInput } from './PhoneInput';
import { SafetyInput } from './SafetyInput';

interface PhoneCodeLoginProps {
  type: VerificationCodeType;
  value: PhoneCodeValue;
  /** Receives what has changed, to be laid over the latest value. */
  onChange: (changes: Partial<PhoneCodeValue>) => void;
  onBlur?: () => void;
  onPhoneNotRegister?: () => void;
  /** Sends the code in the screen's own way. */
  onGetSmsCode?: CodeSender;
  enableCaptcha?: boolean;
  showSavedLoginPicker?: boolean;
  /** The gap below. */
  mb?: number;
}

/** A phone number and the code that proves it. */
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
