import { StyleSheet } from 'react-native';
import { TextField, type TextFieldProps } from '@/components/TextField';
import { useGlobalStore } from '@/stores/global';
import { groupDigits, plainNumber } from './numberText';

export interface InputProps extends Omit<TextFieldProps, 'value' | 'onChange' | 'onChangeText' | 'keyboardType'> {
  /** "number" shows thousands separators, and reports the digits with at most one decimal point. */
  type?: 'number' | 'text';
  value?: string | number | null;
  onChange?: (text: string) => void;
  /** False: the field is a filled box. */
  isSimple?: boolean;
}

/** The themed text field of the forms. A controlled component: the parent has the value. */
export function Input({ type, value, onChange, isSimple = true, inputStyle, style, ...rest }: InputProps) {
  const colors = useGlobalStore((state) => state.colors);
  const isNumber = type === 'number';
  const text = value == null ? '' : String(value);
  const read = (typed: string) => (isNumber ? (plainNumber(typed) ?? text) : typed);
  return (
    <TextField
      {...rest}
      value={isNumber ? groupDigits(text) : text}
      onChange={(event) => onChange?.(read(event.nativeEvent.text))}
      keyboardType={isNumber ? 'numeric' : 'default'}
      returnKeyType="done"
      style={[!isSimple && [styles.box, { backgroundColor: colors.inputBgColor }], style]}
      inputStyle={inputStyle}
    />
  );
}

const styles = StyleSheet.create({ box: { height: 40, paddingHorizontal: 12, borderRadius: 4 } });
