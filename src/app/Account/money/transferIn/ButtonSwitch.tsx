/*
 * Draws a row of radio buttons and reports the value of the pressed one. It keeps no choice of its
 * own: the caller passes the chosen value and must pass the new one after onChange, or the row
 * looks unchanged. Falsy entries are dropped first, so a caller can write a condition inline, and
 * if none remain the empty text takes the place of the row.
 */
import { isValidElement, type ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useQuietColor } from '@/components/hooks/useQuietColor';

interface SwitchOption<Value> {
  label: ReactNode;
  value: Value;
  color: string;
  disabled?: boolean;
}

interface ButtonSwitchProps<Value> {
  /** Empty entries are left out. */
  option: readonly (SwitchOption<Value> | false | null | undefined)[];
  value?: Value;
  onChange: (value: Value) => void;
  /** Disables all buttons. */
  disabled?: boolean;
  emptyText?: string;
}

/** Radio buttons with a colour for each option. The first one is on the right. */
export function ButtonSwitch<Value>({
  option,
  value,
  onChange,
  disabled = false,
  emptyText,
}: ButtonSwitchProps<Value>) {
  const quietColor = useQuietColor();
  const options = option.filter((one) => !!one);
  if (options.length === 0) return <Text style={[styles.none, { color: quietColor }]}>{emptyText}</Text>;
  return (
    <View accessibilityRole="radiogroup" style={styles.row}>
      {options.map(({ label, value: own, color, disabled: isOwnDisabled = false }, index) => {
        // Compared by identity, so an object value must be the very reference in the option. A
        // value that matches no option leaves all buttons grey.
        const isChosen = own === value;
        // Either flag is enough: an option can't stay enabled when the whole row is disabled.
        const isDisabled = disabled || isOwnDisabled;
        return (
          <Pressable
            key={index}
            accessibilityRole="radio"
            aria-checked={isChosen}
            disabled={isDisabled}
            hitSlop={6}
            onPress={() => onChange(own)}
            style={({ pressed }) => [
              styles.button,
              { backgroundColor: isChosen ? color : '#B1B3B940' },
              pressed && styles.pressed,
              isDisabled && styles.disabled,
            ]}
          >
            {isValidElement(label) ? label : <Text style={{ color: isChosen ? '#fff' : quietColor }}>{label}</Text>}
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  none: { textAlign: 'right' },
  row: { flexDirection: 'row-reverse', gap: 12 },
  button: { flexShrink: 1, alignItems: 'center', justifyContent: 'center', width: 114, height: 28, borderRadius: 2 },
  pressed: { opacity: 0.7 },
  disabled: { opacity: 0.45 },
});
