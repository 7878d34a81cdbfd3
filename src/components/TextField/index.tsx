import type { ReactNode, Ref } from 'react';
import {
  type StyleProp,
  StyleSheet,
  TextInput,
  type TextInputProps,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import { useFieldFocus } from '@/components/KeyboardAwareScrollForm';
import { useGlobalStore } from '@/stores/global';

export interface TextFieldProps extends Omit<TextInputProps, 'style'> {
  ref?: Ref<TextInput>;
  /** Stands before the text. */
  prefix?: ReactNode;
  /** Stands after the text, such as a unit or a button. */
  suffix?: ReactNode;
  disabled?: boolean;
  /** Of the box that holds prefix, text and suffix. */
  style?: StyleProp<ViewStyle>;
  inputStyle?: StyleProp<TextStyle>;
}

/** Must not be taken for a typed text. */
const placeholderColors = { light: '#B2B7BD', dark: '#74797D' };

/** Also for an icon before the text, and for other fields that wait for a choice. */
export const usePlaceholderColor = (): string => placeholderColors[useGlobalStore((state) => state.theme)];

/** The one text input, from which the themed inputs are made. */
export function TextField({
  prefix,
  suffix,
  disabled = false,
  style,
  inputStyle,
  onFocus,
  onBlur,
  placeholder,
  ...rest
}: TextFieldProps) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <View style={[styles.box, style]}>
      {prefix}
      <TextInput
        accessibilityLabel={placeholder}
        editable={!disabled}
        placeholder={placeholder}
        placeholderTextColor={usePlaceholderColor()}
        returnKeyType="done"
        selectionColor={colors.primary}
        {...rest}
        {...useFieldFocus({ onFocus, onBlur, multiline: rest.multiline })}
        style={[styles.input, { color: disabled ? colors.textTertiary : colors.textSecondary }, inputStyle]}
      />
      {suffix}
    </View>
  );
}

const styles = StyleSheet.create({
  box: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  // fills the box, so that a press anywhere in it brings up the keyboard; the caret shows the focus, not a browser's ring
  input: {
    flex: 1,
    alignSelf: 'stretch',
    minWidth: 0,
    padding: 0, // Android has some of its own
    fontSize: 14,
    outlineWidth: 0,
    outlineStyle: 'solid',
  },
});
