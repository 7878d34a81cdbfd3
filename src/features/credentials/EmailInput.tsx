import { CustomInput, type CustomInputProps } from '@/components/CustomInput';
import type { PasswordEntry } from './filledPassword';
import { SavedLoginKey } from './SavedLoginKey';

interface EmailInputProps
  extends Pick<CustomInputProps, 'inputRef' | 'returnKeyType' | 'submitBehavior' | 'onSubmitEditing'> {
  value: string;
  onChange: (email: string) => void;
  onBlur?: () => void;
  /** Called with the password of a saved login that the user has chosen. */
  onPasswordFill?: (entry: PasswordEntry) => void;
  showSavedLoginPicker?: boolean;
  /** The margin below. */
  mb?: number;
}

/** An e-mail field with a picker for saved logins. */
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
      onChangeText={(text) => onChange(text.trim())} // keyboards add a space to a word they complete
      placeholder="请输入邮箱地址"
      keyboardType="email-address"
      autoCapitalize="none"
      autoCorrect={false}
      style={{ marginBottom: mb }}
      suffix={
        showSavedLoginPicker && (
          <SavedLoginKey
            type="email"
            onPick={({ value: email, password }) => {
              onChange(email);
              if (password) onPasswordFill?.({ password, savedFor: email });
            }}
          />
        )
      }
      {...rest}
    />
  );
}
