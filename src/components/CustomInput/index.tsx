import type { Ref } from 'react';
import { type StyleProp, StyleSheet, type TextInput, View, type ViewStyle } from 'react-native';
import { Icon, type IconName } from '@/components/Icon';
import { TextField, type TextFieldProps, usePlaceholderColor } from '@/components/TextField';
import { useGlobalStore } from '@/stores/global';

export interface CustomInputProps extends Omit<TextFieldProps, 'ref'> {
  /** The icon before the text, unless `prefix` is given. */
  name?: IconName;
  inputRef?: Ref<TextInput>;
  /** Applied to the box; `style` to its outer frame. */
  containerStyle?: StyleProp<ViewStyle>;
}

/** The text field of the login and security forms. */
export function CustomInput({ name, prefix, inputRef, style, containerStyle, inputStyle, ...rest }: CustomInputProps) {
  const colors = useGlobalStore((state) => state.colors);
  const placeholderColor = usePlaceholderColor();
  return (
    <View style={[styles.frame, style]}>
      <TextField
        ref={inputRef}
        prefix={prefix ?? (name && <Icon name={name} size={24} color={placeholderColor} />)}
        style={[styles.box, { backgroundColor: colors.secondBackground }, containerStyle]}
        inputStyle={[styles.text, inputStyle]}
        {...rest}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { marginBottom: 16, marginLeft: 0, borderRadius: 8, overflow: 'hidden' },
  box: { height: 48, paddingHorizontal: 12 },
  text: { fontSize: 16 },
});
