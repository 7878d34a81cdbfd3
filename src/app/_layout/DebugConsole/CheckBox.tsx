import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/components/Icon';
import { useGlobalStore } from '@/stores/global';

interface CheckBoxProps {
  label: string;
  checked: boolean;
  onChange: (checked: boolean) => void;
}

export function CheckBox({ label, checked, onChange }: CheckBoxProps) {
  const colors = useGlobalStore((state) => state.colors);
  const look = checked
    ? { borderColor: colors.primary, backgroundColor: colors.primary }
    : { borderColor: colors.textDisabled };
  return (
    <Pressable
      role="checkbox"
      aria-checked={checked}
      hitSlop={10}
      onPress={() => onChange(!checked)}
      style={styles.row}
    >
      <View style={[styles.box, look]}>{checked && <Icon name="check" size={12} color="#fff" />}</View>
      <Text style={[styles.label, { color: colors.textSecondary }]}>{label}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  box: { alignItems: 'center', justifyContent: 'center', width: 16, height: 16, borderWidth: 1.5, borderRadius: 4 },
  label: { fontSize: 13 },
});
