import { type ReactNode, useState } from 'react';
import { Pressable, type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import { Icon } from '@/components/Icon';
import { groupDigits } from '@/components/Input/numberText';
import { globalFont } from '@/components/styles';
import { TextField } from '@/components/TextField';
import { useGlobalStore } from '@/stores/global';
import {
  cleanNumber,
  committedValue,
  isAtMax,
  isAtMin,
  type StepperRules,
  steppedValue,
  typedValue,
} from './stepperRules';

interface NumberStepperProps extends StepperRules {
  /** The accessibility label of the field, and part of those of its buttons. */
  label: string;
  /** A decimal text, '' for none. While the field has the focus, it shows the typed text instead. */
  value: string;
  /** Called with every new value, and whether it comes from a button. */
  onChange: (value: string, isByButton: boolean) => void;
  onFocus?: () => void;
  /** Called with the final value when the field is blurred. */
  onBlur?: (value: string) => void;
  placeholder?: string;
  disabled?: boolean;
  /** Whether a press into the field selects its text; otherwise the caret is put at the end. */
  selectTextOnFocus?: boolean;
  /** After the plus button, for example a unit. */
  suffix?: ReactNode;
  style?: StyleProp<ViewStyle>;
  inputStyle?: StyleProp<TextStyle>;
  /** For the two buttons, for example on a grey box. */
  handleStyle?: StyleProp<ViewStyle>;
}

/** A number field with a minus and a plus button, for prices, quantities and sizes. */
export function NumberStepper({
  label,
  value,
  onChange,
  onFocus,
  onBlur,
  placeholder,
  disabled = false,
  selectTextOnFocus = true,
  suffix,
  style,
  inputStyle,
  handleStyle,
  ...rules
}: NumberStepperProps) {
  const colors = useGlobalStore((state) => state.colors);
  /** The typed text, while the field has the focus. */
  const [typed, setTyped] = useState<string>();
  const [selection, setSelection] = useState<{ start: number; end: number }>();
  const text = typed ?? value;

  const begin = () => {
    onFocus?.();
    setTyped(value);
    setSelection({ start: selectTextOnFocus ? 0 : value.length, end: value.length });
  };
  const type = (entry: string) => {
    const kept = cleanNumber(entry, rules);
    setTyped(kept);
    setSelection(undefined);
    if (kept === typed) return;
    const reported = typedValue(kept, rules);
    if (reported !== null) onChange(reported, false);
  };
  const leave = () => {
    setTyped(undefined);
    setSelection(undefined);
    // An unchanged value is kept, even with more decimals than can be typed.
    const left = text === value && text !== '' ? value : committedValue(text, rules);
    if (left !== value) onChange(left, false);
    onBlur?.(left);
  };
  const press = (direction: 1 | -1) => {
    const next = steppedValue(text, direction, rules);
    if (typed !== undefined) setTyped(next);
    onChange(next, true);
  };

  return (
    <View style={[styles.row, style]}>
      <StepButton
        icon="minus"
        label={`减少${label}`}
        disabled={disabled || isAtMin(text, rules)}
        onPress={() => press(-1)}
        style={handleStyle}
      />
      <TextField
        value={typed ?? groupDigits(value)}
        onChangeText={type}
        selection={selection}
        onSelectionChange={() => setSelection(undefined)}
        onFocus={begin}
        onBlur={leave}
        disabled={disabled}
        accessibilityLabel={label}
        placeholder={placeholder || '请输入'}
        keyboardType="numeric"
        style={[styles.field, { backgroundColor: colors.inputBgColor }]}
        inputStyle={[
          styles.input,
          text !== '' && globalFont.numberMedium,
          { color: disabled ? colors.textTertiary : colors.text },
          inputStyle,
        ]}
      />
      <StepButton
        icon="plus"
        label={`增加${label}`}
        disabled={disabled || isAtMax(text, rules)}
        onPress={() => press(1)}
        style={handleStyle}
      />
      {suffix}
    </View>
  );
}

interface StepButtonProps {
  icon: 'plus' | 'minus';
  label: string;
  disabled: boolean;
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
}

function StepButton({ icon, label, disabled, onPress, style }: StepButtonProps) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <Pressable
      role="button"
      aria-label={label}
      disabled={disabled}
      hitSlop={8}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        { backgroundColor: colors.componentGrayBg },
        style,
        pressed && styles.pressed,
        disabled && styles.disabled,
      ]}
    >
      <Icon name={icon} size={16} color={disabled ? colors.textTertiary : colors.textSecondary} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  field: { flex: 1, height: 32, borderRadius: 6 },
  input: { textAlign: 'center' },
  button: { alignItems: 'center', justifyContent: 'center', width: 28, height: 28, borderRadius: 14 },
  pressed: { opacity: 0.45 },
  disabled: { opacity: 0.3 },
});
