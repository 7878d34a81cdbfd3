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
import { useStandsStill } from '@/components/StandStill';
import { useGlobalStore } from '@/stores/global';
import { useCaret } from './useCaret';

export interface TextFieldProps extends Omit<TextInputProps, 'style'> {
  ref?: Ref<TextInput>;
  /** Before the text. */
  prefix?: ReactNode;
  /** After the text, such as a unit or a button. */
  suffix?: ReactNode;
  disabled?: boolean;
  /** The style of the box around prefix, text and suffix. */
  style?: StyleProp<ViewStyle>;
  inputStyle?: StyleProp<TextStyle>;
}

/** Clearly different from a typed text. */
const placeholderColors = { light: '#B2B7BD', dark: '#74797D' };

/** The colour of placeholders, also for the icon before the text and for fields that open a list. */
export const usePlaceholderColor = (): string => placeholderColors[useGlobalStore((state) => state.theme)];

/** In a browser, a press on a button beside the text would take the focus from the field. On the phone it doesn't. */
const keepFocus = {
  onMouseDown(event: MouseEvent) {
    if (!(event.target as HTMLElement).matches('input, textarea')) event.preventDefault();
  },
};

/** The basic text input, used by all themed inputs. */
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
  const isLocked = useStandsStill();
  return (
    <View {...keepFocus} style={[styles.box, style]}>
      {prefix}
      <TextInput
        accessibilityLabel={placeholder}
        editable={!disabled && !isLocked}
        placeholder={placeholder}
        placeholderTextColor={usePlaceholderColor()}
        returnKeyType="done"
        selectionColor={colors.primary}
        {...rest}
        onChangeText={isLocked ? undefined : rest.onChangeText} // password managers fill in locked fields, too
        {...useCaret(rest)}
        {...useFieldFocus({ onFocus, onBlur, multiline: rest.multiline })}
        style={[styles.input, { color: disabled ? colors.textTertiary : colors.textSecondary }, inputStyle]}
      />
      {suffix}
    </View>
  );
}

const styles = StyleSheet.create({
  box: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  // fills the box, so that a press anywhere in it focuses the field; no focus ring in a browser, since the caret is
  // enough
  input: {
    flex: 1,
    alignSelf: 'stretch',
    minWidth: 0,
    padding: 0, // removes Android's default padding
    fontSize: 14,
    outlineWidth: 0,
    outlineStyle: 'solid',
  },
});
