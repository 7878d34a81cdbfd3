import { useState } from 'react';
import { StyleSheet, type TextInputChangeEvent, type TextInputSelectionChangeEvent } from 'react-native';
import { TextField, type TextFieldProps } from '@/components/TextField';
import { useGlobalStore } from '@/stores/global';
import { caretIn, groupDigits, plainNumber } from './numberText';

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
  // Controls the caret only right after an edit that moved the separators.
  const [caret, setCaret] = useState<{ place: number; typedAt: number | null }>();

  const changeNumber = (event: TextInputChangeEvent) => {
    const typed = event.nativeEvent.text;
    const plain = plainNumber(typed) ?? text;
    const shown = groupDigits(plain);
    const typedAt = caretOf(event) ?? typed.length;
    setCaret(shown === typed ? undefined : { place: caretIn(shown, { typed, caret: typedAt }), typedAt });
    onChange?.(plain);
  };

  // Android also reports the caret position of the edit itself, often together with the edit; that isn't a move by the
  // user.
  const moveCaret = ({ nativeEvent: { selection } }: TextInputSelectionChangeEvent) =>
    setCaret((current) => (current?.typedAt === selection.end ? { ...current, typedAt: null } : undefined));

  return (
    <TextField
      {...rest}
      value={isNumber ? groupDigits(text) : text}
      onChange={isNumber ? changeNumber : (event) => onChange?.(event.nativeEvent.text)}
      selection={caret && { start: caret.place, end: caret.place }}
      onSelectionChange={moveCaret}
      keyboardType={isNumber ? 'numeric' : 'default'}
      returnKeyType="done"
      style={[!isSimple && [styles.box, { backgroundColor: colors.inputBgColor }], style]}
      inputStyle={inputStyle}
    />
  );
}

/** On a phone the selection is in the event, in a browser in the field; React Native's types have neither. */
function caretOf({ nativeEvent }: TextInputChangeEvent): number | undefined {
  const { selection, target } = nativeEvent as unknown as {
    selection?: { end: number };
    target?: { selectionEnd?: number };
  };
  return selection?.end ?? target?.selectionEnd;
}

const styles = StyleSheet.create({ box: { height: 40, paddingHorizontal: 12, borderRadius: 4 } });
