/*
 * Edits a new password and its repetition, both of which are owned by the parent. Each keystroke
 * sends back the one value that changed, and the remarks are worked out again from the resulting
 * props. Login passwords get a list of rules with their status, while trade passwords get a number
 * pad and a single remark on the format. Submitting the first field moves the focus to the second.
 */
import { useRef, useState } from 'react';
import { StyleSheet, Text, type TextInput, View } from 'react-native';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Icon } from '@/components/Icon';
import { globalColor } from '@/components/styles';
import {
  isMistyped,
  isTradePassword,
  type NewPassword,
  PASSWORDS_DIFFER,
  validatePassword,
} from '@/services/credentials/newPassword';
import { useGlobalStore } from '@/stores/global';
import { toHalfWidth } from '@/utils/number';
import { PasswordInput } from './PasswordInput';

/**
 * The flag `isTradePassword` is called `isForTrade` inside the component, because the imported
 * function of the same name checks the password itself.
 */
interface NewPasswordFieldsProps {
  value: NewPassword;
  /** Called with the changed values only; merge them into the latest state. */
  onChange: (changes: Partial<NewPassword>) => void;
  /** A trade password has six digits. */
  isTradePassword?: boolean;
  /**
   * Applies to the first field; the repetition has a fixed text.
   */
  placeholder?: string;
}

/** Two fields for a new password, with validation while the user types. */
export function NewPasswordFields({
  value,
  onChange,
  isTradePassword: isForTrade = false,
  placeholder = isForTrade ? '请输入新的交易密码' : '请输入新的登录密码',
}: NewPasswordFieldsProps) {
  const confirmation = useRef<TextInput>(null);
  // Used for trade passwords alone, where one eye icon shows or hides both fields. For login
  // passwords each field keeps this state itself.
  const [isShown, setIsShown] = useState(false);
  // Holds back the remark on the format until the first keystroke, so that an untouched form shows
  // no error. It stays true even if the field is emptied again.
  const [hasBegun, setHasBegun] = useState(false);
  // Spread last into both fields. The empty object leaves `isShown` undefined, which makes
  // `PasswordInput` fall back to its own state.
  const shared = isForTrade ? ({ keyboardType: 'number-pad', isShown, onShownChange: setIsShown } as const) : {};
  // Full-width digits from a Chinese or Japanese keyboard become plain ones, so １２３４５６ is stored
  // as 123456. Login passwords are kept exactly as typed.
  const read = (text: string) => (isForTrade ? toHalfWidth(text) : text);
  return (
    <>
      <PasswordInput
        value={value.newPassword}
        onChangeText={(text) => {
          setHasBegun(true);
          onChange({ newPassword: read(text) });
        }}
        placeholder={placeholder}
        autoComplete="new-password"
        returnKeyType="next"
        submitBehavior="submit"
        onSubmitEditing={() => confirmation.current?.focus()}
        {...shared}
      />
      {!isForTrade && <RuleList password={value.newPassword} />}
      {isForTrade && hasBegun && !isTradePassword(value.newPassword) && (
        <Remark text="密码格式为 6 位数字" color="#ff4200" />
      )}
      <PasswordInput
        inputRef={confirmation}
        value={value.surePassword}
        onChangeText={(text) => onChange({ surePassword: read(text) })}
        placeholder={isForTrade ? '请再次输入交易密码' : '请再次输入登录密码'}
        autoComplete="new-password"
        {...shared}
      />
      {isMistyped(value) && <Remark text={PASSWORDS_DIFFER} />}
    </>
  );
}

/** Shown until all rules are met. */
function RuleList({ password }: { password: string }) {
  const color = useGlobalStore((state) => state.colors.textSecondary);
  const quietColor = useQuietColor();
  const rules = Object.values(validatePassword(password));
  // Nothing is shown for an empty password either, so the list appears with the first character
  // and goes away once the last rule is met.
  if (!password || rules.every(({ status }) => status)) return null;
  return (
    <View accessibilityLiveRegion="polite" style={styles.remark}>
      <Text style={[styles.text, { color: quietColor }]}>密码规则：</Text>
      {rules.map(({ status, msg }) => (
        <View key={msg} style={styles.rule}>
          <Icon
            name={status ? 'check-circle' : 'close-circle'}
            size={16}
            color={(status ? globalColor.down : globalColor.up).color}
          />
          <Text style={[styles.text, { color }]}>{msg}</Text>
        </View>
      ))}
    </View>
  );
}

/**
 * Uses the error colour of the theme unless the caller passes its own. Screen readers announce it
 * when it appears.
 */
function Remark({ text, color }: { text: string; color?: string }) {
  const errorColor = useGlobalStore((state) => state.colors.error);
  return (
    <Text accessibilityLiveRegion="polite" style={[styles.remark, styles.text, { color: color ?? errorColor }]}>
      {text}
    </Text>
  );
}

const styles = StyleSheet.create({
  // closer to the field above
  remark: { gap: 4, marginTop: -8, marginBottom: 16, paddingHorizontal: 12 },
  rule: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  text: { flexShrink: 1, fontSize: 13, lineHeight: 20 },
});
