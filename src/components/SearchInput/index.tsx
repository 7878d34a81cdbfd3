/*
 * Holds the text of a search field and hands each change to `onSearch`. Typing and clearing both
 * go through `change`, so the field and the caller's search can't drift apart; submitting sends
 * the present text once more. Nothing is debounced here, so a caller that sends requests has to
 * limit them itself.
 */
import { useEffect, useRef, useState } from 'react';
import { Pressable, StyleSheet, Text, type TextInput, View } from 'react-native';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Icon } from '@/components/Icon';
import { TextField } from '@/components/TextField';
import { useGlobalStore } from '@/stores/global';
import { toHalfWidth } from '@/utils/number';

/** Waits until the screen has slid in before it opens the keyboard, or both would stutter. */
const FOCUS_DELAY_MS = 300;

interface SearchInputProps {
  placeholder?: string;
  /** Called with the whole text after every change and when it is submitted. */
  onSearch: (text: string) => void;
  /** Shows "取消" next to the field. */
  isCancel?: boolean;
  onCancel?: () => void;
  autoFocus?: boolean;
}

export function SearchInput({
  placeholder = '请输入',
  onSearch,
  isCancel = false,
  onCancel,
  autoFocus = false,
}: SearchInputProps) {
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  const [text, setText] = useState('');
  const input = useRef<TextInput>(null);
  // The cleanup stops the timer if the component unmounts, or `autoFocus` is turned off, before
  // the delay is over.
  useEffect(() => {
    if (!autoFocus) return undefined;
    const timer = setTimeout(() => input.current?.focus(), FOCUS_DELAY_MS);
    return () => clearTimeout(timer);
  }, [autoFocus]);

  // The field keeps the text just as it was typed, and only the caller gets the converted form.
  // Writing the converted text back would change it under the user's hands.
  const change = (next: string) => {
    setText(next);
    onSearch(toHalfWidth(next));
  };
  // Goes through `change`, so the caller also gets the empty text and can drop its old results.
  const clear = () => {
    change('');
    input.current?.focus(); // to type the next search
  };
  return (
    <View style={styles.row}>
      <TextField
        ref={input}
        value={text}
        onChangeText={change}
        onSubmitEditing={() => onSearch(toHalfWidth(text))}
        placeholder={placeholder}
        inputMode="search"
        returnKeyType="search"
        autoCapitalize="none"
        autoCorrect={false}
        prefix={<Icon name="search" size={16} color={colors.textTertiary} />}
        suffix={
          text !== '' && (
            <Pressable accessibilityRole="button" accessibilityLabel="清空" hitSlop={12} onPress={clear}>
              <Icon name="close-circle" size={16} color={colors.textTertiary} />
            </Pressable>
          )
        }
        style={[styles.box, { backgroundColor: colors.background }]}
      />
      {isCancel && (
        <Pressable accessibilityRole="button" hitSlop={12} onPress={onCancel}>
          <Text style={[styles.cancel, { color: quietColor }]}>取消</Text>
        </Pressable>
      )}
    </View>
  );
}

/**
 * The radius is half of the height of 36, which makes the ends of the field round.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  box: { flex: 1, height: 36, paddingHorizontal: 12, borderRadius: 18 },
  cancel: { fontSize: 14, lineHeight: 20 },
});
