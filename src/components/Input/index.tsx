import { useState } from 'react';
import { StyleSheet, type TextInputChangeEvent } from 'react-native';
import { TextField, type TextFieldProps } from '@/components/TextField';
import { useGlobalStore } from '@/stores/global';
import { caretIn, groupDigits, plainNumber } from './numberText';

export interface InputProps extends Omit<TextFieldProps, 'value' | 'onChange' | 'onChangeText' | 'keyboardType'> {
  /** "number" shows thousands separators and reports the plain digits with at most one point. */
  type?: 'number' | 'text';
  value?: string | number | null;
  onChange?: (text: string) => void;
  /** Off: the field is a filled box. */
  isSimple?: boolean;
}

/** The themed text field of the forms. The owner holds the value. */
export function Input({ type, value, onChange, isSimple = true, inputStyle, style, ...rest }: InputProps) {
  const colors = useGlobalStore((state) => state.colors);
  const isNumber = type === 'number';
  const text = value == null ? '' : String(value);
  // Only for the moment after an edit that moved the separators; else the field keeps its own caret.
  const [caret, setCaret] = useState<number>();

  const changeNumber = (event: TextInputChangeEvent) => {
    const typed = event.nativeEvent.text;
    const plain = plainNumber(typed) ?? text;
    const shown = groupDigits(plain);
    if (shown !== typed) setCaret(caretIn(shown, { typed, caret: caretOf(event) ?? typed.length }));
    onChange?.(plain);
  };

  return (
    <TextField
      {...rest}
      value={isNumber ? groupDigits(text) : text}
      onChange={isNumber ? changeNumber : (event) => onChange?.(event.nativeEvent.text)}
      selection={caret === undefined ? undefined : { start: caret, end: caret }}
      onSelectionChange={() => setCaret(undefined)}
      keyboardType={isNumber ? 'numeric' : 'default'}
      returnKeyType="done"
      style={[!isSimple && [styles.box, { backgroundColor: colors.inputBgColor }], style]}
      inputStyle={inputStyle}
    />
  );
}

/** The phone puts the selection into the event, the browser into the field; React Native's types know of neither. */
function caretOf({ nativeEvent }: TextInputChangeEvent): number | undefined {
  const { selection, target } = nativeEvent as unknown as {
    selection?: { end: number };
    target?: { selectionEnd?: number };
  };
  return selection?.end ?? target?.selectionEnd;
}

const styles = StyleSheet.create({ box: { height: 40, paddingHorizontal: 12, borderRadius: 4 } });
