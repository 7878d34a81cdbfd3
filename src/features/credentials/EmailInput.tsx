import { CustomInput, type CustomInputProps } from '@/components/CustomInput';
import { SavedLoginKey } from './SavedLoginKey';

interface EmailInputProps
  extends Pick<CustomInputProps, 'inputRef' | 'returnKeyType' | 'submitBehavior' | 'onSubmitEditing'> {
  value: string;
  onChange: (email: string) => void;
  onBlur?: () => void;
  /** Receives the password of a saved login that the user has picked. */
  onPasswordFill?: (password: string) => void;
  showSavedLoginPicker?: boolean;
  /** The gap below. */
  mb?: number;
}

/** Takes an e-mail address, or fills in a saved one. */
export function EmailInput({
  value,
  onChange,
  onPasswordFill,
  showSavedLoginPicker = true,
  mb = 16,
  ...rest
}: EmailInputProps) {
  return (
    <CustomInput
      name="mail"
      value={value}
      onChangeText={(text) => onChange(text.trim())} // keyboards add a blank to a word they complete
      placeholder="请输入邮箱地址"
      keyboardType="email-address"
      autoCapitalize="none"
      autoCorrect={false}
      style={{ marginBottom: mb }}
      suffix={
        showSavedLoginPicker && (
          <SavedLoginKey
            type="email"
            onPick={(entry) => {
              onChange(entry.value);
              if (entry.password) onPasswordFill?.(entry.password);
            }}
          />
        )
      }
      {...rest}
    />
  );
}
