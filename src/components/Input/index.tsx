import { useState } from 'react';
import { StyleSheet, type TextInputChangeEvent, type TextInputSelectionChangeEvent } from 'react-native';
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
  const [caret, setCaret] = useState<{ place: number; typedAt: number | null }>();

  const changeNumber = (event: TextInputChangeEvent) => {
    const typed = event.nativeEvent.text;
    const plain = plainNumber(typed) ?? text;
    const shown = groupDigits(plain);
    const typedAt = caretOf(event) ?? typed.length;
    setCaret(shown === typed ? undefined : { place: caretIn(shown, { typed, caret: typedAt }), typedAt });
    onChange?.(plain);
  };

  // Android reports the caret of the edit itself as well, often together with the edit: that is no move of the user's.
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

/** The phone puts the selection into the event, the browser into the field; React Native's types know of neither. */
function caretOf({ nativeEvent }: TextInputChangeEvent): number | undefined {
  const { selection, target } = nativeEvent as unknown as {
    selection?: { end: number };
    target?: { selectionEnd?: number };
  };
  return selection?.end ?? target?.selectionEnd;
}

const styles = StyleSheet.create({ box: { height: 40, paddingHorizontal: 12, borderRadius: 4 } });
