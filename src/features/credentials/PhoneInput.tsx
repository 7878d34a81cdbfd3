/*
 * Renders a phone number field whose value is kept by the parent, with a country code button in
 * front and a saved-login button behind. Typing, choosing a code and picking a saved login each
 * report just the parts they change through onChange. A picked login can also hand over its
 * password, marked with the number it belongs to. The only state held here is whether the code
 * list is open.
 */
import { useState } from 'react';
import { Keyboard, Pressable, StyleSheet, Text } from 'react-native';
import { CustomInput } from '@/components/CustomInput';
import { Icon } from '@/components/Icon';
import { SelectModal } from '@/components/SelectModal';
import { usePlaceholderColor } from '@/components/TextField';
import { countryList, fullNumber, type PhoneNumber } from '@/services/credentials/phoneNumber';
import { useGlobalStore } from '@/stores/global';
import { digitsIn } from '@/utils/number';
import type { PasswordEntry } from './filledPassword';
import { SavedLoginKey } from './SavedLoginKey';

interface PhoneInputProps {
  value: PhoneNumber;
  /** Called with the changed values only; merge them into the latest state. */
  onChange: (changes: Partial<PhoneNumber>) => void;
  onBlur?: () => void;
  /** Called with the password of a saved login that the user has chosen. */
  onPasswordFill?: (entry: PasswordEntry) => void;
  /**
   * True when omitted. With false the picker isn't mounted, so the login history isn't read for it
   * either.
   */
  showSavedLoginPicker?: boolean;
}

/** A phone-number field with the dialling code and a picker for saved logins. */
export function PhoneInput({ value, onChange, onBlur, onPasswordFill, showSavedLoginPicker = true }: PhoneInputProps) {
  return (
    <CustomInput
      prefix={<CountryCode value={value.countryCode} onChange={(countryCode) => onChange({ countryCode })} />}
      value={value.phoneNumber}
      onChangeText={(text) => onChange({ phoneNumber: digitsIn(text) })}
      onBlur={onBlur}
      placeholder="请输入手机号"
      keyboardType="number-pad"
      autoComplete="username"
      textContentType="username"
      suffix={
        showSavedLoginPicker && (
          <SavedLoginKey
            type="phone"
            onPick={({ countryCode = '+86', value: phoneNumber, password }) => {
              // Both parts go in one call, so the picked number is never paired with the previous
              // country code. An entry without a code counts as +86.
              onChange({ countryCode, phoneNumber });
              // Built from the picked entry, because `value` still holds the previous number in
              // this handler. passwordFor compares savedFor with the login name, so the password
              // stops counting once the number is edited.
              if (password) onPasswordFill?.({ password, savedFor: fullNumber({ countryCode, phoneNumber }) });
            }}
          />
        )
      }
    />
  );
}

function CountryCode({ value, onChange }: { value: string; onChange: (countryCode: string) => void }) {
  const colors = useGlobalStore((state) => state.colors);
  const [isOpen, setIsOpen] = useState(false);
  const open = () => {
    // The number field may still have the focus, and its keyboard would take up room that the list
    // needs.
    Keyboard.dismiss();
    setIsOpen(true);
  };
  return (
    <>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`国家或地区代码 ${value}`}
        onPress={open}
        style={({ pressed }) => [styles.country, pressed && styles.faded]}
      >
        <Icon name="phone" size={24} color={usePlaceholderColor()} />
        <Text numberOfLines={1} style={[styles.code, { color: colors.textSecondary }]}>
          {value}
        </Text>
        <Icon name="chevron-thin-down" size={14} color={colors.textInactive} />
      </Pressable>
      <SelectModal
        visible={isOpen}
        onClose={() => setIsOpen(false)}
        option={countryList}
        value={value}
        onChange={onChange}
      >
        {null}
      </SelectModal>
    </>
  );
}

const styles = StyleSheet.create({
  country: { flexDirection: 'row', alignItems: 'center', gap: 6, height: '100%' },
  code: { fontSize: 16 },
  faded: { opacity: 0.5 },
});
