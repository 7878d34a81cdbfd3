/*
 * Draws a tick with a label as one pressable row. It keeps no state: the caller passes the value
 * and has to store the new one for the tick to change.
 */
import { Pressable, StyleSheet, Text } from 'react-native';
import { Tick } from '@/components/Tick';
import { useGlobalStore } from '@/stores/global';

interface CheckBoxProps {
  label: string;
  checked: boolean;
  /**
   * Receives the value after the press, so a checked box reports false.
   */
  onChange: (checked: boolean) => void;
}

export function CheckBox({ label, checked, onChange }: CheckBoxProps) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <Pressable
      role="checkbox"
      aria-checked={checked}
      hitSlop={10}
      onPress={() => onChange(!checked)}
      style={styles.row}
    >
      <Tick isSet={checked} />
      <Text style={[styles.label, { color: colors.textSecondary }]}>{label}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  label: { fontSize: 13 },
});
