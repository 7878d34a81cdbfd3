import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useGlobalStore } from '@/stores/global';

/** One line of the order form: its name at the left, and what the customer chooses or reads. */
export function FieldRow({ label, children }: { label: string; children: ReactNode }) {
  const color = useGlobalStore((state) => state.colors.textSecondary);
  return (
    <View style={styles.row}>
      <Text style={[styles.label, { color }]}>{label}</Text>
      <View style={styles.content}>{children}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 32 },
  label: { width: 92, fontSize: 14 },
  content: { flex: 1 },
});
