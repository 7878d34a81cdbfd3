import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useGlobalStore } from '@/stores/global';

interface FieldRowProps {
  label: string;
  /** Renders this row above the next ones, for a hint that covers them. */
  isRaised?: boolean;
  children: ReactNode;
}

/** One row of the order form: a label and its field. */
export function FieldRow({ label, isRaised = false, children }: FieldRowProps) {
  const color = useGlobalStore((state) => state.colors.textSecondary);
  return (
    <View style={[styles.row, isRaised && styles.raised]}>
      <Text style={[styles.label, { color }]}>{label}</Text>
      <View style={styles.content}>{children}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 32 },
  raised: { zIndex: 1 },
  label: { width: 92, fontSize: 14 },
  content: { flex: 1 },
});
